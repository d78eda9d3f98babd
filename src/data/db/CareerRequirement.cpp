/*
 * Finds a career requirement's translation by its id, remembers it in lang_, and takes the
 * description from there.
 */
#include "data/db/CareerRequirement.h"

#include "data/Localized.h"
#include "data/localization/CareerRequirement.h"

namespace Tovani::KIV::DB {

std::shared_ptr<Localization::CareerRequirement> CareerRequirement::ReqLang() const {
  return lang_.Or([this] { return Localized<&LocalizationService::GetCareerRequirementById>(CareerRequirementId); });
}
std::string CareerRequirement::Description() const { return TextOf<&Localization::CareerRequirement::Description>(ReqLang()); }

}  // namespace Tovani::KIV::DB
