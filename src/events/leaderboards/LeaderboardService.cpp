#include "events/leaderboards/LeaderboardService.h"

#include <algorithm>

#include "base/Format.h"
#include "player/UserPreferenceService.h"
#include "rewards/PayOut.h"
#include "shell/ServiceManager.h"
#include "startup/Entrance.h"

namespace Pellida::Leaderboards {

static const At<GameMoment::PlayerIsKnown> playerIsKnown([] {
  Service<LeaderboardService>() = std::make_shared<LeaderboardService>();
  Service<LeaderboardService>()->Init();
});

static std::string KeyOf(int leaderboard) { return Format("LeaderboardRewards_{0}", leaderboard); }

const LeaderboardsData* LeaderboardService::GetLeaderBoardData(int id) const {
  const auto found = std::ranges::find(LeaderboardDataList, id, &LeaderboardsData::id);
  return found == LeaderboardDataList.end() ? nullptr : &*found;
}

std::vector<LeaderboardPlayerData> LeaderboardService::Ranking(int id) const {
  const auto found = LeaderboardPlayerDataList.find(id);
  if (found == LeaderboardPlayerDataList.end()) return {};
  auto players = found->second;
  std::ranges::stable_sort(players, std::greater(), &LeaderboardPlayerData::points);
  return players;
}

int LeaderboardService::GetLeaderboardRewardsCollected(int id) const {
  return Service<UserPreferenceService>()->GetInt(KeyOf(id));
}

bool LeaderboardService::CollectReward(int id, std::function<void()> onClosed) {
  if (!GetLeaderBoardData(id) || GetLeaderboardRewardsCollected(id) > 0) return false;
  Service<UserPreferenceService>()->SetInt(KeyOf(id), 1);
  PayOut(TransactionPlace::Collection, {{RewardType::Gem, RewardGems}}, false, std::move(onClosed));
  return true;
}

}  // namespace Pellida::Leaderboards
