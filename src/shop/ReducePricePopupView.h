#pragma once
#include "shop/CurrencyDisplayView.h"

// The player has earned a discount. It closes by itself after a moment.
class ReducePricePopupViewModel : public BaseViewModel {
 public:
  std::shared_ptr<Tovani::KIV::DB::Product> Product;
  void Init(std::shared_ptr<Tovani::KIV::DB::Product> product) { Product = std::move(product); }
};

class ReducePricePopupView : public UIView<ReducePricePopupViewModel>, public IPopupView {
 public:
  Ref<::CurrencyDisplayView> CurrencyDisplayView;
  Ref<Image> ProductIcon;
  Ref<::Text> Message;
  struct Fields : ViewFields<&ReducePricePopupView::CurrencyDisplayView, &ReducePricePopupView::ProductIcon,
                             &ReducePricePopupView::Message> {};

  void FinishInit() override;
};
