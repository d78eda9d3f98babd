#include "dressup/ProductPages.h"

#include <algorithm>

#include "base/Log.h"
#include "data/AppDataService.h"
#include "data/db/Product.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/ServiceManager.h"
#include "shop/DealService.h"

void ProductPages::Start(FilterElementList filters) {
  filters_ = std::move(filters);
  seen_.clear();
  paged_.clear();
  AddAll(Service<AppDataService>()->GetBookmarkedProducts(filters_));
  AddAll(Service<AppDataService>()->GetCurrentNewDailyProducts(filters_));
  Next();
}

// Pages of which nothing can be shown are passed over. What has been bookmarked since it was shown is on no page any more.
void ProductPages::Next() try {
  for (bool isDone = false; !isDone;) {
    const auto offset = std::ranges::count_if(paged_, [](const Product& product) { return !product->HasBookmark(); });
    const auto page = Service<AppDataService>()->GetProducts(int(offset), size_, filters_);
    paged_.insert(paged_.end(), page.begin(), page.end());
    isDone = AddAll(page) || page.empty();
  }
} catch (const std::exception& error) {
  LogException("looking for products", error);
}

bool ProductPages::AddAll(const std::vector<Product>& products) {
  bool hasAdded = false;
  for (const Product& product : products)
    if (seen_.insert(product->ProductId).second && add_(product)) hasAdded = true;
  return hasAdded;
}

bool ProductPages::IsForAll(const Tovani::KIV::DB::Product& product) {
  if (!product.IsUsageDealProduct()) return !product.IsHidden;
  return Service<FirebaseRemoteConfigService>()->GetConfigValueByTag(FirebaseRemoteConfigService::Tag::SHOW_DEAL_ITEMS).BooleanValue();
}
