#pragma once
#include "challenges/CareerInfo.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/lists/ElementListAdapter.h"

namespace Tovani::KIV::DB { class Career; }

// A stage of the career among others, with the way in.
class CareerElementViewModel : public UICollectionViewModel {
 public:
  explicit CareerElementViewModel(std::shared_ptr<Tovani::KIV::DB::Career> career);

  const std::shared_ptr<Tovani::KIV::DB::Career> Career;
  CareerStatus Status;  // as it is shown: the first stage is open to everybody
  void UpdateStatus();

  bool Highlight() const { return highlight_; }  // for a beginner who is to go on here
  void SetHighlight(bool on) { highlight_ = on, OnPropertyChanged<&CareerElementViewModel::Highlight>(); }

  void OnCareerSelected();

 private:
  bool highlight_ = false;
};

class CareerElementView : public UICollectionView<CareerElementViewModel> {
 public:
  Ref<::Image> Image;
  Ref<::Text> IdText, Title, Description, ResultTimer;
  Ref<Object> FinishContainer, LockUI;
  Ref<Button> SelectBtn, Btn;
  struct Fields : ViewFields<&CareerElementView::Image, &CareerElementView::IdText, &CareerElementView::Title,
                             &CareerElementView::Description, &CareerElementView::ResultTimer, &CareerElementView::FinishContainer,
                             &CareerElementView::LockUI, &CareerElementView::SelectBtn, &CareerElementView::Btn> {};

  void ShowItem() override;
  void OnGameUpdate() override { if (VMIndex >= 0 && ViewModelBase()) ShowResultTime(); }  // else it waits for its next entry

 private:
  void ShowStatus();
  void ShowResultTime();
};

class CareerElementListAdapter : public ElementListAdapter<CareerElementView> {};

// The same stages as small numbers.
class CareerIndicatorElementViewModel : public UICollectionViewModel {
 public:
  CareerIndicatorElementViewModel(int careerId, CareerStatus status, std::function<void()> onClicked)
      : CareerId(careerId), Status(status), OnCareerIndicatorElementClicked(std::move(onClicked)) {}
  const int CareerId;
  const CareerStatus Status;
  const std::function<void()> OnCareerIndicatorElementClicked;
};

class CareerIndicatorElementView : public UICollectionView<CareerIndicatorElementViewModel> {
 public:
  Ref<Button> Btn;
  Ref<::Text> Title;
  Ref<Object> Done;
  struct Fields : ViewFields<&CareerIndicatorElementView::Btn, &CareerIndicatorElementView::Title, &CareerIndicatorElementView::Done> {};

  void ShowItem() override;
};

class CareerIndicatorElementListAdapter : public ElementListAdapter<CareerIndicatorElementView> {};
