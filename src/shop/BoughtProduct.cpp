#include "shop/BoughtProduct.h"

#include "base/Format.h"
#include "data/db/Product.h"
#include "events/stash/StylishStashService.h"
#include "rewards/PayOut.h"
#include "rewards/RewardManager.h"
#include "rewards/Worth.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "startup/LevelService.h"

int TotalPrice(const std::vector<std::shared_ptr<Tovani::KIV::DB::Product>>& products, CurrencyType currency) {
  int total = 0;
  for (const auto& product : products) total += product->CurrencyType() == currency ? product->Amount : 0;
  return total;
}

// What she has paid may have lifted her to the very level that gives it: then its price comes back with the other gifts.
void KeepBoughtProduct(const Tovani::KIV::DB::Product& product, int price) {
  if (const auto paidTwice = GivePieces({product.ProductId}); !paidTwice.empty())
    Owe(TransactionPlace::LevelUp, paidTwice, LevelService::Payment);
  StylishStashService::AddStashGem(StylishStashService::StylishStashActionEnum::NewItem);
  LogAcquired(product, price, TransactionPlace::ProductPreview);
}

void LogAcquired(const Tovani::KIV::DB::Product& product, int price, TransactionPlace place) {
  const CurrencyType currency = product.CurrencyType();
  const auto balance = RewardManager::Balance(RewardManager::GetRewardType(currency), 0);
  Service<StatisticsService>()->LogItemAcquired(
      {product.Name.value_or(""), "Product", ToText(currency), ToText(place), float(price), float(balance)});
}
