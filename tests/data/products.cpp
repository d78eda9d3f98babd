#include <gmock/gmock.h>

#include <atomic>
#include <thread>

#include "base/Log.h"
#include "data/db/Brand.h"
#include "data/db/ColorTag.h"
#include "data/db/FeatureTag.h"
#include "data/db/Item.h"
#include "engine/loop/Engine.h"
#include "engine/loop/TaskPool.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/MainScene.h"
#include "shell/TimeManager.h"
#include "tests/data/CatalogueFixture.h"

using namespace Tovani::KIV::DB;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

struct Products : CatalogueFixture {};

TEST_F(Products, WishesBecomeOneCondition) {
  player.OwenedProducts = {7, 8};
  const std::pair<FilterElementList, const char*> cases[] = {
      {{}, ""},
      {Filters({{FilterTag::IgnoreLevel, 1}}), ""},
      {Filters({{FilterTag::SpecificItem, 5}, {FilterTag::NotOwned, 0}, {FilterTag::IgnoreLevel, 1}, {FilterTag::Unused, 0}}),
       " where product_id = 5  and product_id not in (7,8)  and product_id not in (-1) "},
      {Filters({{FilterTag::Level, 3}, {FilterTag::Level, 4}, {FilterTag::MetaCategory, 2}, {FilterTag::Deal, 9}}),
       " where meta_category_id = 2  and unlock_level in (3,4)  and unlock_level <= 12  and deal_id = 9 "},
      {Filters({{FilterTag::Feature, 2}, {FilterTag::Category, 3}, {FilterTag::Category, 5}, {FilterTag::IgnoreLevel, 0}}),
       " where  (category_id = 3 OR category_id = 5 )  and  (feature_tags LIKE '%<2>%' )  and unlock_level <= 12 "},
      {Filters({{FilterTag::Owned, 0}, {FilterTag::NotOwned, 0}, {FilterTag::Used, 0}, {FilterTag::Unused, 0}}),
       " where unlock_level <= 12 "},
      {Filters({{FilterTag::NotSpecificItem, 1}, {FilterTag::NotSpecificItem, 2}, {FilterTag::Owned, 0}}),
       " where product_id not in (1,2)  and product_id in (7,8)  and unlock_level <= 12 "},
  };
  for (const auto& [filters, condition] : cases) EXPECT_EQ(AppDataService::GetFilterQuery(filters), condition);
  userData->UserData = nullptr;
  EXPECT_EQ(AppDataService::GetFilterQuery(Filters({{FilterTag::Owned, 0}, {FilterTag::Brand, 4}})), " where  (brand_id = 4 ) ");
}

TEST_F(Products, PagesFollowOneOrderWithoutBookmarkedOnes) {
  for (int id = 1; id <= 100; ++id) AddProduct(id, id % 2 ? 3 : 5, id == 99 ? 13 : 1);
  player.BookmarkedProducts = {11, 12};
  const auto all = Ids(service->GetProducts({}));
  EXPECT_EQ(all.size(), 98u);
  auto pages = Ids(service->GetProducts(0, 49, {}));
  for (const int id : Ids(service->GetProducts(49, 49, {}))) pages.push_back(id);
  EXPECT_EQ(pages, all);

  const auto odd = Filters({{FilterTag::Category, 3}});
  EXPECT_EQ(service->GetProducts(odd).size(), 48u);  // neither 11 nor 99, which is for a higher level
  EXPECT_EQ(Ids(service->GetProducts(0, 10, odd)), Ids(service->GetProducts(0, 10, odd)));
  EXPECT_NE(service->CategoryRandomOrder(3), service->RandomOrder());
  EXPECT_EQ(service->CategoryRandomOrder(77), service->RandomOrder());
  EXPECT_THAT(Ids(service->GetBookmarkedProducts(odd)), ElementsAre(11));
}

