#include <gmock/gmock.h>

#include "base/Log.h"
#include "challenges/BattleService.h"
#include "challenges/CareerService.h"
#include "challenges/RequestService.h"
#include "data/LocalizationService.h"
#include "data/db/AllRows.h"
#include "data/localization/Battle.h"
#include "data/localization/GlobalNaming.h"
#include "data/localization/Popup.h"
#include "data/sqlite/SQLiteConnection.h"
#include "engine/loop/Engine.h"
#include "shell/MainScene.h"
#include "shell/TimeManager.h"
#include "tests/TemporaryFolder.h"
#include "tests/data/CatalogueFixture.h"

using namespace Tovani::KIV::DB;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Challenges : CatalogueFixture {
  std::shared_ptr<BattleService> battles = std::make_shared<BattleService>();
  std::shared_ptr<RequestService> requests = std::make_shared<RequestService>();

  Challenges() {
    Service<BattleService>() = battles;
    Service<RequestService>() = requests;
    Service<CareerService>() = std::make_shared<CareerService>();
  }
  template <class... Rows> void CreateTables() { (service->Connection->CreateTable<Rows>(), ...); }
};

}  // namespace

TEST_F(Challenges, ARecordIsMadeAtTheFirstQuestionEvenWhenListenersAskToo) {
  Battle battle;
  battle.BattleId = 12;
  int changes = 0;
  battles->RegisterBind(battles->Bind<&BattleService::BattleListChanged>(battles.get(), [&] {
    ++changes;
    EXPECT_EQ(battle.BattleInfo()->BattleId, 12);
  }));
  const auto info = battle.BattleInfo();
  EXPECT_EQ(info->Status, BattleStatus::LOCK);
  EXPECT_EQ(battle.BattleInfo(), info);
  EXPECT_EQ(userData->BattleInfoDic[12], info);
  EXPECT_EQ(changes, 1);

  Request request;
  request.RequestId = 3;
  requests->RegisterBind(requests->Bind<&RequestService::RequestListChanged>(requests.get(), [&] { request.RequestInfo(); }));
  EXPECT_EQ(request.RequestInfo(), userData->RequestInfoDic[3]);
  Career career;
  career.CareerId = 4;
  EXPECT_EQ(career.CareerInfo(), userData->CareerInfoDic[4]);
}

TEST_F(Challenges, RequirementsBonusesAndRestrictionsAreReadOnceForEachRow) {
  CreateTables<BattleRequirement, RequestRequirement>();
  for (int type = 1; type <= 3; ++type) {
    Add<BattleRequirement>([&](auto& row) { row.BattleRequirementId = type, row.BattleId = 5, row.RequirementType = type; });
    Add<RequestRequirement>([&](auto& row) { row.RequestRequirementId = type, row.RequestId = 6, row.RequirementType = type; });
  }
  Battle battle;
  battle.BattleId = 5;
  EXPECT_EQ(battle.BattleRequirementList().at(0)->BattleRequirementId, 1);
  EXPECT_EQ(battle.BattleBonusList().at(0)->BattleRequirementId, 2);
  EXPECT_EQ(battle.BattleRestrictionList().at(0)->BattleRequirementId, 3);
  Request request;
  request.RequestId = 6;
  EXPECT_EQ(request.RequestBonusList().at(0)->RequestRequirementId, 2);
  service->Connection->Execute("delete from request_requirement");
  EXPECT_EQ(request.RequestBonusList().size(), 1u);
  EXPECT_THAT(request.RequestRestrictionList(), IsEmpty());
}

