#include "rewards/TicketLimit.h"

#include <algorithm>

#include "player/UserData.h"
#include "shell/GameManager.h"

// Whether what comes from there may have cost the player something, or is tickets and nothing else.
static bool IsPaidInFull(TransactionPlace place) {
  using enum TransactionPlace;
  for (const auto one : {Convert, IAP, IAPSpin, Deal, IAPPack, DynamicIAP, StylishStash, EndlessTreasure, GrowthFund, BookOfTreasure,
                         ChallengeFee, FreeSpin, VideoSpin, RewardSpin, EndlessVideo, Collection, DailyLogin, Newsletter, POLL})
    if (one == place) return true;
  return false;
}

RewardData WithinLimit(RewardData reward, TransactionPlace place, const UserData& player) {
  if (reward.RewardType != RewardType::Ticket || IsPaidInFull(place)) return reward;
  const std::int64_t limit = GameManager::MaxTicket();  // 0 while it isn't known
  if (limit > 0) reward.Amount = int(std::clamp<std::int64_t>(limit - player.Ticket(), 0, reward.Amount));
  return reward;
}
