#pragma once
#include "base/DateTime.h"
#include "engine/ui/RawImage.h"
#include "ui/BaseView.h"

// Thanks the player for a look, and goes by itself.
class ThanksForSubmitPopupViewModel : public BaseViewModel {
 public:
  std::shared_ptr<Texture> Tex;
  std::string Message() const;  // when the result comes, where that is known to the minute
  void Init(std::shared_ptr<Texture> photo, DateTime resultDate = {}) { Tex = std::move(photo), resultDate_ = resultDate; }
  void OnViewUpdate() override { BaseViewModel::OnViewUpdate(), OnPropertyChanged<&ThanksForSubmitPopupViewModel::Message>(); }
  void Close() override;

 private:
  static void GoOn();

  DateTime resultDate_;
};

class ThanksForSubmitPopupView : public UIView<ThanksForSubmitPopupViewModel>, public IPopupView {
 public:
  Ref<::RawImage> RawImage;
  Ref<::Text> Value;
  struct Fields : ViewFields<&ThanksForSubmitPopupView::RawImage, &ThanksForSubmitPopupView::Value> {};

  void FinishInit() override;
};
