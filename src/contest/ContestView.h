#pragma once
#include "challenges/CareerElementView.h"
#include "engine/ui/Toggle.h"

enum class ContestMainTab { None, CareerTab, ChallengeTab, VoteTab };

// All that the player can enter: the stages of the career by their numbers, and the challenges that are open now.
class ContestViewModel : public BaseViewModel {
 public:
  using Careers = CareerElementListAdapter::Items;
  using Numbers = CareerIndicatorElementListAdapter::Items;

  const Careers& CareerVMList() const { return careers_; }
  const Numbers& CareerIndicatorVMList() const { return numbers_; }
  int TargetCareerIndicatorId() const { return target_; }  // the stage to be brought into view
  const Careers& ChallengeVMList() const { return challenges_; }

  void OnViewShowing() override;
  void InitCareer();
  void InitContestTab();

 private:
  void ScrollTo(int stage) { target_ = stage, OnPropertyChanged<&ContestViewModel::TargetCareerIndicatorId>(); }
  Careers NextCareers() const;

  Careers careers_, challenges_;
  Numbers numbers_;
  int target_ = 0;
};

class ContestView : public UIView<ContestViewModel>, public ISingletonView {
 public:
  Ref<Toggle> CareerToggle, ChallengeToggle;
  Ref<Button> FashionBattleBtn;
  Ref<::CareerIndicatorElementListAdapter> CareerIndicatorElementListAdapter;
  Ref<::CareerElementListAdapter> CareerElementListAdapter, ContestListView;
  struct Fields : ViewFields<&ContestView::CareerToggle, &ContestView::ChallengeToggle, &ContestView::FashionBattleBtn, &ContestView::CareerIndicatorElementListAdapter,
                             &ContestView::CareerElementListAdapter, &ContestView::ContestListView> {};

  void FinishInit() override;
};
