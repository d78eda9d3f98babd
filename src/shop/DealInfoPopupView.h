#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "shop/DealService.h"
#include "ui/BaseView.h"

// One theme on offer at a time, with the best of its deals or the one that was asked for. The player can buy it, look into it, or turn
// to the next theme.
class DealInfoPopupViewModel : public BaseViewModel {
 public:
  using Deal = Tovani::KIV::DB::Deal;

  void Init(DealService::Themes themes, int index = 0, std::function<void()> onClosed = {}, int deal = DealService::BestDeal);

  const DealService::Theme& CurrentDealTheme() const { return themes_.at(std::size_t(index_)); }
  const std::shared_ptr<Deal>& SelectedDeal() const { return deal_; }  // none for a theme without deals
  std::string ImagePath() const;
  std::string Price() const;
  int ItemCount() const;
  std::string Money() const;  // that comes on top: "1500 Coins · 60 Gems"
  bool IsInitialized() const { return !themes_.empty(); }
  bool HasSeveralThemes() const { return themes_.size() > 1; }

  void MoveToNextDealTheme() { MoveTo(index_ - 1); }
  void MoveToPreviousDealTheme() { MoveTo(index_ + 1); }
  void OnBuyBtnClicked();
  void OnInfoBtnClicked();
  void OnViewAllDealBtnClicked();
  void OnCloseBtnClicked();
  void Close() override;

  // Buys a deal for the popup that shows it. The popup closes, whatever the store says.
  static void Buy(BaseViewModel& popup, const Deal& deal);

 private:
  void MoveTo(int index);
  void UpdateDealTheme();

  DealService::Themes themes_;
  int index_ = 0;
  int target_ = 0;  // of the theme's deals; stays lower once a theme had fewer
  std::shared_ptr<Deal> deal_;
  std::function<void()> onClosed_;
};

class DealInfoPopupView : public UIView<DealInfoPopupViewModel>, public IPopupView {
 public:
  Ref<::Text> Title, Money, RemainTime, BestItemLabel, ItemCountLabel;
  Ref<RawImage> Image;
  Ref<Object> Tag;  // says how many pieces there are
  Ref<Button> CloseBtn, ViewAllDealBtn, DealBuyBtn, DealInfoBtn, DealImageBtn, LeftBtn, RightBtn;
  struct Fields : ViewFields<&DealInfoPopupView::Title, &DealInfoPopupView::Money, &DealInfoPopupView::RemainTime, &DealInfoPopupView::BestItemLabel,
                             &DealInfoPopupView::ItemCountLabel,
                             &DealInfoPopupView::Image, &DealInfoPopupView::Tag, &DealInfoPopupView::CloseBtn,
                             &DealInfoPopupView::ViewAllDealBtn, &DealInfoPopupView::DealBuyBtn, &DealInfoPopupView::DealInfoBtn,
                             &DealInfoPopupView::DealImageBtn, &DealInfoPopupView::LeftBtn, &DealInfoPopupView::RightBtn> {};

  void FinishInit() override;
  void OnGameUpdate() override;

 private:
  void ShowDeal();
  void ShowTime();
};
