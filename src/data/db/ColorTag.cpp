/*
 * Asks the localization service for a colour's name by its id.
 */
#include "data/db/ColorTag.h"

#include "data/Localized.h"

namespace Tovani::KIV::DB {

std::string ColorTag::LocaleDisplayName() const { return Localized<&LocalizationService::GetColorTagDisplayName>(ColorTagId); }

}  // namespace Tovani::KIV::DB
