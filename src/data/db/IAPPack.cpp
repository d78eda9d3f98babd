#include "data/db/IAPPack.h"

#include "base/Format.h"
#include "data/AppDataService.h"
#include "data/Localized.h"
#include "data/db/IAPPackContent.h"
#include "data/localization/IAPPack.h"
#include "player/PlayerRecord.h"
#include "shop/IAPObject.h"

namespace Tovani::KIV::DB {

std::shared_ptr<Localization::IAPPack> IAPPack::Lang() const {
  return lang_.Or([this] { return Localized<&LocalizationService::GetIAPPack>(IAPPackId); });
}
std::string IAPPack::LName() const { return TextOf<&Localization::IAPPack::Name>(Lang()); }
std::string IAPPack::LDescription() const { return TextOf<&Localization::IAPPack::Description>(Lang()); }

std::string IAPPack::BGPath() const { return Format("{0}Title/{1}.etc2.pvr", ImageRelativePath(), IAPPackId); }
std::string IAPPack::IconPath() const { return Format("{0}Icon/{1}.etc2.pvr", ImageRelativePath(), IAPPackId); }

std::vector<std::shared_ptr<DB::IAPPackContent>> IAPPack::IAPPackContent() const {
  return contents_.Or([this] { return Service<AppDataService>()->GetIAPPackContentList(IAPPackId); });
}

std::shared_ptr<IAPObject> IAPPack::GetIAPObject(int, const std::optional<std::string>& sku) const {
  const std::string key = UserDataService::GetIAPUniqueString(IAPType::IAPPack, ToText(IAPPackId));
  auto purchase = PlayerRecord<&UserDataService::IAPObjectDic>(key);
  if (!purchase) purchase = std::make_shared<IAPObject>();
  if (!sku) LogWarning(Format("IAPPackId:{0}, SKU{1} Parse failed.", IAPPackId, ""));
  purchase->Price = IAPObject::PriceIn(sku.value_or(""));
  purchase->Id = IAPPackId;
  purchase->Sku = sku.value_or("");
  purchase->IAPType = IAPType::IAPPack;
  return purchase;
}

}  // namespace Tovani::KIV::DB
