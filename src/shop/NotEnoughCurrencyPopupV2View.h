#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "rewards/RewardElementView.h"
#include "shop/MoneyOffer.h"
#include "ui/BaseView.h"

// A little short? One price for all that is missing.
class NotEnoughCurrencyPopupV2ViewModel : public BaseViewModel {
 public:
  void Init(MoneyOffer offer);
  const std::shared_ptr<Tovani::KIV::DB::IAP>& IAP() const { return offer_.Item; }
  const RewardElementListAdapter::Items& NotEnoughCurrencyPopupV2ElementViewModelList() const { return cells_; }
  std::string Price() const;
  std::string Picture() const;  // a heap of gems, or of all that is missing
  std::string DebugText() const;

  void OnBuyClicked();
  void OnCloseBtnClicked();

 private:
  MoneyOffer offer_;
  RewardElementListAdapter::Items cells_;
};

class NotEnoughCurrencyPopupV2View : public UIView<NotEnoughCurrencyPopupV2ViewModel>, public IPopupView {
 public:
  Ref<::Image> Image;
  Ref<::Text> Title, DebugText;
  Ref<RewardElementListAdapter> NotEnoughCurrencyPopupV2ElementListAdapter;
  Ref<Button> Btn, BuyBtn;
  struct Fields : ViewFields<&NotEnoughCurrencyPopupV2View::Image, &NotEnoughCurrencyPopupV2View::Title,
                             &NotEnoughCurrencyPopupV2View::NotEnoughCurrencyPopupV2ElementListAdapter, &NotEnoughCurrencyPopupV2View::Btn,
                             &NotEnoughCurrencyPopupV2View::BuyBtn, &NotEnoughCurrencyPopupV2View::DebugText> {};

  void FinishInit() override;
};
