#include "shop/BoughtProduct.h"

#include "data/db/Product.h"
#include "events/stash/StylishStashService.h"
#include "player/UserDataService.h"
#include "rewards/RewardManager.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"

int TotalPrice(const std::vector<std::shared_ptr<Tovani::KIV::DB::Product>>& products, CurrencyType currency) {
  int total = 0;
  for (const auto& product : products) total += product->CurrencyType() == currency ? product->Amount : 0;
  return total;
}

void KeepBoughtProduct(const Tovani::KIV::DB::Product& product, int price) {
  Service<UserDataService>()->AddToOwnedItem({product.ProductId});
  StylishStashService::AddStashGem(StylishStashService::StylishStashActionEnum::NewItem);
  LogAcquired(product, price, TransactionPlace::ProductPreview);
}

void LogAcquired(const Tovani::KIV::DB::Product& product, int price, TransactionPlace place) {
  const CurrencyType currency = product.CurrencyType();
  const auto balance = RewardManager::Balance(RewardManager::GetRewardType(currency), 0);
  Service<StatisticsService>()->LogItemAcquired(
      {product.Name.value_or(""), "Product", ToText(currency), ToText(place), float(price), float(balance)});
}
