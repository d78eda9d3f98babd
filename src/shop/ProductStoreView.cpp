#include "shop/ProductStoreView.h"

#include "core/extensions/ImageExtensions.h"
#include "data/GlobalNamingText.h"
#include "data/db/Brand.h"
#include "data/db/DealTheme.h"
#include "data/db/Product.h"
#include "dressup/Bookmark.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "startup/Entrance.h"
#include "ui/AtlasManager.h"
#include "ui/FadeMark.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<ProductStoreElementView> registeredGoods;
static const Registered<StoreBrandElementView> registeredBrand;
static const Registered<ProductStoreProductListAdapter> registeredGoodsList;
static const Registered<CategoryElementListAdapter> registeredCategories;
static const Registered<BrandElementListAdapter> registeredBrands;
static const Registered<DealStripListAdapter> registeredDeals;
static const Registered<ProductStoreView> registered;
static const Sample<ProductStoreView> sample([](auto& view) { view.ViewModel().Init(); });
static const Entrance<MainToggleTag::ShopToggle> entrance([] {
  UIViewController::Instance().LoadView<ProductStoreView>([](auto&, auto& store) { store.Init(); });
});

void ProductStoreView::FinishInit() {
  ProductStoreViewModel& model = ViewModel();
  const auto texts = GlobalNamingText();
  const std::string by = texts->Read("ByWhat", "By {0}");
  BrandToggle->SetLabel(Format(by, texts->Brand()));
  CategoryToggle->SetLabel(Format(by, texts->Category()));
  BindTab(NewToggle, ProductStoreTab::NEW);
  BindTab(BrandToggle, ProductStoreTab::BRAND);
  BindTab(CategoryToggle, ProductStoreTab::CATEGORY);
  BindTab(DealToggle, ProductStoreTab::DEAL);
  DealToggle->SetOn(model.CurrentMainTab() == ProductStoreTab::DEAL);
  UserData& player = Player();
  Follow<&UserData::DealThemeObjectList>(player, [this] { UpdateDealBannerElementList(); });
  DealBannerElementListAdapter->InitAdapter([this] { UpdateDealBannerElementList(); });
  Follow<&ProductStoreViewModel::CategoryVMList>(CategoryElementListAdapter);
  Follow<&ProductStoreViewModel::BrandVMList>(BrandElementListAdapter);
  ProductStoreProductListAdapter->FetchMore = [&model] { return model.FetchProductList(); };
  Follow<&ProductStoreViewModel::ProductVMList>([this](const auto& goods) { ProductStoreProductListAdapter->ShowAnew(goods); });
  Follow<&ProductStoreViewModel::CurrentMainTab>([this] { ShowTab(); });
  const auto showStates = [this] {
    for (const auto& goods : ProductStoreProductListAdapter->VisibleViews()) goods->ShowState();
  };
  RegisterBind(player.Bind<&UserData::OwenedProducts>(this, [this, &model, showStates] {
    showStates();
    if (model.RemoveGone()) ProductStoreProductListAdapter->ShowItems(model.ProductVMList());
  }));
  RegisterBind(player.Bind<&UserData::RentedProducts>(this, showStates));
  RegisterBind(player.Bind<&UserData::BookmarkedProducts>(this, showStates));
  OnTap<&ProductStoreView::BrandHeaderBackBtn>([&model] { model.ResetBrand(); });
}

void ProductStoreView::BindTab(const Ref<Toggle>& toggle, ProductStoreTab tab) {
  toggle->Changed.Connect(this, [this, toggle, tab](bool isOn) {
    FadeMark(*toggle);
    if (!isOn || ViewModel().CurrentMainTab() == tab) return;
    SoundManager::Instance()->Play(SoundTag::PageButton);
    ViewModel().OnMainToggled(tab);
  });
}

