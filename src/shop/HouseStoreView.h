#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "platform/HouseStore.h"
#include "ui/BaseView.h"

// What the house's own store is about to charge, and the purse of play money from which it takes it.
class HouseStoreViewModel : public BaseViewModel {
 public:
  void Init(const HouseStore::Sale& sale, HouseStore::Answer answer);

  std::string Title() const;  // of what is bought
  std::string Price() const { return sale_.What.PriceText; }
  std::string Purse() const;
  bool CanBuy() const { return sale_.CanPay() && !isPaying_; }

  void OnViewUpdate() override { BaseViewModel::OnViewUpdate(), OnPropertyChanged<&HouseStoreViewModel::Purse>(); }
  void OnBuyBtnClicked();
  void OnCancelBtnClicked();
  void Close() override;

 private:
  HouseStore::Sale sale_;
  HouseStore::Answer answer_;
  bool isPaying_ = false;
};

class HouseStoreView : public UIView<HouseStoreViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::ScreenVFX;

  Ref<::Text> Title, Price, Purse;
  Ref<Button> BuyBtn, CancelBtn;
  struct Fields : ViewFields<&HouseStoreView::Title, &HouseStoreView::Price, &HouseStoreView::Purse, &HouseStoreView::BuyBtn,
                             &HouseStoreView::CancelBtn> {};

  void FinishInit() override;
};
