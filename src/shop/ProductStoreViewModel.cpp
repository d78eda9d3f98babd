#include <algorithm>

#include "data/AppDataService.h"
#include "data/db/Brand.h"
#include "data/db/Category.h"
#include "data/db/Deal.h"
#include "data/db/DealTheme.h"
#include "dressup/ProductScreens.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/ServiceManager.h"
#include "shop/ProductPreviewView.h"
#include "shop/ProductStoreView.h"
#include "ui/UIViewController.h"

namespace {

constexpr int NumbersPerFetch = 48;

auto& Catalogue() { return Service<AppDataService>(); }

bool ShowDealItems() {
  return ProductScreens::Deals &&
         Service<FirebaseRemoteConfigService>()->GetConfigValueByTag(FirebaseRemoteConfigService::Tag::SHOW_DEAL_ITEMS).BooleanValue();
}

}  // namespace

void ProductStoreViewModel::Init() {
  for (const auto& brand : Catalogue()->GetBrandList())
    brands_.push_back(std::make_shared<BasicIconElementViewModel>(FilterTag::Brand, brand->BrandId, brand->BrandImagePath(), brand->LocaleDisplayName(),
                                                                  [this](auto& icon) { Choose(icon); }));
  for (const auto& category : Catalogue()->GetCategory(0))
    categories_.push_back(std::make_shared<BasicIconElementViewModel>(FilterTag::Category, category->CategoryId, category->CategoryImagePath(),
                                                                      category->LocaleDisplayName(), [this](auto& icon) { OnCategorySelected(icon); }));
  OnMainToggled(ProductStoreTab::NEW);
}

void ProductStoreViewModel::OnMainToggled(ProductStoreTab tab) {
  tab_ = tab;
  InitProductVMList();
  OnPropertyChanged<&ProductStoreViewModel::CurrentMainTab>();
}

void ProductStoreViewModel::Choose(const BasicIconElementViewModel& icon) {
  filters_[std::size_t(tab_)] = {std::make_shared<FilterElementViewModel>(icon.Tag, icon.Id, icon.ItemName)};
  OnMainToggled(tab_);
}

void ProductStoreViewModel::OnCategorySelected(BasicIconElementViewModel& icon) {
  for (const auto& one : categories_) one->SetSelected(one.get() == &icon);
  Choose(icon);
}

void ProductStoreViewModel::ResetBrand() {
  filters_[std::size_t(ProductStoreTab::BRAND)].clear();
  OnMainToggled(ProductStoreTab::BRAND);
}

// The bookmarked and the new ones first.
void ProductStoreViewModel::InitProductVMList() {
  nextProduct_ = 0;
  products_.clear();
  if (!IsChoosingBrand()) {
    Add(Catalogue()->GetBookmarkedProducts(Filters()), products_);
    Add(Catalogue()->GetCurrentNewDailyProducts(Filters()), products_);
    FetchProductList();
  }
  OnPropertyChanged<&ProductStoreViewModel::ProductVMList>();
}

// Pages of which nothing can be shown are passed over.
ProductStoreViewModel::Goods ProductStoreViewModel::FetchProductList() try {
  Goods more;
  for (bool isLast = IsChoosingBrand(); more.empty() && !isLast; nextProduct_ += NumbersPerFetch) {
    const auto page = Catalogue()->GetProducts(nextProduct_, NumbersPerFetch, Filters());
    Add(page, more);
    isLast = page.empty();
  }
  products_.insert(products_.end(), more.begin(), more.end());
  return more;
} catch (const std::exception& error) {
  LogException("looking for products", error);
  return {};
}

// What is hidden or sold in deals only shows when the player has it, or when deals are on offer.
void ProductStoreViewModel::Add(const std::vector<std::shared_ptr<Tovani::KIV::DB::Product>>& products, Goods& goods) {
  const bool showsDeals = ShowDealItems();
  for (const auto& product : products)
    if (product->IsOwnedOrRented() || (product->IsUsageDealProduct() ? showsDeals : !product->IsHidden))
      goods.push_back(std::make_shared<ProductStoreElementViewModel>(product, [this](const auto& one) { OnProductBtnClicked(one); }));
}

void ProductStoreViewModel::OnProductBtnClicked(const ProductStoreElementViewModel& goods) {
  const auto deal = goods.Product->IsOwnedOrRented() ? nullptr : goods.Product->Deal();
  if (const auto theme = deal ? deal->DealTheme() : nullptr; theme && ProductScreens::Deals) return ProductScreens::Deals(theme, nullptr);
  const auto onBought = Weakly(this, [this] { OnPropertyChanged<&ProductStoreViewModel::RefreshProductList>(); });
  UIViewController::Instance().LoadView<ProductPreviewView>([&](auto&, auto& preview) { preview.Init(goods.Product, true, onBought); });
}
