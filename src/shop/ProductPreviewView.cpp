#include "shop/ProductPreviewView.h"

#include "avatar/CharacterManager.h"
#include "core/extensions/RectTransformExtensions.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/db/Brand.h"
#include "data/db/ColorTag.h"
#include "data/db/FeatureTag.h"
#include "dressup/Bookmark.h"
#include "dressup/DressupBackgroundView.h"
#include "dressup/SlidePanel.h"
#include "engine/ui/Theme.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

using Tovani::KIV::DB::Product;

static const Registered<ProductPreviewView> registered;

// On its own layer, among whose neighbours the figure is drawn.
static const Sample<ProductPreviewView> sample([](auto& view) {
  auto& screens = UIViewController::Instance();
  screens.TopOffset = Theme::Instance().Length("top bar");
  view.Owner().SetParent(&screens.GetParentLayerRoot<ProductPreviewView>(), Placing::KeepLocal);
  view.ViewModel().Init(Service<AppDataService>()->GetProdcutByCategoryId(1).front(), true, nullptr);
});

namespace {

constexpr float AmongLayers = 10;  // in front of the tabs, behind this screen

std::string TagsOf(const Product& product) {
  std::string tags;
  const auto add = [&tags](const auto& list) {
    for (const auto& tag : list) tags += (tags.empty() ? "#" : "\t#") + tag->LocaleDisplayName();
  };
  add(product.ColorTagList());
  add(product.FeatureTagList());
  return tags;
}

}  // namespace

void ProductPreviewView::FinishInit() {
  const ProductPreviewViewModel& model = ViewModel();
  RectTransformExtensions::Top(&RectTransform(), -UIViewController::Instance().TopOffset);
  ToolLayout->SetActive(model.ShowAvatar());
  ExpandBtn->Owner().SetActive(model.ShowAvatar());
  if (model.ShowAvatar()) BindFigure();
  BindButtons();
  Follow<&ProductPreviewViewModel::ProductVMList>(ProductListView);
  Follow<&ProductPreviewViewModel::SelectedProduct>([this](const auto& product) {
    SingleProductLayout->SetActive(product != nullptr);
    MultiProductLayout->SetActive(!product);
    if (product) ShowProduct(*product);
    else ProductListView->UpdateVisibleTiles();
  });
}

void ProductPreviewView::BindFigure() {
  auto& figure = *CharacterManager::Instance()->OrthographicCameraSetup;
  figure.Camera->Depth = AmongLayers;
  figure.StepAside(Positioner->Width() / RectTransform().Width() / 2);
  figure_.Hold(UIViewController::Instance().GetView<DressupBackgroundView>());
  figure_.SetZoomLevel(ViewModel().FirstZoomLevel());
  OnTap<&ProductPreviewView::ZoomBtn>([this] { figure_.Approach(); });
  OnTap<&ProductPreviewView::ExpandBtn>([this] { MovePanel(Positioner->Pivot.x > 0 ? 0 : 1); });
}

void ProductPreviewView::BindButtons() {
  ProductPreviewViewModel& model = ViewModel();
  OnTap<&ProductPreviewView::BackBtn>([&model] { model.OnBackClicked(); });
  OnTap<&ProductPreviewView::BuyBtn>([&model] { model.OnBuyBtnClicked(); });
  OnTap<&ProductPreviewView::WatcdAdBtn>([&model] { model.OnDiscountWatcdAdBtnClicked(); });
  OnTap<&ProductPreviewView::WatchRentAdBtn>([&model] { model.OnRentWatcdAdBtnClicked(); });
  OnTap<&ProductPreviewView::BookmarkBtn>([this] {
    ViewModel().OnBookmarkBtnClicked();
    ShowBookmark();
  });
}

// With her, who takes the middle when it goes.
void ProductPreviewView::MovePanel(float position) {
  sliding_.Kill();
  sliding_ = SlidePanel(Positioner, position);
  if (!ViewModel().ShowAvatar()) return;
  sliding_.OnUpdate([this, aside = Positioner->Width() / RectTransform().Width() / 2] {
    CharacterManager::Instance()->OrthographicCameraSetup->StepAside(aside * Positioner->Pivot.x);
    ExpandBtnImage->Owner().SetLocalAngles({0, 0, 180 * (1 - Positioner->Pivot.x)});
  });
}

// The product

void ProductPreviewView::ShowProduct(const Product& product) {
  CustomBinding<Image>::OnValueChanged(*ProductIcon, product.Thumbnail(), {});
  NewTag->SetActive(product.IsNew());
  ProductName->SetText(product.LocaleName());
  ProductSeason->SetText(product.LocaleSeason());
  TagText->SetText(TagsOf(product));
  const auto brand = product.Brand();
  ProductBrand->Owner().SetActive(brand != nullptr);
  if (brand) CustomBinding<Image>::OnValueChanged(*ProductBrand, brand->BrandSmallImagePath(), {});
  ShowBookmark();
  ShowOffer(product);
}

void ProductPreviewView::ShowBookmark() { ::ShowBookmark(*ProductBookmark, *ViewModel().SelectedProduct()); }

void ProductPreviewView::ShowOffer(const Product& product) {
  const ProductPreviewViewModel& model = ViewModel();
  const auto texts = GlobalNamingText();
  const bool isForSale = model.CanBuy(), isFree = product.Amount < 1;
  BuyBtn->Interactable = isForSale;
  BuyBtn->SetLabel(!isForSale ? texts->Owned() : isFree ? texts->Free() : texts->Buy());
  CurrencyDisplayView->SetProduct(product, model.HasDiscount());
  CurrencyDisplayView->Owner().SetActive(isForSale && !isFree);
  WatchAdDescription->SetText(Format(texts->WatchAdsDiscount(), product.DiscountPercent.value_or("")));
  WatcdAdBtn->Owner().SetActive(model.CanEarnDiscount());
  WatcdAdBtn->Interactable = !model.AdWatched;
  WatchRentAdBtn->Owner().SetActive(model.CanBorrow());
}
