#pragma once
#include "engine/ui/RawImage.h"
#include "shop/DealService.h"
#include "ui/BaseView.h"

// Tells that a theme has arrived, and leads there.
class NewDealPopupViewModel : public BaseViewModel {
 public:
  void Init(DealService::Theme theme) { DealTheme = std::move(theme); }

  DealService::Theme DealTheme;
  std::string ImagePath() const;
  void OnSeeMoreBtnClicked();
  void OnCloseBtnClicked();
};

class NewDealPopupView : public UIView<NewDealPopupViewModel>, public IPopupView {
 public:
  Ref<::Text> DescriptionText;
  Ref<RawImage> Image;
  Ref<Button> CloseBtn, SeeMoreBtn;
  struct Fields : ViewFields<&NewDealPopupView::DescriptionText, &NewDealPopupView::Image, &NewDealPopupView::CloseBtn,
                             &NewDealPopupView::SeeMoreBtn> {};

  void FinishInit() override;
};
