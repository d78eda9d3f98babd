#pragma once
#include "engine/ui/VideoPlayer.h"
#include "ui/lists/PageListAdapter.h"

// A film of a few seconds, and what it shows in words.
class TutorialElementViewModel : public UICollectionViewModel {
 public:
  TutorialElementViewModel(std::string imagePath, std::string msg) : ImagePath(std::move(imagePath)), Msg(std::move(msg)) {}
  const std::string ImagePath, Msg;
};

class TutorialElementView : public UICollectionView<TutorialElementViewModel> {
 public:
  Ref<::VideoPlayer> VideoPlayer;
  Ref<::Text> Title, Msg;
  struct Fields : ViewFields<&TutorialElementView::VideoPlayer, &TutorialElementView::Title, &TutorialElementView::Msg> {};

  void ShowItem() override;

 private:
  void LoadedVideo();
};

class TutorialListAdapter : public PageListAdapter<TutorialElementView> {};

// What the game is about, for those who have never played it.
class TutorialPopupViewModel : public BaseViewModel {
 public:
  const TutorialListAdapter::Items& TutorialItemList() const { return pages_; }
  int TotalPage() const { return int(pages_.size()); }
  int CurrentPage() const { return page_; }
  void SetCurrentPage(int page);
  bool CanClose() const { return canClose_; }  // once the last page has been seen

  void OnViewShowing() override;
  void OnCloseBtnClicked();

 private:
  TutorialListAdapter::Items pages_;
  int page_ = 0;
  bool canClose_ = false;
};

class TutorialPopupView : public UIView<TutorialPopupViewModel>, public IPopupView {
 public:
  Ref<Button> Btn, NextBtn;
  Ref<::TutorialListAdapter> TutorialListAdapter;
  float NextButtonDelay = 1.5f;  // seconds in which there is nothing to do but watch
  struct Fields : ViewFields<&TutorialPopupView::Btn, &TutorialPopupView::NextBtn, &TutorialPopupView::TutorialListAdapter,
                             &TutorialPopupView::NextButtonDelay> {};

  void FinishInit() override;

 private:
  void HideNextForAWhile();
  void OnNextClicked();
};
