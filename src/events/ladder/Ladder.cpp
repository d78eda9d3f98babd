#include "events/ladder/Ladder.h"

#include <algorithm>

#include "data/AppDataService.h"
#include "data/db/Product.h"
#include "rewards/PayOut.h"
#include "rewards/Worth.h"
#include "shell/GameManager.h"
#include "shell/TimeManager.h"
#include "ui/PictureRequests.h"
#include "ui/UIViewController.h"

std::set<std::string> Ladder::Pictures() const {
  std::set<std::string> pictures{BGPath, IconPath};
  std::vector<int> pieces;
  for (const LadderContent& content : ContentList)
    if (content.Reward.RewardType == RewardType::Product) pieces.push_back(PieceOf(content.Reward));
  for (const auto& piece : Service<AppDataService>()->GetProductsByProductId(pieces)) pictures.insert(piece->Thumbnail());
  std::erase_if(pictures, [](const std::string& path) { return !PictureRequests::IsPath(path); });
  return pictures;
}

TimeSpan Ladder::TimeLeft() const { return EndTime - TimeManager::Instance()->CurrentTime(); }
bool Ladder::IsRunning() const { return TimeManager::Instance()->IsBetween(StartTime, EndTime); }

Ladder::Contents Ladder::LeftOf(int level) const {
  Contents left;
  for (const LadderContent& content : ContentList)
    if (content.Level == level && !StepOf(content.Id).IsClaimed) left.push_back(content), left.back().Reward = WorthNow(content.Reward);
  std::ranges::stable_sort(left, {}, &LadderContent::Order);
  return left;
}

int Ladder::NextLevel() const {
  const auto next = std::ranges::find_if(ContentList, [this](const LadderContent& content) { return !StepOf(content.Id).IsClaimed; });
  return next == ContentList.end() ? 0 : next->Level;
}

bool Ladder::IsLastContentClaimed(const LadderContent& content) const {
  if (content.Level == 1) return true;
  const auto before = std::ranges::find(ContentList, content.Level - 1, &LadderContent::Level);
  return before != ContentList.end() && StepOf(before->Id).IsClaimed;
}

bool Ladder::CanClaim(const LadderContent& content) const {
  const LadderStep& step = StepOf(content.Id);
  return (content.IsFree() || step.IsUnlocked) && !step.IsClaimed && IsLastContentClaimed(content);
}

bool Ladder::HasNews() const {
  return std::ranges::any_of(ContentList, [this](const LadderContent& content) { return CanClaim(content); });
}

void Ladder::Begin() {
  const int known = StepCount();
  for (const LadderContent& content : ContentList) StepOf(content.Id);
  OpenWholeLevels();
  if (StepCount() > known) Save();
}

// A purchase opens one thing of its level: the rest is known only from the tables.
void Ladder::OpenWholeLevels() {
  for (const LadderContent& content : ContentList)
    if (IsUnlocked(content)) Unlock(content.Level);
}

void Ladder::Unlock(int level) {
  bool isNew = false;
  for (const LadderContent& content : ContentList)
    if (content.Level == level) isNew |= !std::exchange(StepOf(content.Id).IsUnlocked, true);
  if (isNew) Save();
}

bool Ladder::EarnReward(int level) {
  const Contents left = LeftOf(level);
  if (left.empty() || !CanClaim(left.front())) return false;
  Give(left, false);
  return true;
}

void Ladder::GiveWhatWasPaidFor() {
  OpenWholeLevels();
  Contents forgotten;
  for (const LadderContent& content : ContentList)
    if (const LadderStep& step = StepOf(content.Id); step.IsUnlocked && !step.IsClaimed) forgotten.push_back(content);
  if (!forgotten.empty()) Give(forgotten, true);
}

// What she is to see waits for the home screen, if need be.
void Ladder::Give(const Contents& contents, bool withPopup) {
  std::vector<RewardData> shown;
  for (const LadderContent& content : contents) {
    const auto& [type, amount, contentId] = content.Reward;
    if (withPopup || content.Reward.IsPack()) shown.push_back(content.Reward);
    else GameManager::Instance()->Give(type, contentId, amount, Place(), {}, false);
    StepOf(content.Id).IsClaimed = true;
  }
  Save();
  if (shown.empty()) return;
  if (UIViewController::Instance().GetView<IHUDView>()) PayOut(Place(), shown);
  else Owe(Place(), shown);
}