// What a page is read by must not change what is on it: it is compared with one sort of the whole table.
TEST_F(Products, PagesAreTheSameAsInOneLargeSort) {
  for (int id = 1; id <= 400; ++id)
    Add<Product>([id](Product& row) {
      row.ProductId = id, row.CategoryId = id % 7, row.BrandId = id % 11;
      row.UnlockLevel = id % 15, row.FeatureTags = Format("<{0}>", id % 5);
    });
  player.BookmarkedProducts = {30, 31};
  const auto sorted = [&](const FilterElementList& filters, const std::vector<int>& first, const std::string& limit) {
    std::string order;
    for (const int id : first) order += Format(" when {0} then {1}", id, order.size());
    const std::string condition = AppDataService::GetFilterQuery(filters);
    return Ids(service->Connection->Query<Product>(
        Format("select * from product not indexed {0} {1} product_id not in (30,31) order by case product_id{2} else 1000000 end limit {3}",
               condition, condition.empty() ? "where" : "and", order, limit)));
  };
  const std::pair<FilterElementList, std::vector<int>> cases[] = {
      {{}, service->RandomOrder()},
      {Filters({{FilterTag::Category, 3}}), service->CategoryRandomOrder(3)},
      {Filters({{FilterTag::Brand, 4}}), service->BrandRandomOrder(4)},
      {Filters({{FilterTag::Brand, 4}, {FilterTag::Brand, 1}}), service->RandomOrder()},
      {Filters({{FilterTag::Category, 5}, {FilterTag::Category, 2}, {FilterTag::Feature, 3}}), service->RandomOrder()},
  };
  for (const auto& [filters, first] : cases) {
    EXPECT_EQ(Ids(service->GetProducts(filters)), sorted(filters, first, "-1"));
    EXPECT_EQ(Ids(service->GetProducts(0, 9, filters)), sorted(filters, first, "9"));
    EXPECT_EQ(Ids(service->GetProducts(14, 9, filters)), sorted(filters, first, "14, 9"));
  }
  for (const int id : service->BrandRandomOrder(4)) EXPECT_EQ(id % 11, 4);
  EXPECT_FALSE(service->GetProducts(cases[2].first).empty());
}

TEST_F(Products, AFailedPageLeavesTheDatabaseUsable) {
  AddProduct(1);
  service->RandomOrder();
  service->Connection->Execute("alter table product rename to lost");
  EXPECT_THROW(service->GetProducts({}), SQLite::SQLiteException);
  service->Connection->Execute("alter table lost rename to product");
  std::thread([&] { EXPECT_EQ(service->GetProducts({}).size(), 1u); }).join();
}

TEST_F(Products, ComeByIdAndInTheOrderAskedFor) {
  for (const int id : {5, 7, 9}) AddProduct(id);
  EXPECT_THAT(Ids(service->GetProductsByProductId(true, std::vector<std::string>{"9", "5", "7", "8"})), ElementsAre(9, 5, 7));
  EXPECT_THAT(Ids(service->GetProductsByProductId(std::vector<std::string>{"5", "9) or (1=1", ""})), ElementsAre(5));
  EXPECT_THAT(service->GetProductsByProductId(true, std::vector<int>()), IsEmpty());
  EXPECT_EQ(service->GetProdcutByProdcutId(7)->ProductId, 7);
  EXPECT_FALSE(service->GetProdcutByProdcutId(8));
}

TEST_F(Products, ThePoseInALookCountsEvenWhenBookmarked) {
  AddProduct(1, 19);
  AddProduct(2, 74);
  AddProduct(3, 74);
  AddProduct(4, 19, 13);
  player.BookmarkedProducts = {1};
  const auto find = [&](const std::vector<std::string>& worn) {
    std::pair<int, int> found;
    service->GetAnimations([&](auto expression, auto pose) {
      found = {expression ? expression->ProductId : 0, pose ? pose->ProductId : 0};
    }, worn);
    return found;
  };
  EXPECT_EQ(find({"1", "3"}), std::pair(3, 1));
  EXPECT_EQ(find({"4"}), std::pair(0, 0));  // for a higher level
  EXPECT_EQ(find({}), std::pair(0, 0));
}

