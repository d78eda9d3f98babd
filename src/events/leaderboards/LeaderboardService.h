#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "core/NotifyProperty.h"

namespace Pellida::Leaderboards {

// What is counted.
enum class LeaderboardGoalType { Match3Levels, BoosterRockets, BoosterBombs, BoosterPlanes, BoosterColorBombs };

struct LeaderboardsData {
  int id = 0;
  std::string title, description;
  DateTime eventEndTime;
  float durationInDays = 0;
  LeaderboardGoalType goalType = LeaderboardGoalType::Match3Levels;
};

struct LeaderboardPlayerData {
  int id = 0, points = 0;
  std::string name;
};

// For whom a reward is: both places count.
struct LeaderboardRewardsData {
  int id = 0, fromPlacement = 0, toPlacement = 0;
};

// Who has how many points. Nothing fills it yet.
class LeaderboardService : public NotifyPropertyBase {
 public:
  static constexpr int RewardGems = 200;

  std::vector<LeaderboardsData> LeaderboardDataList;
  std::map<int, std::vector<LeaderboardPlayerData>> LeaderboardPlayerDataList;  // by leaderboard

  void Init() {}
  const LeaderboardsData* GetLeaderBoardData(int id) const;
  std::vector<LeaderboardPlayerData> Ranking(int id) const;  // the most points first

  int GetLeaderboardRewardsCollected(int id) const;
  // Once for each leaderboard, and never without one. The action runs when the popup has closed; false: there is none.
  bool CollectReward(int id, std::function<void()> onClosed = {});
};

}  // namespace Pellida::Leaderboards
