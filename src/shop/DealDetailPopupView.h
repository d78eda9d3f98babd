#pragma once
#include "engine/ui/LayoutElement.h"
#include "shop/DealService.h"
#include "shop/ProductStoreView.h"

enum class DealDetailTab { A, B, C };

// All that the deals of one theme hold, one deal at a time. Closing it leads back to the theme.
class DealDetailPopupViewModel : public BaseViewModel {
 public:
  using Deal = Tovani::KIV::DB::Deal;
  using Products = std::vector<std::shared_ptr<ProductStoreElementViewModel>>;

  void Init(DealService::Themes themes, int themeIndex, int dealIndex, std::function<void()> onClosed = {});

  const DealService::Theme& DealTheme() const { return themes_.at(std::size_t(themeIndex_)); }
  const std::vector<std::shared_ptr<Deal>>& Deals() const { return deals_; }
  const std::shared_ptr<Deal>& CurrentDeal() const { return deal_; }
  DealDetailTab CurrentTab() const { return tab_; }
  const Products& DealProductVMList() const { return products_; }
  std::string Price() const { return deal_ ? DealService::GetDealLocalizedPrice(*deal_) : ""; }

  void OnMainToggled(DealDetailTab tab);
  void OnBuyBtnClicked();
  void OnBtnClicked();  // back
  void Close() override;

 private:
  DealService::Themes themes_;
  int themeIndex_ = 0, dealIndex_ = 0;  // from which she came
  std::function<void()> onClosed_;
  std::vector<std::shared_ptr<Deal>> deals_;
  std::shared_ptr<Deal> deal_;
  DealDetailTab tab_ = DealDetailTab::A;
  Products products_;
};

// With its price in the shop, to compare.
class DealProductElementView : public ProductStoreElementView {
 public:
  void ShowItem() override;
};

class DealProductElementViewListAdapter : public ElementGridAdapter<DealProductElementView> {};

class DealDetailPopupView : public UIView<DealDetailPopupViewModel>, public IPopupView {
 public:
  Ref<Toggle> ToggleA, ToggleB, ToggleC;
  Ref<::Text> TitleA, TitleB, TitleC, Title, Description;
  Ref<::DealProductElementViewListAdapter> DealProductElementViewListAdapter;
  Ref<Button> CloseBtn, BuyBtn;
  struct Fields : ViewFields<&DealDetailPopupView::ToggleA, &DealDetailPopupView::ToggleB, &DealDetailPopupView::ToggleC,
                             &DealDetailPopupView::TitleA, &DealDetailPopupView::TitleB, &DealDetailPopupView::TitleC,
                             &DealDetailPopupView::Title, &DealDetailPopupView::Description,
                             &DealDetailPopupView::DealProductElementViewListAdapter, &DealDetailPopupView::CloseBtn,
                             &DealDetailPopupView::BuyBtn> {};

  void FinishInit() override;

 private:
  void SetUpTab(DealDetailTab tab, const Ref<Toggle>& toggle, const Ref<::Text>& title);
  void ShowTab(Toggle& toggle, bool isOn);
};
