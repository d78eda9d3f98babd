#pragma once
#include "challenges/CareerElementView.h"

// All stages of the career on a screen of their own.
class CareerViewModel : public BaseViewModel {
 public:
  CareerElementListAdapter::Items Stages() const;
  void OnBtnClicked();  // leaves it
};

class CareerView : public UIView<CareerViewModel> {
 public:
  Ref<CareerElementListAdapter> Stages;
  Ref<Button> Btn;
  struct Fields : ViewFields<&CareerView::Stages, &CareerView::Btn> {};

  void FinishInit() override;
};