TEST_F(Products, NewOnesAreNeverOwned) {
  for (int id = 1; id <= 6; ++id) AddProduct(id);
  player.OwenedProducts = {1, 2};
  EXPECT_THAT(Ids(service->GetNewDailyProducts(12, true, Filters({{FilterTag::NotSpecificItem, 3}}))), UnorderedElementsAre(4, 5, 6));
  EXPECT_EQ(service->GetNewDailyProducts(2, false, {}).size(), 2u);
}

TEST_F(Products, TodaysNewOnesAreReadOnce) {
  for (int id = 1; id <= 6; ++id) AddProduct(id);
  auto& preferences = Service<UserPreferenceService>();
  preferences->SetList("DailyNew", {4, 2, 99});
  EXPECT_THAT(Ids(service->GetCurrentNewDailyProducts(Filters({{FilterTag::NotSpecificItem, 4}}))), ElementsAre(2));
  preferences->SetList("DailyNew", {5});
  EXPECT_THAT(Ids(service->DailyNewProducts()), UnorderedElementsAre(2, 4));
  player.BookmarkedProducts = {3};
  EXPECT_THAT(Ids(service->GetProducts({})), UnorderedElementsAre(1, 5, 6)) << "Lists show the others before the pages.";
  EXPECT_TRUE(service->GetProdcutByProdcutId(4)->IsNew());
  EXPECT_FALSE(service->GetProdcutByProdcutId(5)->IsNew());
}

TEST_F(Products, AnswerTheMainThreadAndWorkersAtOnce) {
  for (int id = 1; id <= 60; ++id) AddProduct(id, id % 6);
  std::atomic<int> wrong = 0;
  const auto ask = [&] {
    for (int round = 0; round < 30; ++round) {
      if (service->GetProducts(0, 5, Filters({{FilterTag::Category, round % 6}})).size() != 5) ++wrong;
      if (service->GetProductsByProductId(std::vector<int>{round + 1}).size() != 1) ++wrong;
      if (service->GetProductCount() != 60 || service->DailyNewProductIds().size() != 0) ++wrong;
    }
  };
  std::vector<std::jthread> workers;
  for (int i = 0; i < 3; ++i) workers.emplace_back(ask);
  ask();
  workers.clear();
  EXPECT_EQ(wrong, 0);
}

TEST_F(Products, SayWhatTheyAre) {
  Product product;
  EXPECT_EQ(product.ProductType(), ProductType::Ozu);
  EXPECT_EQ(product.CurrencyType(), CurrencyType::CURRENCY_COIN);
  product.CurrencyTypeString = "Gem";
  product.AssetTypeString = "faceAnimationType";
  product.AnimationId = 4;
  EXPECT_EQ(product.CurrencySpriteName(), "gems");
  EXPECT_EQ(product.Thumbnail(), "Images/2x/Animation/icon/4.etc2.pvr");
  EXPECT_EQ(Product::SpliteWithComma("<3><17><2>"), "3 ,17 ,2");

  product.Beauty = 49;
  EXPECT_TRUE(product.CanRent());
  product.Beauty = 50;
  EXPECT_FALSE(product.CanRent());
  product.ProductId = 6;
  player.OwenedProducts = {6};
  EXPECT_TRUE(product.IsOwned());
  EXPECT_TRUE(product.ToggleBookmark());
  EXPECT_TRUE(product.HasBookmark());
  EXPECT_FALSE(product.ToggleBookmark());
  product.UnlockLevel = 13;
  EXPECT_TRUE(product.IsLockedByLevel());
  userData->UserData = nullptr;
  EXPECT_FALSE(product.IsOwned() || product.IsLockedByLevel());
}

