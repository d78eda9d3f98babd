#pragma once
#include "rewards/RewardElementView.h"

namespace Tovani::KIV::DB { class Contest; }

// Invites the player to be the jury of a contest.
class VotePanelViewModel : public BaseViewModel {
 public:
  void SetContest(std::shared_ptr<Tovani::KIV::DB::Contest> contest);
  const std::shared_ptr<Tovani::KIV::DB::Contest>& Contest() const { return contest_; }
  RewardElementListAdapter::Items VoteRewardVMList() const;
  bool Highlight() const;  // for those who have never voted

  void OnBtnClicked();

 private:
  std::shared_ptr<Tovani::KIV::DB::Contest> contest_;
};

// A part of the lobby.
class VotePanelView : public UIView<VotePanelViewModel> {
 public:
  Ref<Image> MoodImage, TypeIcon;
  Ref<Object> FinalLabel;
  Ref<::Text> Title, Description;
  Ref<RewardElementListAdapter> VoteRewards;
  Ref<Button> VoteBtn;
  struct Fields : ViewFields<&VotePanelView::MoodImage, &VotePanelView::TypeIcon, &VotePanelView::FinalLabel, &VotePanelView::Title,
                             &VotePanelView::Description, &VotePanelView::VoteRewards, &VotePanelView::VoteBtn> {};

  void SetContest(std::shared_ptr<Tovani::KIV::DB::Contest> contest);  // none hides the panel. It may lie behind a closed tab

  void Init() override { ViewModel().SetContest(contest_); }
  void FinishInit() override;

 private:
  void ShowContest();

  std::shared_ptr<Tovani::KIV::DB::Contest> contest_;
};
