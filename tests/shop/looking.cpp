#include <gmock/gmock.h>

#include "data/db/Brand.h"
#include "data/db/Category.h"
#include "data/db/ColorTag.h"
#include "data/db/DealTheme.h"
#include "data/db/FeatureTag.h"
#include "engine/loop/Engine.h"
#include "player/UserPreferenceService.h"
#include "shell/MainScene.h"
#include "shop/FilterView.h"
#include "shop/ProductStoreView.h"
#include "startup/NewProducts.h"
#include "tests/data/CatalogueFixture.h"
#include "ui/UIViewController.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A brand and a colour of the same name.
struct Looking : CatalogueFixture {
  Engine engine;

  Looking() {
    using namespace Tovani::KIV::DB;
    UIViewController::Clear();
    BuildMainScene();
    service->Connection->CreateTable<DealTheme>();
    service->Connection->CreateTable<Category>();
    service->Connection->CreateTable<Brand>();
    service->Connection->CreateTable<ColorTag>();
    service->Connection->CreateTable<FeatureTag>();
    Add<Category>([](Category& row) { row.CategoryId = 3, row.UITabGroup = 1; });
    Add<Brand>([](Brand& row) { row.BrandId = 8, row.DisplayName = "Pink"; });
    Add<ColorTag>([](ColorTag& row) { row.ColorTagId = 8, row.DisplayName = "Pink"; });
  }
  ~Looking() override { UIViewController::Clear(); }

  using Wishes = std::vector<std::pair<FilterTag, int>>;
  static Wishes Listed(const FilterElementList& filters) {
    Wishes wishes;
    for (const auto& filter : filters) wishes.emplace_back(filter->Tag, filter->Id);
    return wishes;
  }
  static Wishes Chips(const FilterViewModel& screen) {
    FilterElementList filters;
    for (const auto& chip : screen.SelectedElementList()) filters.push_back(chip->Wish);
    return Listed(filters);
  }
  static void Tick(const FilterViewModel& screen, int group, int row) {
    dynamic_cast<FilterRowViewModel&>(*screen.FilterTreeListDataHandler()->GetItemDataByIndex(group)->GetChild(row)).OnSelectBtnClicked();
  }
};

enum Group { Ownership, Wear, Categories, Brands, Colors };

}  // namespace

TEST_F(Looking, WishesOfTheSameNameDontPushEachOtherOut) {
  FilterViewModel screen;
  Wishes applied;
  FilterInfo info;
  *info.SelectedFilterList = Filters({{FilterTag::MetaCategory, 1}, {FilterTag::Category, 3}});
  info.OnApply = [&](const SharedFilters& filters, DressupMainTab) { applied = Listed(*filters); };
  screen.Init(info);
  Tick(screen, Brands, 0);
  Tick(screen, Colors, 0);
  EXPECT_THAT(Chips(screen), ElementsAre(std::pair(FilterTag::MetaCategory, 1), std::pair(FilterTag::Category, 3),
                                         std::pair(FilterTag::Brand, 8), std::pair(FilterTag::Color, 8)));
  screen.SelectedElementList()[1]->OnClicked(*screen.SelectedElementList()[1]->Wish);
  screen.SelectedElementList()[0]->OnClicked(*screen.SelectedElementList()[0]->Wish);  // has no row
  screen.Apply();
  EXPECT_THAT(applied, ElementsAre(std::pair(FilterTag::Brand, 8), std::pair(FilterTag::Color, 8)));
  screen.Reset();
  EXPECT_THAT(Chips(screen), ElementsAre(std::pair(FilterTag::MetaCategory, 1)));
  screen.Apply();
  EXPECT_THAT(applied, IsEmpty());
}

TEST_F(Looking, ListsBeginWithBookmarksAndShowNothingTwice) {
  for (int id = 1; id <= 9; ++id) AddProduct(id);
  player.BookmarkedProducts = {7, 2};
  Service<UserPreferenceService>()->SetList("DailyNew", {2, 5});
  std::vector<int> shown;
  ProductPages pages(3, [&](const auto& product) { return shown.push_back(product->ProductId), true; });
  pages.Start(Filters({{FilterTag::NotOwned, 0}}));
  EXPECT_THAT(std::vector(shown.begin(), shown.begin() + 3), ElementsAre(2, 7, 5));
  player.BookmarkedProducts = {shown.back()}, player.OwenedProducts = {shown[3]};  // while the player scrolls
  for (std::size_t before = 0; before != shown.size(); pages.Next()) before = shown.size();
  EXPECT_THAT(shown, testing::UnorderedElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9));
}

