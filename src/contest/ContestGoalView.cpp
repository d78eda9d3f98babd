#include "contest/ContestGoalView.h"

#include "base/Needed.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/db/ContestGoal.h"
#include "data/db/ContestGoalInfo.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutType.h"
#include "player/UserDataService.h"
#include "rewards/PayOut.h"
#include "shell/ServiceManager.h"
#include "shop/BoughtProduct.h"
#include "ui/After.h"
#include "ui/Sample.h"

static const Registered<ContestGoalView> registered;
static const Sample<ContestGoalView> sample([](auto& banner) {
  banner.ViewModel().SetGoal(Service<AppDataService>()->GetContestGoal().at(1));
});

namespace {
constexpr float OpenHeight = 176, FoldSeconds = 0.3f, UntilNextGoal = 0.7f;
}

ContestGoalViewModel::Goal ContestGoalViewModel::Current() {
  const auto& goals = Service<AppDataService>()->GetContestGoal();
  const auto goal = std::ranges::find_if(goals, [](const auto& one) { return one->IsCurrentGoal(); });
  return goal == goals.end() ? nullptr : *goal;
}

void ContestGoalViewModel::CountEntry() {
  const auto goal = Current();
  if (!goal || goal->IsFulfilled()) return;
  const auto info = goal->ContestGoalInfo();
  ++info->ContestCount;
  info->IsFulfilled = goal->IsFulfilled();
  UserDataService()->UpdateContestGoalInfo(info);
}

void ContestGoalViewModel::OnCollectBtnClicked() {
  const auto info = goal_ ? goal_->ContestGoalInfo() : nullptr;
  if (!info || !goal_->IsFulfilled() || std::exchange(info->IsRewarded, true)) return;
  info->IsFulfilled = true;
  UserDataService()->UpdateContestGoalInfo(info);
  if (const auto product = goal_->RewardProductt()) LogAcquired(*product, 0, TransactionPlace::ChallengeGoal);
  PayOut(TransactionPlace::ChallengeGoal, goal_->RewardDataList());
  SetGoal(Current());
}

void ContestGoalView::FinishInit() {
  Owner().Get<LayoutElement>()->PreferredHeight = 0;
  OnTap<&ContestGoalView::Btn>([this] { ViewModel().OnCollectBtnClicked(); });
  Follow<&ContestGoalViewModel::ContestGoal>([this](const auto& goal) {
    if (goal) ShowGoal(*goal);
    Fold(goal != nullptr);
  });
  Follow<&UserDataService::SubmittedChallengeCount>(Needed(BaseViewModel::UserDataService()), [this] {
    After(this, UntilNextGoal, [this] { if (const auto next = ContestGoalViewModel::Current()) ViewModel().SetGoal(next); });
  });
}

void ContestGoalView::ShowGoal(const Tovani::KIV::DB::ContestGoal& goal) {
  const int count = goal.ContestGoalInfo()->ContestCount, all = goal.ChallengeToComplete;
  const bool isFulfilled = goal.IsFulfilled();
  Title->SetText(goal.Title());
  Description->SetText(isFulfilled ? GlobalNamingText()->TapToCollect() : goal.Description());
  Progress->SetText(Format("{0} / {1}", count, all));
  Bar->SetProgress(100 * float(count) / float(std::max(all, 1)));
  Bar->Owner().SetActive(!isFulfilled);
  Background->SetActive(isFulfilled);
}

void ContestGoalView::Fold(bool open) {
  const Ref<LayoutElement> element = Owner().Get<LayoutElement>();
  if (open) Card->SetActive(true);
  folding_.Kill();
  folding_ = Tween::To(this, [element] { return element->PreferredHeight; }, [element](float height) { element->PreferredHeight = height; },
                       open ? OpenHeight : 0, FoldSeconds);
  if (!open) folding_.OnComplete([this] { Card->SetActive(false); });
}
