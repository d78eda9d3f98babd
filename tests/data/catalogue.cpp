#include <gmock/gmock.h>

#include "base/Format.h"
#include "data/db/AppLibrary3dLayerConflicts.h"
#include "data/db/Brand.h"
#include "data/db/Category.h"
#include "data/db/ContestGoal.h"
#include "data/db/Deal.h"
#include "data/db/DealContent.h"
#include "data/db/FeatureTag.h"
#include "data/db/GeneralConfig.h"
#include "data/db/InboxMsg.h"
#include "data/db/Item.h"
#include "data/db/Popup.h"
#include "tests/data/CatalogueFixture.h"

using namespace Tovani::KIV::DB;
using testing::IsEmpty;

struct Catalogue : CatalogueFixture {
  template <class... Rows> void CreateTables() { (service->Connection->CreateTable<Rows>(), ...); }
};

TEST_F(Catalogue, TextsAreValuesNeverSql) {
  CreateTables<GeneralConfig, FeatureTag, Category>();
  Add<GeneralConfig>([](GeneralConfig& row) { row.GeneralConfigId = 1, row.Key = "it's", row.Value = "5"; });
  for (int id = 1; id <= 3; ++id) Add<FeatureTag>([id](FeatureTag& row) { row.FeatureTagId = id; });
  for (int id = 1; id <= 3; ++id) Add<Category>([id](Category& row) { row.CategoryId = id, row.UITabGroup = id; });
  EXPECT_EQ(service->GetGeneralConfig("it's")->Value, "5");
  EXPECT_FALSE(service->GetGeneralConfig("' or 1=1 --"));
  EXPECT_EQ(service->GetFeatureTagById("1 ,3").size(), 2u);
  EXPECT_EQ(service->GetFeatureTagById("1) or (1=1").size(), 0u);
  EXPECT_EQ(service->GetCategoryById(std::vector<std::string>{"2", "x"}).size(), 1u);
  EXPECT_EQ(service->GetCategory(-1).size(), 3u);
  EXPECT_EQ(service->GetCategory(2).size(), 1u);
}

TEST_F(Catalogue, MessagesAreFoundByTheirTagsAndBrandsByWhatTheyMake) {
  CreateTables<Popup, InboxMsg, Brand>();
  for (int id = 1; id <= 3; ++id) {
    Add<Popup>([id](Popup& row) { row.PopupId = id, row.Tag = Format("Popup_{0}", id); });
    Add<InboxMsg>([id](InboxMsg& row) { row.InboxMsgId = id, row.Tag = Format("InboxMsg_{0}", id); });
    Add<Brand>([id](Brand& row) { row.BrandId = id, row.ItemContentType = id % 2; });
  }
  EXPECT_EQ(service->GetPopup("Popup_2")->PopupId, 2);
  EXPECT_FALSE(service->GetPopup("InboxMsg_2"));
  EXPECT_EQ(service->GetInboxMsg("InboxMsg_3")->InboxMsgId, 3);
  EXPECT_FALSE(service->GetInboxMsg("Popup_3"));
  const auto brands = service->GetBrandListByItemContentType(1);
  ASSERT_EQ(brands.size(), 2u);
  EXPECT_EQ(brands[0]->BrandId + brands[1]->BrandId, 1 + 3);
}

TEST_F(Catalogue, MissingRowsAreNoneButAnItemMustBeThere) {
  CreateTables<Item, AppLibrary3dLayerConflicts>();
  EXPECT_THROW(service->GetItemByItemId(5), std::out_of_range);
  EXPECT_THAT(service->GetItemByItemId(std::vector<int>{5}), IsEmpty());
  EXPECT_THAT(service->GetAppLibrary3DLayerConflict({}), IsEmpty());
}

TEST_F(Catalogue, DealsComeInTheOrderOfTheirThemeAndByProduct) {
  CreateTables<Deal, DealContent>();
  for (int id = 1; id <= 3; ++id) Add<Deal>([id](Deal& row) { row.DealId = id, row.DealThemeId = 4, row.Order = 10 - id; });
  Add<DealContent>([](DealContent& row) { row.DealContentId = 1, row.DealId = 2, row.ProductId = 50; });
  EXPECT_EQ(service->GetDealListByTheme(4).front()->DealId, 3);
  EXPECT_EQ(service->GetDealByProductId(50)->DealId, 2);
  EXPECT_FALSE(service->GetDealByProductId(51));
}

TEST_F(Catalogue, ContestGoalsAreReadOnce) {
  CreateTables<ContestGoal>();
  Add<ContestGoal>([](ContestGoal& row) { row.ContestGoalId = 1; });
  const auto& goals = service->GetContestGoal();
  service->Connection->Execute("delete from contest_goal");
  EXPECT_EQ(&service->GetContestGoal(), &goals);
  EXPECT_EQ(goals.size(), 1u);
}
