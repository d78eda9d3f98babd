#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/BaseView.h"

namespace Tovani::KIV::DB { class Product; }

// Something new in the player's wardrobe. It closes by itself after a moment.
class BuyProductCompletePopupViewModel : public BaseViewModel {
 public:
  static constexpr float SecondsToClose = 3;

  std::shared_ptr<Tovani::KIV::DB::Product> Product;

  void Init(std::shared_ptr<Tovani::KIV::DB::Product> product, bool playSound);
};

class BuyProductCompletePopupView : public UIView<BuyProductCompletePopupViewModel>, public IPopupView {
 public:
  Ref<Image> ProductIcon;
  Ref<::Text> Message, ProductName;
  Ref<Button> CloseBtn;
  struct Fields : ViewFields<&BuyProductCompletePopupView::ProductIcon, &BuyProductCompletePopupView::Message,
                             &BuyProductCompletePopupView::ProductName, &BuyProductCompletePopupView::CloseBtn> {};

  void FinishInit() override;

 private:
  void Leave();
};
