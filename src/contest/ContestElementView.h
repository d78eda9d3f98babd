#pragma once
#include "engine/ui/Image.h"
#include "startup/BubbleText.h"
#include "ui/lists/ElementListAdapter.h"

namespace Tovani::KIV::DB {
class Career;
class Contest;
}

// A challenge among others: a contest, or a stage of the career.
class ContestElementViewModel : public UICollectionViewModel {
 public:
  ContestElementViewModel(const Tovani::KIV::DB::Contest& contest, std::function<void()> open);
  ContestElementViewModel(const Tovani::KIV::DB::Career& career, std::function<void()> open);

  const std::string Title, Description, ImagePath, TypeIcon;
  const std::string PrizePath;  // a picture of the product that it wins, if any
  std::string SectionTitle;     // above the first of those that belong together
  std::string Hint;             // for a beginner who is to go on here
  const std::string ContestIds;  // for developers
  bool IsSubmitted = false, IsLocked = false, Highlight = false;

  bool IsJoined() const;  // the player has had a look at the contest, or more
  bool IsNewContest() const { return contestId_ > 0 && !IsJoined(); }
  std::string BtnText() const;
  std::string TimeText() const;  // until it closes, or until the result; or nothing

  void OnContestSelected();
  bool HoldsPlayer() const;  // nothing else is to be tapped before the player has looked at it once

 private:
  const int contestId_ = 0, careerId_ = 0;  // one of them
  const DateTime closes_, result_;
  const DateTime counts_;  // down to the result from then on; before that an entry says when the others vote
  const std::function<void()> open_;
};

class ContestElementView : public UICollectionView<ContestElementViewModel> {
 public:
  Ref<::Text> SectionTitle, Title, Description, Timer, ContestId;
  Ref<::Image> Image, ContestTypeIcon, RewardItem;
  Ref<Object> NewContestContainer, ContestSubmittedConatiner, TimerContainer, LockUI;
  Ref<Button> SelectBtn, Btn;
  Ref<BubbleText> TutorialBubble;
  struct Fields : ViewFields<&ContestElementView::SectionTitle, &ContestElementView::Title, &ContestElementView::Description,
                             &ContestElementView::Timer, &ContestElementView::ContestId, &ContestElementView::Image,
                             &ContestElementView::ContestTypeIcon, &ContestElementView::RewardItem,
                             &ContestElementView::NewContestContainer, &ContestElementView::ContestSubmittedConatiner,
                             &ContestElementView::TimerContainer, &ContestElementView::LockUI, &ContestElementView::SelectBtn,
                             &ContestElementView::Btn, &ContestElementView::TutorialBubble> {};

  void Init() override;
  void ShowItem() override;
  void OnGameUpdate() override;

 private:
  void ShowState();
  void ShowTime();
  void ShowHint();
  void ShowBubble();
  void HoldToIt();

  bool isHeld_ = false;
};

class ContestElementListAdapter : public ElementListAdapter<ContestElementView> {};
