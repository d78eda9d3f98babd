#include "rewards/Worth.h"

#include <algorithm>

#include "data/AppDataService.h"
#include "data/db/Product.h"
#include "events/collections/CollectionsService.h"
#include "player/UserDataService.h"
#include "rewards/RewardManager.h"
#include "shell/ServiceManager.h"

RewardData WorthNow(const RewardData& reward) {
  const auto collections = Service<Pellida::CollectionsEvent::CollectionsService>().Get();
  if (collections && reward.RewardType == RewardType::CollectionCard) return collections->WorthOf(reward);
  const int id = reward.ContentId == 0 ? reward.Amount : reward.ContentId;
  if (reward.RewardType != RewardType::Product || std::ranges::count(Player().OwenedProducts, id) == 0) return reward;
  const auto catalogue = Service<AppDataService>().Get();
  const auto piece = catalogue ? catalogue->GetProdcutByProdcutId(id) : nullptr;
  return piece ? RewardData{RewardManager::GetRewardType(piece->CurrencyType()), piece->Amount} : reward;
}

std::vector<RewardData> GivePieces(const std::vector<int>& productIds) {
  std::vector<RewardData> prices;
  for (const int id : productIds) {
    const RewardData piece{RewardType::Product, 1, id}, worth = WorthNow(piece);
    if (worth != piece) prices.push_back(worth);
  }
  if (!productIds.empty()) Service<UserDataService>()->AddToOwnedItem(productIds);
  return prices;
}
