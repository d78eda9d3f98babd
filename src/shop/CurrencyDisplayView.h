#pragma once
#include "engine/ui/Image.h"
#include "ui/BaseView.h"

namespace Tovani::KIV::DB { class Product; }

// What a product costs and, once the player has earned a discount, what it costs now.
class CurrencyDisplayView : public UIView<BaseViewModel> {
 public:
  Ref<Image> NormalCostCurrencyIcon, DiscountCostCurrencyIcon;
  Ref<::Text> ProductNormalCost, ProductDiscountCost;
  Ref<Object> MidLine, ProductDiscountContainer;
  struct Fields : ViewFields<&CurrencyDisplayView::NormalCostCurrencyIcon, &CurrencyDisplayView::DiscountCostCurrencyIcon,
                             &CurrencyDisplayView::ProductNormalCost, &CurrencyDisplayView::ProductDiscountCost,
                             &CurrencyDisplayView::MidLine, &CurrencyDisplayView::ProductDiscountContainer> {};

  void SetProduct(const Tovani::KIV::DB::Product& product, bool hasDiscount);
};
