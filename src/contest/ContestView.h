#pragma once
#include "challenges/CareerElementView.h"
#include "contest/ContestElementView.h"
#include "contest/ContestGoalView.h"
#include "contest/ContestLists.h"
#include "contest/LobbyButtons.h"
#include "contest/VotePanelView.h"
#include "rewards/VideoGiftView.h"
#include "ui/widgets/UILock.h"

enum class ContestMainTab { None, CareerTab, ChallengeTab, VoteTab };

// All that the player can enter: the stages of the career by their numbers, and the challenges that are open now. Beside them
// is the contest that looks for a jury.
class ContestViewModel : public BaseViewModel {
 public:
  using Careers = CareerElementListAdapter::Items;
  using Numbers = CareerIndicatorElementListAdapter::Items;
  using Challenges = ContestElementListAdapter::Items;

  const Careers& CareerVMList() const { return careers_; }
  const Numbers& CareerIndicatorVMList() const { return numbers_; }
  int TargetCareerIndicatorId() const { return target_; }  // the stage to be brought into view
  const Challenges& ChallengeVMList() const { return challenges_; }
  const std::shared_ptr<Tovani::KIV::DB::Contest>& VoteContest() const { return voteContest_; }  // none while there is none
  static int ChallengesToVote();  // that the player has to enter first
  bool IsVoteLocked() const;

  void OnViewShowing() override;
  void OnTabChanged(ContestMainTab tab);
  void InitCareer();
  void InitContestTab();
  void CheatApplyActiveContest(int contestId);  // for developers: as if it was the only one

 private:
  void ScrollTo(int stage) { target_ = stage, OnPropertyChanged<&ContestViewModel::TargetCareerIndicatorId>(); }
  bool IsWaiting() const;
  void StopWaiting();
  void WelcomeToContests();
  void WelcomeToVoting();
  void ChooseVoteContest();

  void ShowChallenges();
  void AddNextCareers();
  void AddOpenContests();
  void AddSubmitted();
  Challenges::value_type CellOfContest(const std::shared_ptr<Tovani::KIV::DB::Contest>& contest) const;
  void CountNewContests() const;  // on the lobby's tab

  ContestMainTab tab_ = ContestMainTab::ChallengeTab;
  Careers careers_;
  Numbers numbers_;
  int target_ = 0;
  Challenges challenges_;
  std::shared_ptr<Tovani::KIV::DB::Contest> voteContest_;
};

class ContestView : public UIView<ContestViewModel>, public ISingletonView {
 public:
  Ref<Toggle> CareerToggle, ChallengeToggle, VoteToggle;
  Ref<UILock> VoteToggleLock;
  Ref<ScrollView> DynamicButtonScrollRect;
  Ref<Object> DynamicButtonParent;
  Ref<Button> FashionBattleBtn;
  Ref<Object> ContestListLayout;  // banners of deals and events find their place here, above the challenges
  Ref<::CareerIndicatorElementListAdapter> CareerIndicatorElementListAdapter;
  Ref<::CareerElementListAdapter> CareerElementListAdapter;
  Ref<ContestElementListAdapter> ContestListView;
  Ref<::ContestGoalView> ContestGoalView;
  Ref<::VotePanelView> VotePanelView;
  Ref<::VideoGiftView> VideoGiftView;
  struct Fields : ViewFields<&ContestView::CareerToggle, &ContestView::ChallengeToggle, &ContestView::VoteToggle,
                             &ContestView::VoteToggleLock, &ContestView::DynamicButtonScrollRect,
                             &ContestView::DynamicButtonParent, &ContestView::FashionBattleBtn, &ContestView::ContestListLayout,
                             &ContestView::CareerIndicatorElementListAdapter, &ContestView::CareerElementListAdapter,
                             &ContestView::ContestListView, &ContestView::ContestGoalView, &ContestView::VotePanelView,
                             &ContestView::VideoGiftView> {};

  void FinishInit() override;
  void OnGameUpdate() override;

  // In the row of round buttons; the one with the least time left comes first. One that is there already stays as it is. Its name is
  // its uid; without a time it shows none.
  DynamicButton& AddDynamicButton(const std::string& uid, const std::string& icon, std::function<void()> onClick, TimeSpan time = {},
                                  bool isMask = true);
  void RemoveDynamicButton(std::string_view uid);  // all whose uid has this in it

 private:
  void ConnectTab(Toggle& toggle, ContestMainTab tab);
  void ShowTargetStage();
  void OrderDynamicButtons();
  bool RemoveDynamicButtons(const std::function<bool(const DynamicButton& button)>& isOne);

  std::map<std::string, Ref<DynamicButton>> dynamicButtons_;
};
