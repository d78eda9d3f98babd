#pragma once
#include "dressup/DressupElementViewModel.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ProgressBar.h"
#include "startup/BubbleText.h"
#include "ui/lists/ElementGridAdapter.h"

// A product on a tile: its picture, name and price, what it is to the player, and what can be done with it.
class DressupElementView : public UICollectionView<DressupElementViewModel> {
 public:
  Ref<Image> Background;
  Ref<Button> WearBtn;
  Ref<Image> Icon;
  Ref<Object> LoadingIcon;
  Ref<::Text> ProductName, BrandName, SeasonText, ProductIdText;
  Ref<Button> BookmarkBtn;
  Ref<Image> ProductBookmark;
  Ref<Button> BuyBtn, WearingBuyBtn, AdBtn, AdRentBtn;  // all lead to the preview
  Ref<::Text> Cost, AdText;
  Ref<Image> CurrencyIcon;
  Ref<::ProgressBar> ProgressBar;
  Ref<Button> BtnUsed, BtnResetUsedConfirm;  // the offer to make it as good as new, and then its price
  Ref<::Text> ResetUsedText, ResetUsedCost;
  Ref<Object> ResetUsedNotify;
  Ref<Object> ProductNewFlag, ProductUnusedFlag, ProductOwnedFlag, ProductRentedFlag, ProductDealFlag;
  Ref<::BubbleText> BubbleText;
  struct Fields : ViewFields<&DressupElementView::Background, &DressupElementView::WearBtn, &DressupElementView::Icon,
                             &DressupElementView::LoadingIcon, &DressupElementView::ProductName, &DressupElementView::BrandName,
                             &DressupElementView::SeasonText, &DressupElementView::ProductIdText, &DressupElementView::BookmarkBtn,
                             &DressupElementView::ProductBookmark, &DressupElementView::BuyBtn, &DressupElementView::WearingBuyBtn,
                             &DressupElementView::AdBtn, &DressupElementView::AdRentBtn, &DressupElementView::Cost,
                             &DressupElementView::AdText, &DressupElementView::CurrencyIcon, &DressupElementView::ProgressBar,
                             &DressupElementView::BtnUsed, &DressupElementView::BtnResetUsedConfirm, &DressupElementView::ResetUsedText,
                             &DressupElementView::ResetUsedCost, &DressupElementView::ResetUsedNotify,
                             &DressupElementView::ProductNewFlag, &DressupElementView::ProductUnusedFlag,
                             &DressupElementView::ProductOwnedFlag, &DressupElementView::ProductRentedFlag,
                             &DressupElementView::ProductDealFlag, &DressupElementView::BubbleText> {};

  void ShowItem() override;
  void UpdateUI();  // what changes with her outfit and the player's wardrobe

 private:
  void ShowProduct(const Tovani::KIV::DB::Product& product);
  void ShowPicture();
  void ShowBookmark();
  void BindButtons();
  void ShowPrices(bool isWorn, bool isOwnedOrRented);
  void ShowReset(bool isOffered);
  void ShowTakeOffBubble(bool show);
};

// The grid in which the player looks for something to wear.
class DressupElementListAdapter : public ElementGridAdapter<DressupElementView> {
 public:
  void UpdateVisibleTiles() {
    for (const auto& tile : VisibleViews()) tile->UpdateUI();
  }
};
