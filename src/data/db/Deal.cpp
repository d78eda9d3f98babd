/*
 * Brings together what a shop offer needs: its name, theme, products and purchase record. Name,
 * theme and products are looked up by id when first needed and then remembered, while the purchase
 * is put together on each call.
 */
#include "data/db/Deal.h"

#include "base/Format.h"
#include "data/AppDataService.h"
#include "data/Localized.h"
#include "data/db/DealContent.h"
#include "data/localization/Deal.h"
#include "player/PlayerRecord.h"
#include "shop/IAPObject.h"

namespace Tovani::KIV::DB {

namespace {
auto Catalogue() { return Service<AppDataService>().operator->(); }
}

std::string Deal::DealName() const {
  return TextOf<&Localization::Deal::Title>(lang_.Or([this] { return Localized<&LocalizationService::GetDeal>(DealId); }));
}
std::shared_ptr<Product> Deal::PreviewProduct() const {
  return previewProduct_.Or([this] { return Catalogue()->GetProdcutByProdcutId(PreviewProductId); });
}
std::shared_ptr<DB::DealTheme> Deal::DealTheme() const {
  return dealTheme_.Or([this] { return Catalogue()->GetDealTheme(DealThemeId); });
}

std::vector<int> Deal::DealProductIds() const {
  // Or() works with a shared pointer, so the list is wrapped in one. The lambda returns a vector
  // even for a deal without contents, which makes the dereference valid; callers get a copy.
  return *productIds_.Or([this] {
    const auto ids = std::make_shared<std::vector<int>>();
    for (const auto& content : Catalogue()->GetDealContentIdList(DealId)) ids->push_back(content->ProductId);
    return ids;
  });
}

std::vector<std::shared_ptr<Product>> Deal::DealProducts() const {
  // Builds on DealProductIds(), so both lists come from the same remembered ids.
  return products_.Or([this] { return Catalogue()->GetProductsByProductId(true, DealProductIds()); });
}

std::shared_ptr<::IAPObject> Deal::IAPObject() const {
  // The type is part of the key along with the deal's id.
  const std::string key = UserDataService::GetIAPUniqueString(IAPType::DEAL, ToText(DealId));
  auto purchase = PlayerRecord<&UserDataService::IAPObjectDic>(key);
  // A new purchase isn't added to the player's records here.
  if (!purchase) purchase = std::make_shared<::IAPObject>();
  // These are set on a known purchase as well, so its price and SKU follow the deal's current row.
  purchase->Price = ::IAPObject::PriceIn(Price.value_or(""));
  purchase->Id = DealId;
  purchase->IAPType = IAPType::DEAL;
  purchase->Sku = Sku.value_or("");
  return purchase;
}

}  // namespace Tovani::KIV::DB
