#pragma once
#include "engine/ui/RawImage.h"
#include "ui/BaseView.h"

// Thanks the player for a look, and goes by itself. A new entry brings the present goal of the contests nearer.
class ThanksForSubmitPopupViewModel : public BaseViewModel {
 public:
  std::shared_ptr<Texture> Tex;
  std::string Message;  // when the result comes, where that is known to the minute
  void Init(std::shared_ptr<Texture> photo, std::string message, bool resubmit) {
    Tex = std::move(photo), Message = std::move(message), resubmit_ = resubmit;
  }
  void Close() override;

 private:
  static void GoOn(bool resubmit);

  bool resubmit_ = false;
};

class ThanksForSubmitPopupView : public UIView<ThanksForSubmitPopupViewModel>, public IPopupView {
 public:
  Ref<::RawImage> RawImage;
  Ref<::Text> Value;
  struct Fields : ViewFields<&ThanksForSubmitPopupView::RawImage, &ThanksForSubmitPopupView::Value> {};

  void FinishInit() override;
};
