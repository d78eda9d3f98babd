#pragma once
#include "engine/ui/Button.h"
#include "shop/Order.h"
#include "ui/BaseView.h"

// Every gift without its film, for good.
class SkipAdsIAPViewModel : public BaseViewModel {
 public:
  static std::string SKU();  // from the remote settings; without one nothing is offered
  static ::Order Order();
  std::string Price() const;
  void FetchPrice();
  void OnBtnClicked();

 private:
  static ::IAPObject IAPObject();
};

// A part of the shop, until it has been bought.
class SkipAdsIAPView : public UIView<SkipAdsIAPViewModel> {
 public:
  Ref<Button> BuyBtn;
  struct Fields : ViewFields<&SkipAdsIAPView::BuyBtn> {};

  void FinishInit() override;
};
