#include "data/db/DealTheme.h"

#include "base/Format.h"
#include "data/AppDataService.h"
#include "data/Localized.h"
#include "data/db/Deal.h"
#include "data/localization/DealTheme.h"
#include "player/PlayerRecord.h"

namespace Tovani::KIV::DB {

std::string DealTheme::Title() const {
  const auto lang = lang_.Or([this] { return Localized<&LocalizationService::GetDealTheme>(DealThemeId); });
  return TextOf<&Localization::DealTheme::Title>(lang);
}

std::string DealTheme::ImagePath() const { return Format("Images/2x/DealTheme/{0}.etc2.pvr", DealThemeId); }
std::string DealTheme::BannerImagePath() const { return Format("Images/2x/DealTheme/Banner/{0}.etc2.pvr", DealThemeId); }
std::string DealTheme::IconImagePath() const { return Format("Images/2x/DealTheme/Icon/{0}.etc2.pvr", DealThemeId); }

std::vector<std::shared_ptr<Deal>> DealTheme::DealList() const {
  return deals_.Or([this] { return Service<AppDataService>()->GetDealListByTheme(DealThemeId); });
}

int DealTheme::ItemCount() const {
  std::size_t count = 0;
  for (const auto& deal : DealList()) count += deal->DealProducts().size();
  return int(count);
}

std::shared_ptr<::DealThemeObject> DealTheme::DealThemeObject() const {
  return PlayerRecord<&UserDataService::DealThemeObjectDic>(DealThemeId);
}

}  // namespace Tovani::KIV::DB
