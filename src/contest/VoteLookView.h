#pragma once
#include "engine/ui/RawImage.h"
#include "messages/Contests.h"
#include "ui/lists/ElementRows.h"

// One of two looks to choose from, and what became of it.
class VoteLookViewModel : public UICollectionViewModel {
 public:
  VoteLookViewModel(const VoteRecord& look, std::function<void()> onPicked, std::function<void()> onImageLoaded)
      : Look(look), OnPicked(std::move(onPicked)), OnImageLoaded(std::move(onImageLoaded)) {}
  const VoteRecord Look;
  const std::function<void()> OnPicked, OnImageLoaded;

  const std::string& Result() const { return result_; }  // empty before the vote
  bool IsPicked() const { return isPicked_; }
  void ShowResult(std::string result, bool isPicked);

 private:
  std::string result_;
  bool isPicked_ = false;
};

class VoteLookView : public UICollectionView<VoteLookViewModel> {
 public:
  Ref<Button> Btn;
  Ref<RawImage> Photo, UserIcon;
  Ref<Object> Picked, ResultContainer, DefaultUserIcon;
  Ref<::Text> Result, Name;
  struct Fields : ViewFields<&VoteLookView::Btn, &VoteLookView::Photo, &VoteLookView::UserIcon, &VoteLookView::Picked,
                             &VoteLookView::ResultContainer, &VoteLookView::DefaultUserIcon, &VoteLookView::Result, &VoteLookView::Name> {};

  void ShowItem() override;
};

class VoteLookList : public ElementRows<VoteLookView> {};
