#pragma once
#include "challenges/CareerInfo.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/BaseView.h"

// A look of the career, as it was photographed, and what the jury has said to it.
class CareerImagePpopupViewModel : public BaseViewModel {
 public:
  void Init(std::shared_ptr<CareerInfo> info) { Info = std::move(info); }
  std::shared_ptr<CareerInfo> Info;

  std::string ContestName() const;
  std::string Score() const;
  bool EnableViewBtn() const;  // all that she wore can still be had
  void OnBtnClicked();         // shows her in it
};

class CareerImagePpopupView : public UIView<CareerImagePpopupViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Top;

  Ref<::Image> Image;
  Ref<::Text> ContestName, Score;
  Ref<Button> Btn, CloseBtn;
  struct Fields : ViewFields<&CareerImagePpopupView::Image, &CareerImagePpopupView::ContestName, &CareerImagePpopupView::Score,
                             &CareerImagePpopupView::Btn, &CareerImagePpopupView::CloseBtn> {};

  void FinishInit() override;
};
