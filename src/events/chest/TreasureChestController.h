#pragma once
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "base/Signal.h"
#include "core/threading/Singletons.h"

namespace TreasureChest {

class TreasureChestView;

// How far the player is with the present step.
struct TreasureStatus {
  int CurrentTasksCompleted = 0, CurrentRewardNumber = 0, TotalTasksInReward = 0;
  std::string ToString() const;
};

// How many tasks each step takes, in order.
struct TreasureChestMetaData {
  std::vector<int> RewardsArray;
  struct Fields : FieldList<&TreasureChestMetaData::RewardsArray> {};
};

// A jewel case that stays shut until the tasks of its step are done. It pays nothing itself: whoever counts the tasks listens and gives.
// Every morning it begins anew.
class TreasureChestController : public PersistentSingleton<TreasureChestController> {
 public:
  static constexpr const char *TasksSaveKey = "CurrentTasksAmount", *RewardSaveKey = "CurrentRewardsNumber",
                              *ResetTimeSaveKey = "LastResetTimeStamp", *MetaDataKey = "TreasureMetaData";
  static constexpr int ResetHour = 8;  // the last one of the old day

  int CurrentTasksCompleted = 0, CurrentRewardNumber = 0;

  Signal<TreasureStatus> onCrownChestTapped, onCrownChestReady, onCrownsUpdated;

  TreasureStatus GetChestStatus() const;
  bool IsCurrentRewardReached() const;

  void AddTaskCompletion();
  void UpdateTreasureChest();  // after the count has changed
  void TreasureChestTapped();  // on to the next step, or the last one again
  void ResetChest() { ResetSaveState(); }
  void ResetSaveState();
  void SaveCurrentState() const;
  void SaveLastTimeStamp() const;
  void ShowHideView(bool shouldShow);

  void OnCreated() override;
  void OnStart() override;

 private:
  void ResetOnNewDay();
  void Tell();

  std::vector<int> steps_;
  DateTime lastReset_;
  Ref<TreasureChestView> view_;
};

}  // namespace TreasureChest
