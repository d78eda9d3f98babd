#include "shop/BoughtProduct.h"

#include "data/db/Product.h"
#include "player/UserDataService.h"
#include "rewards/RewardManager.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"

void KeepBoughtProduct(const Tovani::KIV::DB::Product& product, int price) {
  Service<UserDataService>()->AddToOwnedItem({product.ProductId});
  const CurrencyType currency = product.CurrencyType();
  const auto balance = RewardManager::Balance(RewardManager::GetRewardType(currency), 0);
  Service<StatisticsService>()->LogItemAcquired(
      {product.Name.value_or(""), "Product", ToText(currency), ToText(TransactionPlace::ProductPreview), float(price), float(balance)});
}
