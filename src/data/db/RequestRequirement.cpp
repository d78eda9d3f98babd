/*
 * Looks up the localised row of a requirement by RequestRequirementId, by way of the remembered
 * lang_, and takes the description from that row.
 */
#include "data/db/RequestRequirement.h"

#include "data/Localized.h"
#include "data/localization/RequestRequirement.h"

namespace Tovani::KIV::DB {

std::shared_ptr<Localization::RequestRequirement> RequestRequirement::ReqLang() const {
  return lang_.Or([this] { return Localized<&LocalizationService::GetRequestRequirementById>(RequestRequirementId); });
}
std::string RequestRequirement::Description() const { return TextOf<&Localization::RequestRequirement::Description>(ReqLang()); }

}  // namespace Tovani::KIV::DB
