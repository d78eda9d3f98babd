#include "data/AppDataService.h"
#include "data/db/Brand.h"
#include "data/db/Category.h"
#include "shell/ServiceManager.h"
#include "shop/DealService.h"
#include "shop/ProductPreviewView.h"
#include "shop/ProductStoreView.h"
#include "ui/UIViewController.h"

namespace {

auto& Catalogue() { return Service<AppDataService>(); }

bool IsThere(const Tovani::KIV::DB::Product& product) { return ProductPages::IsForAll(product) || product.IsOwnedOrRented(); }

}  // namespace

void ProductStoreViewModel::Init() {
  for (const auto& brand : Catalogue()->GetBrandList())
    brands_.push_back(std::make_shared<BasicIconElementViewModel>(*brand, [this](auto& icon) { Choose(icon); }));
  for (const auto& category : Catalogue()->GetCategory(0))
    categories_.push_back(std::make_shared<BasicIconElementViewModel>(*category, [this](auto& icon) { OnCategorySelected(icon); }));
  OnMainToggled(DealService::ActiveDealThemeObjectList().empty() ? ProductStoreTab::NEW : ProductStoreTab::DEAL);
}

void ProductStoreViewModel::OnMainToggled(ProductStoreTab tab) {
  tab_ = tab;
  if (tab != ProductStoreTab::DEAL) InitProductVMList();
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

void ProductStoreViewModel::InitProductVMList() {
  products_.clear();
  if (!IsChoosingBrand()) pages_.Start(Filters());
  OnPropertyChanged<&ProductStoreViewModel::ProductVMList>();
}

ProductStoreViewModel::Goods ProductStoreViewModel::FetchProductList() {
  const auto known = products_.size();
  if (!IsChoosingBrand()) pages_.Next();
  return {products_.begin() + std::ptrdiff_t(known), products_.end()};
}

bool ProductStoreViewModel::RemoveGone() {
  return std::erase_if(products_, [](const auto& goods) { return !IsThere(*goods->Product); }) > 0;
}

bool ProductStoreViewModel::Add(const std::shared_ptr<Tovani::KIV::DB::Product>& product) {
  if (!IsThere(*product)) return false;
  products_.push_back(std::make_shared<ProductStoreElementViewModel>(product, [this](const auto& one) { OnProductBtnClicked(one); }));
  return true;
}

void ProductStoreViewModel::OnProductBtnClicked(const ProductStoreElementViewModel& goods) {
  if (goods.Product->IsUsageDealProduct() && !goods.Product->IsOwnedOrRented()) return DealService::Show(*goods.Product);
  UIViewController::Instance().LoadView<ProductPreviewView>([&](auto&, auto& preview) { preview.Init(goods.Product, true, nullptr); });
}
