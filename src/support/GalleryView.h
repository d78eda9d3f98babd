#pragma once
#include "engine/ui/Button.h"
#include "ui/lists/ElementListAdapter.h"

// One kind of screen or widget.
class GalleryElementViewModel : public UICollectionViewModel {
 public:
  GalleryElementViewModel(std::string name, std::function<void()> onChosen) : Name(std::move(name)), OnChosen(std::move(onChosen)) {}
  const std::string Name;
  const std::function<void()> OnChosen;
};

class GalleryElementView : public UICollectionView<GalleryElementViewModel> {
 public:
  Ref<::Text> Title;
  Ref<Button> ShowBtn;
  struct Fields : ViewFields<&GalleryElementView::Title, &GalleryElementView::ShowBtn> {};

  void ShowItem() override;
};

class GalleryListAdapter : public ElementListAdapter<GalleryElementView> {};

class GalleryViewModel : public BaseViewModel {
 public:
  const GalleryListAdapter::Items& Pieces() const { return pieces_; }
  const std::string& Shown() const { return shown_; }  // empty: the list
  void SetShown(std::string name);

  void OnViewShowing() override;

 private:
  GalleryListAdapter::Items pieces_;
  std::string shown_;
};

// Each of them, and what it makes way for: some screens open others, and popups wait for each other.
void CloseScreens(const std::function<bool(const BaseView& view)>& isOne);

// Shows every screen and widget there is, by itself: first their list, then the one that was tapped.
class GalleryView : public UIView<GalleryViewModel> {
 public:
  Ref<Object> Front;  // the list with its heading
  Ref<GalleryListAdapter> List;
  Ref<Object> Stage;
  Ref<Button> BackBtn;
  struct Fields : ViewFields<&GalleryView::Front, &GalleryView::List, &GalleryView::Stage, &GalleryView::BackBtn> {};

  void FinishInit() override;

 private:
  void Show(const std::string& name);
  void RemovePiece();
  Ref<Object> piece_;
};
