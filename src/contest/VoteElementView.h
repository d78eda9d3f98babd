#pragma once
#include "engine/ui/Image.h"
#include "ui/lists/ElementListAdapter.h"

namespace Tovani::KIV::DB { class Contest; }

// A contest among others that wait for their jury.
class VoteElementViewModel : public UICollectionViewModel {
 public:
  using Chosen = std::function<void(VoteElementViewModel& chosen)>;
  VoteElementViewModel(std::shared_ptr<Tovani::KIV::DB::Contest> contest, Chosen onVoteClicked)
      : Contest(std::move(contest)), OnVoteClicked(std::move(onVoteClicked)) {}

  const std::shared_ptr<Tovani::KIV::DB::Contest> Contest;
  const Chosen OnVoteClicked;
  std::string TimeLeft() const;
  void OnViewUpdate() override { UICollectionViewModel::OnViewUpdate(), OnPropertyChanged<&VoteElementViewModel::TimeLeft>(); }
};

class VoteElementView : public UICollectionView<VoteElementViewModel> {
 public:
  Ref<Image> ImageIcon, ContestTypeIcon;
  Ref<Object> FinalRoundContainer, TimerContainer;
  Ref<::Text> Title, Description, Timer;
  Ref<Button> VoteBtn;
  struct Fields : ViewFields<&VoteElementView::ImageIcon, &VoteElementView::ContestTypeIcon, &VoteElementView::FinalRoundContainer,
                             &VoteElementView::TimerContainer, &VoteElementView::Title, &VoteElementView::Description,
                             &VoteElementView::Timer, &VoteElementView::VoteBtn> {};

  void ShowItem() override;
};
