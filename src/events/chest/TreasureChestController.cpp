#include "events/chest/TreasureChestController.h"

#include <algorithm>

#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "engine/files/Content.h"
#include "engine/ui/LayoutType.h"
#include "events/chest/TreasureChestView.h"
#include "player/UserPreferenceService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"

namespace TreasureChest {

static const Registered<TreasureChestController> registered;

std::string TreasureStatus::ToString() const {
  return Format("Completed Tasks : {0} Current Reward Number : {1} Total Tasks : {2}", CurrentTasksCompleted, CurrentRewardNumber,
                TotalTasksInReward);
}

void TreasureChestController::OnCreated() {
  PersistentSingleton::OnCreated();
  TreasureChestMetaData metaData;
  JsonText(ReadWholeFile(ContentFile(std::string(MetaDataKey) + ".json")).value_or("")).Root().Read(metaData);
  steps_ = metaData.RewardsArray;
  std::erase_if(steps_, [](int tasks) { return tasks < 1; });
  Require(!steps_.empty(), "the chest has a step");
  view_ = Get<TreasureChestView>();
  const auto& kept = Service<UserPreferenceService>();
  CurrentTasksCompleted = kept->GetInt(TasksSaveKey);
  CurrentRewardNumber = std::clamp(kept->GetInt(RewardSaveKey), 0, int(steps_.size()) - 1);
  const DateTime now = TimeManager::Instance()->CurrentTime();
  const auto lastReset = DateTime::Parse(kept->GetString(ResetTimeSaveKey));
  lastReset_ = std::min(lastReset.value_or(now), now);  // later when the machine's clock was wrong
  if (!lastReset) SaveLastTimeStamp();
}

void TreasureChestController::OnStart() {
  if (view_) view_->UpdateUi(GetChestStatus());
  GameManager::Instance()->AddOnGameTick<&TreasureChestController::ResetOnNewDay>(this);
}

void TreasureChestController::ResetOnNewDay() {
  if (TimeManager::Instance()->IsNewDay(lastReset_) && TimeManager::Instance()->CurrentTime().Hour() > ResetHour) ResetSaveState();
}

TreasureStatus TreasureChestController::GetChestStatus() const {
  return {CurrentTasksCompleted, CurrentRewardNumber, steps_.at(std::size_t(CurrentRewardNumber))};
}
bool TreasureChestController::IsCurrentRewardReached() const { return CurrentTasksCompleted >= GetChestStatus().TotalTasksInReward; }

void TreasureChestController::AddTaskCompletion() {
  ++CurrentTasksCompleted;
  UpdateTreasureChest();
}

void TreasureChestController::UpdateTreasureChest() {
  SaveCurrentState();
  if (IsCurrentRewardReached()) onCrownChestReady.Emit(GetChestStatus());
  Tell();
}

void TreasureChestController::TreasureChestTapped() {
  const TreasureStatus before = GetChestStatus();
  CurrentTasksCompleted = 0;
  CurrentRewardNumber = std::min(CurrentRewardNumber + 1, int(steps_.size()) - 1);
  SaveCurrentState();
  onCrownChestTapped.Emit(before);
  Tell();
}

void TreasureChestController::ResetSaveState() {
  CurrentTasksCompleted = CurrentRewardNumber = 0;
  lastReset_ = TimeManager::Instance()->CurrentTime();
  SaveLastTimeStamp();
  SaveCurrentState();
  Tell();
}

void TreasureChestController::Tell() {
  if (view_) view_->UpdateUi(GetChestStatus());
  onCrownsUpdated.Emit(GetChestStatus());
}

void TreasureChestController::SaveCurrentState() const {
  Service<UserPreferenceService>()->SetInt(TasksSaveKey, CurrentTasksCompleted);
  Service<UserPreferenceService>()->SetInt(RewardSaveKey, CurrentRewardNumber);
}
void TreasureChestController::SaveLastTimeStamp() const {
  Service<UserPreferenceService>()->SetString(ResetTimeSaveKey, ToText(lastReset_));
}

void TreasureChestController::ShowHideView(bool shouldShow) {
  if (view_) shouldShow ? view_->ShowUi() : view_->HideUi();
}

}  // namespace TreasureChest
