#include "shop/DealDetailPopupView.h"

#include "data/GlobalNamingText.h"
#include "data/db/Deal.h"
#include "data/db/DealTheme.h"
#include "data/db/Product.h"
#include "engine/loop/Engine.h"
#include "engine/loop/Tween.h"
#include "shop/DealInfoPopupView.h"
#include "shop/IAPService.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<DealProductElementView> registeredProduct;
static const Registered<DealProductElementViewListAdapter> registeredProducts;
static const Registered<DealDetailPopupView> registered;
static const Sample<DealDetailPopupView> sample([](auto& view) { view.ViewModel().Init({DealService::AddNewDealTheme(2)}, 0, 0); });

namespace {

constexpr float OpenTabGrows = 80, GrowSeconds = 0.5f;
constexpr const char* GrowTween = "ProductStoreViewMainToggle";
constexpr Color Open{1, 1, 1, 1}, Shut{229 / 255.f, 229 / 255.f, 229 / 255.f, 1};

}  // namespace

void DealDetailPopupViewModel::Init(DealService::Themes themes, int themeIndex, int dealIndex, std::function<void()> onClosed) {
  themes_ = std::move(themes);
  themeIndex_ = themeIndex;
  dealIndex_ = dealIndex;
  onClosed_ = std::move(onClosed);
  deals_ = DealTheme()->DealList();
  OnMainToggled(DealDetailTab(std::min(dealIndex, std::max(0, int(deals_.size()) - 1))));
}

void DealDetailPopupViewModel::OnMainToggled(DealDetailTab tab) {
  tab_ = tab;
  deal_ = std::size_t(tab) < deals_.size() ? deals_[std::size_t(tab)] : nullptr;
  products_.clear();
  if (deal_)
    for (const auto& product : deal_->DealProducts())
      products_.push_back(std::make_shared<ProductStoreElementViewModel>(product, [](const auto&) {}));
  OnPropertyChanged<&DealDetailPopupViewModel::CurrentDeal>();
  OnPropertyChanged<&DealDetailPopupViewModel::DealProductVMList>();
}

void DealDetailPopupViewModel::OnBuyBtnClicked() {
  if (deal_ && !IAPService::IsPurchasing()) DealInfoPopupViewModel::Buy(*this, *deal_);
}

void DealDetailPopupViewModel::OnBtnClicked() {
  UIViewController::Instance().LoadView<DealInfoPopupView>(
      [themes = themes_, index = themeIndex_, deal = dealIndex_, onClosed = std::exchange(onClosed_, {})](auto&, auto& popup) {
        popup.Init(themes, index, onClosed, deal);
      });
  UIViewController::Instance().CloseView(this);
}

void DealDetailPopupViewModel::Close() {
  OnClosed += std::exchange(onClosed_, {});
  BaseViewModel::Close();
}

void DealProductElementView::ShowItem() {
  ProductStoreElementView::ShowItem();
  for (const auto& flag : {ProductNewFlag, ProductOwnedFlag, ProductDealFlag}) flag->SetActive(false);
  BookmarkBtn->Owner().SetActive(false);
  PriceContainer->SetActive(true);
}

void DealDetailPopupView::FinishInit() {
  DealDetailPopupViewModel& model = ViewModel();
  Title->SetText(model.DealTheme()->Title());
  Description->Owner().SetActive(model.Deals().size() > 1);
  SetUpTab(DealDetailTab::A, ToggleA, TitleA);
  SetUpTab(DealDetailTab::B, ToggleB, TitleB);
  SetUpTab(DealDetailTab::C, ToggleC, TitleC);
  Follow<&DealDetailPopupViewModel::DealProductVMList>(DealProductElementViewListAdapter);
  Follow<&DealDetailPopupViewModel::CurrentDeal>([this] { BuyBtn->SetLabel(ViewModel().Price()); });
  OnTap<&DealDetailPopupView::BuyBtn>([&model] { model.OnBuyBtnClicked(); });
  OnTap<&DealDetailPopupView::CloseBtn>([&model] { model.OnBtnClicked(); });
}

void DealDetailPopupView::SetUpTab(DealDetailTab tab, const Ref<Toggle>& toggle, const Ref<::Text>& title) {
  const auto& deals = ViewModel().Deals();
  const bool isThere = std::size_t(tab) < deals.size();
  toggle->Owner().SetActive(isThere);
  if (!isThere) return;
  title->SetText(deals[std::size_t(tab)]->DealName());
  const bool isFirst = tab == ViewModel().CurrentTab();
  toggle->SetOn(isFirst);
  ShowTab(*toggle, isFirst);
  toggle->Changed.Connect(this, [this, tab, toggle](bool isOn) {
    Engine::Instance().Tweens().Complete(GrowTween);  // else the other tab would go on growing
    ShowTab(*toggle, isOn);
    if (isOn) ViewModel().OnMainToggled(tab);
  });
}

void DealDetailPopupView::ShowTab(Toggle& toggle, bool isOn) {
  toggle.Owner().Get<Image>()->Color = isOn ? Open : Shut;
  const Ref<LayoutElement> width = toggle.Owner().Get<LayoutElement>();
  if (!isOn) return void(width->PreferredWidth = 0);
  const auto read = [width] { return width->PreferredWidth; };
  Tween::To(this, read, [width](float value) { width->PreferredWidth = value; }, OpenTabGrows, GrowSeconds)
      .SetEase(Ease::OutQuad)
      .SetId(GrowTween);
}
