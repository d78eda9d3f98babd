#include "rewards/TicketLimit.h"

#include <algorithm>

#include "player/UserDataService.h"
#include "shell/GameManager.h"

static bool HasLimit(TransactionPlace place) {
  using enum TransactionPlace;
  for (const auto one :
       {ChallengeJoined, ChallengeGoal, ChallengeResult, CareerResult, LocalChallenge, RequestResult, Vote, LevelUp, DailyBonus})
    if (one == place) return true;
  return false;
}

RewardData WithinLimit(RewardData reward, TransactionPlace place, const UserData& player) {
  if (reward.RewardType != RewardType::Ticket || !HasLimit(place)) return reward;
  const std::int64_t limit = GameManager::MaxTicket();  // 0 while it isn't known
  if (limit > 0) reward.Amount = int(std::clamp<std::int64_t>(limit - player.Ticket(), 0, reward.Amount));
  return reward;
}

std::vector<RewardData> WithinLimit(const std::vector<RewardData>& rewards, TransactionPlace place) {
  std::vector<RewardData> given;
  for (const RewardData& reward : rewards)
    if (const RewardData part = WithinLimit(reward, place, Player()); part.Amount > 0) given.push_back(part);
  return given;
}
