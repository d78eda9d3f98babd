#include "rewards/Worth.h"

#include "base/Contains.h"
#include "data/AppDataService.h"
#include "data/db/Product.h"
#include "events/collections/CollectionsService.h"
#include "player/UserDataService.h"
#include "rewards/RewardManager.h"
#include "shell/ServiceManager.h"

bool IsHers(const RewardData& reward) {
  const auto player = KnownPlayer();
  return player && reward.RewardType == RewardType::Product && Contains(player->OwenedProducts, PieceOf(reward));
}

RewardData WorthNow(const RewardData& reward) {
  const auto collections = Service<Pellida::CollectionsEvent::CollectionsService>().Get();
  if (collections && reward.RewardType == RewardType::CollectionCard) return collections->WorthOf(reward);
  const auto catalogue = Service<AppDataService>().Get();
  const auto piece = catalogue && IsHers(reward) ? catalogue->GetProdcutByProdcutId(PieceOf(reward)) : nullptr;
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