TEST_F(Products, UsedOnesAreFreshAfterSomeDays) {
  Engine engine;
  BuildMainScene();
  Service<FirebaseRemoteConfigService>()->Init([](auto) {});  // three days
  TaskPool::Shared().Drain();
  engine.Step(0);
  TimeManager::Instance()->PrimaryTimeProvider = PrimaryTimeProvider::LOCAL_TIME_ONLY;
  TimeManager::Instance()->Init(nullptr);

  Product product;
  product.ProductId = 5;
  EXPECT_FALSE(product.HasUsed());
  EXPECT_EQ(product.RefreshRemainTime(), TimeSpan());
  userData->UsedProductDic[5] = DateTime::Now().AddHours(-36);
  EXPECT_TRUE(product.HasUsed());
  EXPECT_NEAR(product.RefreshRemainTime().TotalHours(), 36, 0.1);
  EXPECT_NEAR(product.RefreshRemainTimePercent(), 0.5, 0.01);
  const auto fresh = Filters({{FilterTag::Unused, 0}});
  EXPECT_EQ(AppDataService::GetFilterQuery(fresh), " where product_id not in (5)  and unlock_level <= 12 ");
  product.SetToUnused();
  EXPECT_EQ(AppDataService::GetFilterQuery(fresh), " where product_id not in (-1)  and unlock_level <= 12 ");
  EXPECT_FALSE(product.HasUsed());
  EXPECT_EQ(product.RefreshRemainTimePercent(), 0);
}

TEST_F(Products, FindWhatBelongsToThem) {
  service->Connection->CreateTable<Item>();
  service->Connection->CreateTable<FeatureTag>();
  service->Connection->CreateTable<Brand>();
  Add<Item>([](Item& item) { item.ItemId = 9, item.AssetType = "ozu", item.AppLibrary3DAssetId = 31; });
  for (const int id : {4, 17}) Add<FeatureTag>([id](FeatureTag& tag) { tag.FeatureTagId = id; });
  Add<Product>([](Product& row) {
    row.ProductId = 1, row.ItemId = 9, row.FeatureTags = "<17><4><17>", row.ReleaseDate = DateTime::Of(2026, 1, 1);
  });
  AddProduct(2);
  const auto product = service->GetProdcutByProdcutId(1);
  EXPECT_EQ(product->Thumbnail(), "Images/2x/3DPackages/Asset/31.etc2.pvr");
  EXPECT_EQ(product->Item(), product->Item());
  EXPECT_EQ(product->FeatureTagList().size(), 2u);
  EXPECT_THAT(product->ColorTagList(), IsEmpty());
  EXPECT_EQ(product->Season, "");
  EXPECT_EQ(product->ReleaseDate, DateTime::Min());
  EXPECT_FALSE(product->Brand());

  std::vector<std::string> errors;
  const LogHook hook([&](LogType type, std::string_view text) { if (type == LogType::Error) errors.emplace_back(text); });
  EXPECT_FALSE(service->GetProdcutByProdcutId(2)->Item());
  EXPECT_THAT(errors, ElementsAre("Ozu::Cannot get item from product Id: 2"));
}

TEST(Items, KnowTheirFilesLayersAndHeels) {
  Item item;
  item.AppLibrary3DTextureId = 1234;
  EXPECT_EQ(item.OzuFileName(), "3DPackages/Material/texture_c_hd_pvretc2.1234.ozu");
  item.SetOzuFileName("other.ozu");
  EXPECT_EQ(item.OzuFileName(), "other.ozu");
  item.ConflictLayerId1 = item.ConflictLayerId3 = 3, item.ConflictLayerId4 = -1;
  EXPECT_THAT(item.GetConflictLayerIds(), ElementsAre(3, 3));
  for (const auto& [shape, height] : {std::pair(185, 0.03f), {186, 0.f}, {618, 0.1f}, {0, 0.f}}) {
    item.AppLibrary3DTemplateId = shape;
    EXPECT_EQ(item.ShoeHeight(), height) << shape;
  }
  item.AssetType = "Ozu";
  EXPECT_FALSE(item.IsOzuAsset() || item.IsJsonAsset());
  EXPECT_THROW(item.SetString("Colour", "red"), std::logic_error);
}
