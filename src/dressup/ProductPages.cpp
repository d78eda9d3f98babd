#include "dressup/ProductPages.h"

#include "base/Log.h"
#include "data/AppDataService.h"
#include "data/db/Deal.h"
#include "data/db/Product.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/ServiceManager.h"
#include "shop/DealService.h"

namespace {
auto Wish(FilterTag tag, int id) { return std::make_shared<FilterElementViewModel>(tag, id); }
}

void ProductPages::Start(FilterElementList filters) {
  filters_ = std::move(filters);
  if (filters_.empty()) filters_.push_back(Wish(FilterTag::IgnoreLevel, 1));  // as without any wish
  seen_.clear();
  AddAll(Service<AppDataService>()->GetBookmarkedProducts(filters_));
  AddAll(Service<AppDataService>()->GetCurrentNewDailyProducts(filters_));
  Next();
}

// Pages of which nothing can be shown are passed over. Each begins behind what was on those before it, whatever has been bought,
// bookmarked or made as good as new since.
void ProductPages::Next() try {
  for (bool isDone = false; !isDone;) {
    const auto page = Service<AppDataService>()->GetProducts(0, size_, filters_);
    for (const Product& product : page) filters_.push_back(Wish(FilterTag::NotSpecificItem, product->ProductId));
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
  const auto deal = product.Deal();
  return deal && DealService::AreOffered() && DealService::GetDealTheme(deal->DealThemeId) &&
         Service<FirebaseRemoteConfigService>()->GetConfigValueByTag(FirebaseRemoteConfigService::Tag::SHOW_DEAL_ITEMS).BooleanValue();
}
