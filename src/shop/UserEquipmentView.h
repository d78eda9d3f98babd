#pragma once
#include "dressup/DressupElementView.h"
#include "dressup/ProductScreens.h"
#include "engine/loop/Tween.h"

enum class DressupHint;

// All that she wears. The player takes things off, puts them on again, and buys what isn't his yet.
class UserEquipmentViewModel : public BaseViewModel {
 public:
  using Tiles = std::vector<std::shared_ptr<DressupElementViewModel>>;
  using Products = std::vector<std::shared_ptr<Tovani::KIV::DB::Product>>;

  void Init(DressupViewModel& dressup);
  const Tiles& ProductVMList() const { return tiles_; }
  const Products& NotOwnedItem() const { return unowned_; }  // without what is borrowed, or the customer's
  int Total(CurrencyType currency) const;                    // that they cost
  void FindNotOwnedItems();
  void OnBuyBtnClicked();
  void OnBackClicked();

  Ref<DressupViewModel> Dressup;

 private:
  void ShowHint(DressupHint hint);
  void OnWearingButtonClicked(DressupElementViewModel& tile);
  void BuyAll();

  Tiles tiles_;
  Products unowned_;
};

class UserEquipmentView : public UIView<UserEquipmentViewModel>, public IWornItems {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<::RectTransform> Positioner;
  Ref<Button> BackBtn, BuyBtn;
  Ref<DressupElementListAdapter> ProductListView;
  Ref<Object> NothingWorn, BuyItemContainer, CoinContainer, GemContainer;
  Ref<::Text> BuyMsg, CoinText, GemText;
  struct Fields : ViewFields<&UserEquipmentView::Positioner, &UserEquipmentView::BackBtn, &UserEquipmentView::BuyBtn,
                             &UserEquipmentView::ProductListView, &UserEquipmentView::NothingWorn, &UserEquipmentView::BuyItemContainer,
                             &UserEquipmentView::CoinContainer,
                             &UserEquipmentView::GemContainer, &UserEquipmentView::BuyMsg, &UserEquipmentView::CoinText,
                             &UserEquipmentView::GemText> {};

  void FinishInit() override;
  void MovePanel(float position) override;

 private:
  void ShowOffer();

  Tween sliding_;
};
