#pragma once
#include "engine/ui/RawImage.h"
#include "ui/BaseView.h"

// Thanks the player for a look, and goes by itself.
class ThanksForSubmitPopupViewModel : public BaseViewModel {
 public:
  std::shared_ptr<Texture> Tex;
  std::string Message;  // when the result comes, where that is known to the minute
  void Init(std::shared_ptr<Texture> photo, std::string message) { Tex = std::move(photo), Message = std::move(message); }
  void Close() override;

 private:
  static void GoOn();
};

class ThanksForSubmitPopupView : public UIView<ThanksForSubmitPopupViewModel>, public IPopupView {
 public:
  Ref<::RawImage> RawImage;
  Ref<::Text> Value;
  struct Fields : ViewFields<&ThanksForSubmitPopupView::RawImage, &ThanksForSubmitPopupView::Value> {};

  void FinishInit() override;
};
