#pragma once
#include <array>

#include "dressup/BasicIconElementView.h"
#include "dressup/ProductPages.h"
#include "engine/ui/Toggle.h"
#include "shop/DealBannerView.h"
#include "ui/lists/ElementGridAdapter.h"

namespace Tovani::KIV::DB { class Product; }

enum class ProductStoreTab { NEW, BRAND, CATEGORY, DEAL };

class ProductStoreElementViewModel : public UICollectionViewModel {
 public:
  using Action = std::function<void(const ProductStoreElementViewModel& goods)>;

  ProductStoreElementViewModel(std::shared_ptr<Tovani::KIV::DB::Product> product, Action onClicked)
      : Product(std::move(product)), OnProductBtnClickedAction(std::move(onClicked)) {}

  const std::shared_ptr<Tovani::KIV::DB::Product> Product;
  const Action OnProductBtnClickedAction;
};

// All that the game has to wear: by what is new, by brand and by category, and the deals. Each tab remembers what the player chose there.
class ProductStoreViewModel : public BaseViewModel {
 public:
  using Goods = std::vector<std::shared_ptr<ProductStoreElementViewModel>>;
  using Icons = std::vector<std::shared_ptr<BasicIconElementViewModel>>;

  int TargetDealThemeId = 0;  // to be brought into view

  void Init();  // with the deals, if there are any
  void OnMainToggled(ProductStoreTab tab);
  void ResetBrand();         // back to all brands
  Goods FetchProductList();  // the next page; nothing at the end
  bool RemoveGone();         // what left with a bought deal: the rest of its theme. True if there was any

  ProductStoreTab CurrentMainTab() const { return tab_; }
  const FilterElementList& Filters() const { return filters_[std::size_t(tab_)]; }  // the brand or the category, if one is chosen
  bool IsChoosingBrand() const { return tab_ == ProductStoreTab::BRAND && Filters().empty(); }
  const Icons& BrandVMList() const { return brands_; }
  const Icons& CategoryVMList() const { return categories_; }
  const Goods& ProductVMList() const { return products_; }

 private:
  void Choose(const BasicIconElementViewModel& icon);
  void OnCategorySelected(BasicIconElementViewModel& icon);
  void InitProductVMList();
  bool Add(const std::shared_ptr<Tovani::KIV::DB::Product>& product);
  void OnProductBtnClicked(const ProductStoreElementViewModel& goods);

  ProductStoreTab tab_ = ProductStoreTab::NEW;
  std::array<FilterElementList, 4> filters_;  // of each tab
  Icons brands_, categories_;
  Goods products_;
  ProductPages pages_{48, [this](const auto& product) { return Add(product); }};
};

class ProductStoreElementView : public UICollectionView<ProductStoreElementViewModel> {
 public:
  Ref<Button> ProductBtn, BookmarkBtn;
  Ref<Image> Icon, CurrencyIcon, ProductBookmark;
  Ref<Object> LoadingIcon, PriceContainer, ProductNewFlag, ProductOwnedFlag, ProductDealFlag;
  Ref<::Text> ProductName, BrandName, SeasonText, Cost, ProductIdText;
  struct Fields : ViewFields<
      &ProductStoreElementView::ProductBtn, &ProductStoreElementView::BookmarkBtn, &ProductStoreElementView::Icon,
      &ProductStoreElementView::CurrencyIcon, &ProductStoreElementView::ProductBookmark, &ProductStoreElementView::LoadingIcon,
      &ProductStoreElementView::PriceContainer, &ProductStoreElementView::ProductNewFlag, &ProductStoreElementView::ProductOwnedFlag,
      &ProductStoreElementView::ProductDealFlag, &ProductStoreElementView::ProductName, &ProductStoreElementView::BrandName,
      &ProductStoreElementView::SeasonText, &ProductStoreElementView::Cost, &ProductStoreElementView::ProductIdText> {};

  void ShowItem() override;
  void ShowState();  // what changes when it is bought, borrowed or bookmarked

 private:
  void ShowPicture();
};

// A brand by its name.
class StoreBrandElementView : public BasicIconElementView {};

class ProductStoreProductListAdapter : public ElementGridAdapter<ProductStoreElementView> {};
class CategoryElementListAdapter : public ElementGridAdapter<BasicIconElementView> {};
class BrandElementListAdapter : public ElementGridAdapter<StoreBrandElementView> {};

// One below the other, each as wide as the list.
class DealStripListAdapter : public ElementListAdapter<DealBannerElementView> {
 protected:
  void UpdateViewsHolder(ItemViewsHolder& row) override;
};

class ProductStoreView : public UIView<ProductStoreViewModel>, public ISingletonView {
 public:
  Ref<Toggle> NewToggle, BrandToggle, CategoryToggle, DealToggle;
  Ref<Object> ProductListContainer, CategoryListContainer, BrandListContainer, BrandHeaderContainer, DealListContainer;
  Ref<Button> BrandHeaderBackBtn;
  Ref<::Text> BrandHeader;
  Ref<::ProductStoreProductListAdapter> ProductStoreProductListAdapter;
  Ref<::CategoryElementListAdapter> CategoryElementListAdapter;
  Ref<::BrandElementListAdapter> BrandElementListAdapter;
  Ref<DealStripListAdapter> DealBannerElementListAdapter;
  struct Fields : ViewFields<&ProductStoreView::NewToggle, &ProductStoreView::BrandToggle, &ProductStoreView::CategoryToggle,
                             &ProductStoreView::DealToggle,
                             &ProductStoreView::ProductListContainer, &ProductStoreView::CategoryListContainer,
                             &ProductStoreView::BrandListContainer, &ProductStoreView::BrandHeaderContainer,
                             &ProductStoreView::BrandHeaderBackBtn, &ProductStoreView::BrandHeader,
                             &ProductStoreView::ProductStoreProductListAdapter, &ProductStoreView::CategoryElementListAdapter,
                             &ProductStoreView::BrandElementListAdapter, &ProductStoreView::DealListContainer,
                             &ProductStoreView::DealBannerElementListAdapter> {};

  void FinishInit() override;

 private:
  void BindTab(const Ref<Toggle>& toggle, ProductStoreTab tab);
  void ShowTab();
  void UpdateDealBannerElementList();
};
