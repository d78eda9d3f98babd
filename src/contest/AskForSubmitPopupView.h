#pragma once
#include "engine/ui/RawImage.h"
#include "ui/BaseView.h"

// Shows the photo, and asks whether it is the one. What submitting means is the challenge's matter.
class AskForSubmitPopupViewModel : public BaseViewModel {
 public:
  using Submit = std::function<void(AskForSubmitPopupViewModel& popup)>;  // closes it when that is done

  std::shared_ptr<Texture> Tex;
  void Init(std::shared_ptr<Texture> photo, Submit submit) { Tex = std::move(photo), submit_ = std::move(submit); }

  void OnYesBtnClicked();
  void OnNoBtnClicked();

 private:
  Submit submit_;
};

class AskForSubmitPopupView : public UIView<AskForSubmitPopupViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Top;

  Ref<::RawImage> RawImage;
  Ref<Button> YesBtn, NoBtn;
  struct Fields : ViewFields<&AskForSubmitPopupView::RawImage, &AskForSubmitPopupView::YesBtn, &AskForSubmitPopupView::NoBtn> {};

  void FinishInit() override;
};