TEST_F(Looking, WhatIsNewTodayCanBeFoundInTheLists) {
  AddProduct(1);
  AddProduct(2, 3, 13);  // for a higher level
  Add<Product>([](Product& row) { row.ProductId = 3, row.IsHidden = true; });
  UpdateNewTagsProducts(0);
  EXPECT_THAT(Service<UserPreferenceService>()->GetList(UserPreferenceTag::NewProducts), ElementsAre(1));
}

// However the player came by it: from a deal, say.
TEST_F(Looking, TheStoreShowsAtOnceWhatIsThePlayers) {
  AddProduct(1);
  UIViewController::Instance().LoadView<ProductStoreView>([](auto&, auto& store) { store.Init(); });
  for (int frame = 0; frame < 3; ++frame) engine.Step(0.05f);
  const auto goods = UIViewController::Instance().GetView<ProductStoreView>()->ProductStoreProductListAdapter->VisibleViews().at(0);
  EXPECT_FALSE(goods->ProductOwnedFlag->ActiveSelf());
  userData->AddToOwnedItem({1});
  EXPECT_TRUE(goods->ProductOwnedFlag->ActiveSelf());
  const auto heart = goods->ProductBookmark->Sprite;
  userData->ToggleBookmark(1);
  EXPECT_NE(goods->ProductBookmark->Sprite, heart);
}

// With a deal that is bought, the other deals of its theme are over.
TEST_F(Looking, TheStoreLosesAtOnceWhatNobodyCanHaveAnyMore) {
  for (const int id : {1, 2, 3}) AddProduct(id);
  UIViewController::Instance().LoadView<ProductStoreView>([](auto&, auto& store) { store.Init(); });
  for (int frame = 0; frame < 3; ++frame) engine.Step(0.05f);
  const auto store = UIViewController::Instance().GetView<ProductStoreView>();
  const auto goods = store->ViewModel().ProductVMList();
  ASSERT_EQ(goods.size(), 3u);
  for (const int place : {0, 1}) goods[std::size_t(place)]->Product->IsHidden = true;
  userData->AddToOwnedItem({goods[0]->Product->ProductId});
  EXPECT_THAT(store->ViewModel().ProductVMList(), ElementsAre(goods[0], goods[2]));
}

TEST_F(Looking, OtherGoodsBeginAtTheTop) {
  for (int id = 1; id <= 60; ++id) AddProduct(id);
  UIViewController::Instance().LoadView<ProductStoreView>([](auto&, auto& store) { store.Init(); });
  for (int frame = 0; frame < 3; ++frame) engine.Step(0.05f);
  const auto store = UIViewController::Instance().GetView<ProductStoreView>();
  const auto firstInView = [&] { return store->ProductStoreProductListAdapter->VisibleViews().at(0)->VMIndex; };
  store->ProductStoreProductListAdapter->ScrollTo(30);
  ASSERT_GT(firstInView(), 0);
  store->ViewModel().OnMainToggled(ProductStoreTab::CATEGORY);
  EXPECT_EQ(firstInView(), 0);
}

TEST_F(Looking, TheStoreRemembersWhatWasChosenOnEachTab) {
  for (const int id : {1, 2, 3}) AddProduct(id, id);
  Add<Product>([](Product& row) { row.ProductId = 4, row.BrandId = 8, row.CategoryId = 3, row.UnlockLevel = 1; });
  Add<Product>([](Product& row) { row.ProductId = 5, row.IsHidden = true; });
  player.BookmarkedProducts = {3};
  const auto shown = [](const ProductStoreViewModel& store) {
    std::vector<int> ids;
    for (const auto& goods : store.ProductVMList()) ids.push_back(goods->Product->ProductId);
    return ids;
  };
  ProductStoreViewModel store;
  store.Init();
  EXPECT_THAT(shown(store), testing::UnorderedElementsAre(3, 1, 2, 4));
  EXPECT_EQ(shown(store).front(), 3);
  EXPECT_THAT(store.FetchProductList(), IsEmpty());

  store.OnMainToggled(ProductStoreTab::BRAND);
  EXPECT_TRUE(store.IsChoosingBrand());
  store.BrandVMList()[0]->OnBtnClicked(*store.BrandVMList()[0]);
  EXPECT_THAT(shown(store), ElementsAre(4));
  store.OnMainToggled(ProductStoreTab::CATEGORY);
  store.CategoryVMList()[0]->OnBtnClicked(*store.CategoryVMList()[0]);
  EXPECT_THAT(shown(store), ElementsAre(3, 4));
  store.OnMainToggled(ProductStoreTab::BRAND);
  EXPECT_THAT(shown(store), ElementsAre(4));
  store.ResetBrand();
  EXPECT_TRUE(store.IsChoosingBrand());
}
