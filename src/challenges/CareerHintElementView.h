#pragma once
#include "data/db/CareerHint.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/lists/ElementRows.h"

namespace Tovani::KIV::DB { class Career; }

// A piece of advice, hidden until the player has bought it.
class CareerHintElementViewModel : public UICollectionViewModel {
 public:
  explicit CareerHintElementViewModel(std::shared_ptr<Tovani::KIV::DB::CareerHint> hint) : CareerHint(std::move(hint)) {}
  const std::shared_ptr<Tovani::KIV::DB::CareerHint> CareerHint;

  bool IsUnlocked() const { return CareerHint->IsUnlocked(); }
  std::string CurrencyIcon() const { return std::string(CareerHint->CurrencyIcon()); }
  void OnBuyBtnClicked();
};

class CareerHintElementView : public UICollectionView<CareerHintElementViewModel> {
 public:
  Ref<::Text> HintText, CostText;
  Ref<Object> UnlockObject;
  Ref<Button> BuyBtn;
  Ref<Image> CostImage;
  struct Fields : ViewFields<&CareerHintElementView::HintText, &CareerHintElementView::CostText, &CareerHintElementView::UnlockObject,
                             &CareerHintElementView::BuyBtn, &CareerHintElementView::CostImage> {};

  void ShowItem() override;
};

class CareerHintList : public ElementRows<CareerHintElementView> {
 public:
  static Items Of(const Tovani::KIV::DB::Career& career);  // as the stage orders them
};
