#pragma once
#include "engine/loop/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/ProgressBar.h"
#include "ui/BaseView.h"

namespace Tovani::KIV::DB { class ContestGoal; }

// How many challenges are still to be entered for the next reward.
class ContestGoalViewModel : public BaseViewModel {
 public:
  using Goal = std::shared_ptr<Tovani::KIV::DB::ContestGoal>;
  static Goal Current();  // that the player is working on, or may collect; or none
  static void CountEntry();  // brings it nearer

  const Goal& ContestGoal() const { return goal_; }
  void SetGoal(Goal goal) { goal_ = std::move(goal), OnPropertyChanged<&ContestGoalViewModel::ContestGoal>(); }
  void OnCollectBtnClicked();

 private:
  Goal goal_;
};

// A part of the lobby, folded away while there is no goal.
class ContestGoalView : public UIView<ContestGoalViewModel> {
 public:
  Ref<Object> Card, Background;
  Ref<::Text> Title, Description, Progress;
  Ref<ProgressBar> Bar;
  Ref<Button> Btn;
  struct Fields : ViewFields<&ContestGoalView::Card, &ContestGoalView::Background, &ContestGoalView::Title, &ContestGoalView::Description,
                             &ContestGoalView::Progress, &ContestGoalView::Bar, &ContestGoalView::Btn> {};

  void FinishInit() override;

 private:
  void ShowGoal(const Tovani::KIV::DB::ContestGoal& goal);
  void Fold(bool open);

  Tween folding_;
};
