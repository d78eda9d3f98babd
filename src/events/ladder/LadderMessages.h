#pragma once
#include "ui/BaseView.h"

// A hint below a level whose turn hasn't come. It goes by itself.
class EndlessTreasureAlertView : public UIView<BaseViewModel> {
 public:
  Ref<::Text> Msg;
  struct Fields : ViewFields<&EndlessTreasureAlertView::Msg> {};
  void OnTweenFinished() { ViewModel().Close(); }
  struct Methods : MethodList<&EndlessTreasureAlertView::OnTweenFinished> {};

  static void Show(Object& level);
};

// Thanks for a purchase or a film that has opened something.
class EndlessTreasurePurchaseDoneView : public UIView<BaseViewModel>, public IPopupView {
 public:
  Ref<::Text> Msg;
  Ref<Button> ConfirmBtn;
  struct Fields : ViewFields<&EndlessTreasurePurchaseDoneView::Msg, &EndlessTreasurePurchaseDoneView::ConfirmBtn> {};
  void FinishInit() override;
};