TEST_F(Challenges, ALookBeginsWithThePresetsThatExist) {
  CreateTables<AvatarCustomer, Category>();
  Add<Product>([](Product& row) { row.ProductId = 5, row.Amount = 200; });
  AddProduct(3);
  Add<Category>([](Category& row) { row.CategoryId = 17; });
  Add<AvatarCustomer>([](AvatarCustomer& row) { row.CustomerId = 2, row.PresetProduct = R"(["5", "3", "99"])"; });

  const auto customer = service->GetAvatarCustomerByCustomerId(2);
  EXPECT_THAT(Ids(customer->PresetProductList()), testing::UnorderedElementsAre(3, 5));
  EXPECT_THAT(customer->PresetProductIdListWithZeroCost(), ElementsAre(3));

  for (const auto& [id, count] : {std::pair{2, 2u}, {0, 0u}, {7, 0u}}) {
    Request request;
    request.CustomerId = id;
    EXPECT_EQ(request.PresetProduct().size(), count) << id;
  }

  Career career;
  career.PresetCategoryString = R"(["17"])";
  career.PresetProductString = "5, 3";
  EXPECT_EQ(career.PresetCategory().at(0)->CategoryId, 17);
  EXPECT_THROW(career.PresetProduct(), std::invalid_argument);
  career.PresetProductString = "";
  EXPECT_THAT(career.PresetProduct(), IsEmpty());
}

TEST_F(Challenges, ACareerResultTakesItsTime) {
  Engine engine;
  BuildMainScene();
  Career career;
  const auto info = career.CareerInfo();
  info->ResultDate = TimeManager::Instance()->CurrentTime().AddHours(1);
  EXPECT_FALSE(career.IsWaitingForResult());
  info->Status = CareerStatus::SUBMITED;
  EXPECT_TRUE(career.IsWaitingForResult());
  TimeManager::Instance()->AddCurrentTimeTemp(1);
  EXPECT_FALSE(career.IsWaitingForResult());
}

TEST_F(Challenges, AHintIsBoughtForOneStage) {
  CareerHint hint;
  hint.CareerId = 12;
  hint.CareerHintId = 3;
  EXPECT_FALSE(hint.IsUnlocked());
  player.UnlockedHintIdDic["Career12"] = {1, 3};
  EXPECT_TRUE(hint.IsUnlocked());
  hint.CareerId = 1;
  EXPECT_FALSE(hint.IsUnlocked());

  const std::pair<std::optional<std::string>, const char*> icons[] = {
      {"Gems", "gems"}, {"TICKETS", "tickets"}, {"Cash", "coins"}, {"key", "btn_cross"}, {"", ""}, {std::nullopt, ""}};
  for (const auto& [currency, icon] : icons) {
    hint.CurrencyType = currency;
    EXPECT_EQ(hint.CurrencyIcon(), icon);
  }
}

TEST_F(Challenges, TextsAreEmptyUntilALanguageIsOpenAndWhereItHasNone) {
  Popup popup;
  popup.PopupId = 1;
  EXPECT_EQ(popup.Title() + popup.Text() + popup.ButtonText(), "");
  EXPECT_EQ(Brand().LocaleDisplayName(), "");

  TemporaryFolder folder;
  const std::string path = (folder / "language.db").string();
  SQLite::SQLiteConnection texts(path);
  texts.CreateTable<Tovani::KIV::Localization::Popup>();
  texts.CreateTable<Tovani::KIV::Localization::GlobalNaming>();
  texts.Execute("insert into popup(popup_id, title) values (1, 'Sorry')");
  Service<LocalizationService>() = std::make_shared<LocalizationService>(path);
  EXPECT_EQ(popup.Title() + popup.Text(), "Sorry");
  texts.Execute("delete from popup");
  EXPECT_EQ(popup.Title(), "Sorry");
  EXPECT_EQ(Popup().Title(), "");
}

TEST_F(Challenges, SlashesMakeADescriptionBold) {
  std::string errors;
  const LogHook hook([&](LogType type, std::string_view text) { if (type == LogType::Error) errors += text; });
  EXPECT_EQ(Battle().ConvertToRichText(R"(a/b\c)"), "a<b>b</b>c");
  EXPECT_EQ(Contest().ConvertToRichText(R"(a/b\\c\)"), R"(a<b>b</b>c\)");
  EXPECT_EQ(errors, "");
  EXPECT_EQ(Battle().ConvertToRichText(std::nullopt), "");
  EXPECT_NE(errors, "");
}