void ProductStoreView::ShowTab() {
  const ProductStoreViewModel& model = ViewModel();
  const bool isChoosing = model.IsChoosingBrand();
  if (!model.Filters().empty()) BrandHeader->SetText(model.Filters().front()->DisplayName);
  BrandListContainer->SetActive(isChoosing);
  BrandHeaderContainer->SetActive(model.CurrentMainTab() == ProductStoreTab::BRAND && !isChoosing);
  CategoryListContainer->SetActive(model.CurrentMainTab() == ProductStoreTab::CATEGORY);
  DealListContainer->SetActive(model.CurrentMainTab() == ProductStoreTab::DEAL);
  ProductListContainer->SetActive(!isChoosing && model.CurrentMainTab() != ProductStoreTab::DEAL);
}

// The theme that the player comes for is brought into view once.
void ProductStoreView::UpdateDealBannerElementList() {
  const auto deals = DealBannerElementViewModel::AllOnOffer();
  DealToggle->Owner().SetActive(!deals.empty());
  if (deals.empty() && ViewModel().CurrentMainTab() == ProductStoreTab::DEAL) return NewToggle->SetOn(true);
  DealBannerElementListAdapter->ShowItems(deals);
  if (!DealBannerElementListAdapter->IsInitialized()) return;
  const auto target = std::ranges::find(deals, std::exchange(ViewModel().TargetDealThemeId, 0),
                                        [](const auto& deal) { return deal->DealTheme->DealThemeId; });
  if (target != deals.end()) DealBannerElementListAdapter->ScrollTo(int(target - deals.begin()));
}

void DealStripListAdapter::UpdateViewsHolder(ItemViewsHolder& row) {
  const float width = Scroll().Viewport->Width();
  row.Root->UiRect().SetSize({width, width / DealBannerElementView::Shape});
  ElementListAdapter::UpdateViewsHolder(row);
}

// Goods

void ProductStoreElementView::ShowItem() {
  const auto& product = *ViewModel().Product;
  const auto brand = product.Brand();
  const bool showsIds = GameManager::DebugMode && GameManager::Instance()->ShowDebugUI;
  ProductIdText->SetText(showsIds ? ToText(product.ProductId) : "");
  ProductName->SetText(product.LocaleName());
  BrandName->Owner().SetActive(brand != nullptr);
  if (brand) BrandName->SetText(brand->LocaleDisplayName());
  SeasonText->SetText(Format(brand ? "· {0}" : "{0}", product.LocaleSeason()));
  Cost->SetText(product.Amount > 0 ? ToText(product.Amount) : BaseViewModel::GlobalNamingText()->Free());
  CurrencyIcon->Owner().SetActive(product.Amount > 0);
  ImageExtensions::SetSprite(*CurrencyIcon, *AtlasManager::Instance()->MainUIAtlas, product.CurrencySpriteName());
  ShowPicture();
  ShowState();
  OnTap<&ProductStoreElementView::ProductBtn>([this] { ViewModel().OnProductBtnClickedAction(ViewModel()); });
  OnTap<&ProductStoreElementView::BookmarkBtn>([this] { ViewModel().Product->ToggleBookmark(); });
}

void ProductStoreElementView::ShowPicture() {
  LoadingIcon->SetActive(true);
  ImageBindAction::OnUnRegister(*Icon);
  ImageBindAction().OnValueChanged(*Icon, ViewModel().Product->Thumbnail(), Weakly(this, [this] { LoadingIcon->SetActive(false); }));
}

void ProductStoreElementView::ShowState() {
  const auto& product = *ViewModel().Product;
  ShowBookmark(*ProductBookmark, product);
  const bool isOwned = product.IsOwnedOrRented(), isDeal = product.IsUsageDealProduct();
  ProductNewFlag->SetActive(!isOwned && product.IsNew());
  ProductOwnedFlag->SetActive(isOwned);
  ProductDealFlag->SetActive(!isOwned && isDeal);
  PriceContainer->SetActive(!isOwned && !isDeal);
}
