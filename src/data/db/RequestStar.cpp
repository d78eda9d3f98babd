/*
 * Looks up the localised row for a star rating by RequestStarId, through the remembered lang_, and
 * reads the description from it.
 */
#include "data/db/RequestStar.h"

#include "data/Localized.h"
#include "data/localization/RequestStar.h"

namespace Tovani::KIV::DB {

std::shared_ptr<Localization::RequestStar> RequestStar::ReqLang() const {
  return lang_.Or([this] { return Localized<&LocalizationService::GetRequestStarById>(RequestStarId); });
}
std::string RequestStar::Description() const { return TextOf<&Localization::RequestStar::Description>(ReqLang()); }

}  // namespace Tovani::KIV::DB
