#include "data/AppDataService.h"
#include "data/db/Product.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "events/films/EndlessVideoService.h"
#include "events/films/EndlessVideoTables.h"
#include "events/films/EndlessVideoView.h"
#include "events/ladder/LadderMessages.h"
#include "events/treasure/EndlessTreasureService.h"
#include "events/treasure/EndlessTreasureTables.h"
#include "events/treasure/EndlessTreasureView.h"
#include "shell/GameManager.h"
#include "shell/TimeManager.h"
#include "shop/IAPService.h"
#include "tests/NewRegistry.h"
#include "tests/shop/HouseStoreFixture.h"
#include "tests/ui/RunningGame.h"

using namespace Pellida::EndlessTreasureEvent;
using namespace Pellida::EndlessVideoEvent;

namespace {

constexpr int Coins = int(RewardType::Coin);

class Ladders : public RunningGame {
 protected:
  Ladders() {
    Service<UserDataService>() = std::make_shared<UserDataService>();
    Service<EndlessTreasureService>() = std::make_shared<EndlessTreasureService>();
    Service<EndlessVideoService>() = std::make_shared<EndlessVideoService>();
    player().SetUserLevel(2);
    TimeManager::Instance()->AddCurrentTimeTemp(24 * 365);
    GameManager::DebugMode = GameManager::CheatMode = true;  // no store, no films
  }
  ~Ladders() override { GameManager::DebugMode = GameManager::CheatMode = false; }

  // Cabinet 1 is over, 2 and 3 stand open. Each has three drawers with 10, 20 and 30 coins, and the second one is sold.
  static EndlessTreasureTables Cabinets() {
    const DateTime now = TimeManager::Instance()->CurrentTime();
    EndlessTreasureTables tables;
    tables.EndlessTreasureConfig = {{1, "UnlockLevel", "2"}};
    for (int id = 1; id <= 3; ++id) {
      tables.EndlessTreasure.push_back({id, "", now.AddDays(-9), now.AddDays(id == 1 ? -1 : 1)});
      for (int level = 1; level <= 3; ++level)
        tables.EndlessTreasureContent.push_back({id * 10 + level, id, level, 1, level == 2 ? "drawer_0.99" : "", Coins, level * 10});
    }
    return tables;
  }
  // The first level is free, the others open for a film.
  static EndlessVideoTables Reel(int levels) {
    const DateTime now = TimeManager::Instance()->CurrentTime();
    EndlessVideoTables tables;
    tables.EndlessVideoConfig = {{1, "UnlockLevel", "3"}, {2, "Cooldown", "300"}};
    tables.EndlessVideo = {{7, "", now.AddDays(-1), now.AddDays(1)}};
    for (int level = 1; level <= levels; ++level) tables.EndlessVideoContent.push_back({level, 7, level, 1, level > 1, Coins, 1});
    return tables;
  }

  static UserData& player() { return *Service<UserDataService>()->UserData; }
  static EndlessTreasureService& cabinets() { return *Service<EndlessTreasureService>().Get(); }
  static EndlessVideoService& films() { return *Service<EndlessVideoService>().Get(); }
  static std::vector<Ref<LadderElementView>> Shown(const LadderView& view) {
    return view.ElementGrid->Owner().GetAllInChildren<LadderElementView>();
  }

  NewRegistry registry;
};

}  // namespace

TEST_F(Ladders, PayOneLevelAfterTheOtherAndEachOnce) {
  cabinets().SetUp(Cabinets());
  ASSERT_EQ(cabinets().EndlessTreasureTobeNotified().size(), 2u);
  const auto cabinet = cabinets().EndlessTreasureTobeNotified().front();
  EXPECT_EQ(player().EndlessTreasure["2"].size(), 3u);
  EXPECT_TRUE(cabinet->HasNews());
  EXPECT_FALSE(cabinet->EarnReward(3));
  EXPECT_TRUE(cabinet->EarnReward(1));
  EXPECT_FALSE(cabinet->EarnReward(1));
  EXPECT_FALSE(cabinet->HasNews()) << "The next one is sold.";
  EXPECT_FALSE(cabinet->EarnReward(2));
  Delivery::Run(EndlessTreasureService::OrderOf(*cabinet, cabinet->LeftOf(2).front()));
  EXPECT_TRUE(cabinet->EarnReward(2) && cabinet->EarnReward(3));
  EXPECT_EQ(player().Coin(), 60);
  EXPECT_EQ(cabinet->NextLevel(), 0);
  EXPECT_EQ(cabinets().EndlessTreasureTobeNotified().back()->NextLevel(), 1) << "Each has its own progress.";
  cabinets().SetUp(Cabinets());
  EXPECT_EQ(cabinets().EndlessTreasureTobeNotified().size(), 1u) << "Nobody is led to empty drawers.";
}

TEST_F(Ladders, GoOnWhereTheyWereAsTheServerTells) {
  const char* stored = R"({"EndlessTreasure":[null,null,[{"EndlessTreasureContentId":"21","IsUnlocked":"false","IsClaimed":"true"}]]})";
  player().Read(JsonText(stored).Root());
  cabinets().SetUp(Cabinets());
  EXPECT_EQ(cabinets().EndlessTreasureTobeNotified().front()->NextLevel(), 2);
}

TEST_F(Ladders, AreOpenedInTheStoresOwnWindow) {
  GameManager::CheatMode = false;
  OpenStore stall{registry.folder};
  stall.Open({{"gems_100_0.99", 0.99}, {"drawer_0.99", 1.09}});
  cabinets().SetUp(Cabinets());
  const auto cabinet = cabinets().EndlessTreasureTobeNotified().front();
  cabinet->EarnReward(1);
  EndlessTreasureView& view = Open<EndlessTreasureView>([&](auto&, auto& model) { model.Init(cabinet); });
  Run(0.5f);
  const auto drawer = Shown(view).front();
  EXPECT_EQ(drawer->ClaimBtn->Label->Value, "$1.09");
  for (int tap = 0; tap < 2; ++tap) drawer->OnClaimBtnClicked(), Run(0.2f);
  OpenStore::Window()->OnBuyBtnClicked();
  Run(2);
  EXPECT_TRUE(screens().GetView<EndlessTreasurePurchaseDoneView>());
  EXPECT_EQ(player().Coin(), 10) << "The drawer is open, and what lies in it waits for her hand.";
  drawer->OnClaimBtnClicked();
  EXPECT_EQ(player().Coin(), 30);
  EXPECT_EQ(stall.store->Read().Purchases.size(), 1u);
}

TEST_F(Ladders, GiveAllThatWasPaidForWhenTheEventIsOver) {
  EndlessTreasureTables tables = Cabinets();
  tables.EndlessTreasureContent.push_back({19, 1, 2, 2, "drawer_0.99", Coins, 5});
  tables.EndlessTreasureContent.push_back({20, 1, 2, 3, "drawer_0.99", int(RewardType::Product), 77});
  Order order;
  order.Seller = EndlessTreasureService::FeatureName, order.Tier = 1, order.Id = 12;
  for (const bool isKnown : {false, true}) {  // the store may report it before the tables are here
    player().EndlessTreasure.clear(), player().OwedRewards.clear();
    if (isKnown) cabinets().SetUp(tables);
    Delivery::Run(order);
    for (int start = 0; start < 2 && !isKnown; ++start) cabinets().SetUp(tables);
    std::map<RewardType, int> owed;
    for (const auto& one : player().OwedRewards) owed[one.Type] += one.Amount;
    EXPECT_EQ(owed, (std::map<RewardType, int>{{RewardType::Coin, 25}, {RewardType::Product, 77}})) << "She is shown all of it.";
  }
}

// Next year the same coat lies in the same drawer.
TEST_F(Ladders, PayThePriceOfAPieceThatSheHas) {
  Service<AppDataService>() = std::make_shared<AppDataService>(":memory:");
  Tovani::KIV::DB::Product coat;
  coat.ProductId = 5, coat.Amount = 45, coat.CurrencyTypeString = "Gem";
  Service<AppDataService>()->Connection->CreateTable<Tovani::KIV::DB::Product>();
  Service<AppDataService>()->Connection->Insert(coat);
  EndlessTreasureTables tables = Cabinets();
  for (auto& content : tables.EndlessTreasureContent)
    if (content.Level == 1) content.RewardTypeId = int(RewardType::Product), content.Value = 5;
  cabinets().SetUp(tables);
  for (const auto& cabinet : cabinets().EndlessTreasureTobeNotified()) cabinet->EarnReward(1);
  EXPECT_EQ(player().OwenedProducts, std::vector{5});
  EXPECT_EQ(player().Gem(), 45);
}

TEST_F(Ladders, AreForPlayersOfTheirLevel) {
  const struct { const char* unlockLevel; std::size_t cabinets; } cases[] = {{"2", 2}, {"3", 0}, {"many", 0}};
  for (const auto& test : cases) {
    EndlessTreasureTables tables = Cabinets();
    tables.EndlessTreasureConfig.front().Value = test.unlockLevel;
    cabinets().SetUp(tables);
    EXPECT_EQ(cabinets().EndlessTreasureTobeNotified().size(), test.cabinets) << test.unlockLevel;
  }
  films().SetUp(Reel(3));
  EXPECT_FALSE(films().IsEnable());
  player().SetUserLevel(3);
  EXPECT_TRUE(films().IsEnable()) << "At once, with the new level.";
}

TEST_F(Ladders, WindUpAsTheyAreClaimed) {
  player().SetUserLevel(3);
  films().SetUp(Reel(9));
  EndlessVideoView& view = Open<EndlessVideoView>();
  Run(0.3f);
  for (int level = 1; level <= 9; ++level) {
    const auto shown = Shown(view);
    ASSERT_EQ(int(shown.size()), std::min(6, 10 - level));
    std::set<std::pair<int, int>> places;
    for (const auto& element : shown) {
      const Vec2 at = element->Owner().UiRect().AnchoredPosition;
      places.insert({int(at.x), int(at.y)});
    }
    EXPECT_EQ(places.size(), shown.size()) << "Two lie on one place at level " << level;
    EXPECT_EQ(shown.front()->LevelText->Value, ToText(level));
    EXPECT_TRUE(shown.size() == 1 || shown.back()->Owner().LocalScale().x == 1) << "The last one has grown to its size.";
    shown.back()->OnClaimBtnClicked();
    EXPECT_EQ(player().Coin(), level - 1);
    EXPECT_EQ(bool(view.Owner().GetInChildren<EndlessTreasureAlertView>()), shown.size() > 1) << "Its turn hasn't come.";
    if (level > 1) shown.front()->OnClaimBtnClicked(), screens().CloseAllView<EndlessTreasurePurchaseDoneView>();
    films().LastWatch = {};
    for (int tap = 0; tap < 3; ++tap) shown.front()->OnClaimBtnClicked();
    for (int tap = 0; tap < 2 && shown.size() > 1; ++tap) shown[1]->OnClaimBtnClicked();  // while the first one leaves
    EXPECT_EQ(player().Coin(), level);
    Run(5);
    EXPECT_FALSE(view.Owner().GetInChildren<EndlessTreasureAlertView>());
  }
  EXPECT_TRUE(Shown(view).empty());
}

TEST_F(Ladders, GiveWhatAFilmHasOpenedToWhoeverLeftAndCameBack) {
  player().SetUserLevel(3);
  films().SetUp(Reel(3));
  films().CurrentEndlessVideo->EarnReward(1);
  films().Watch(2, [] {});
  EndlessVideoView& view = Open<EndlessVideoView>();
  Run(0.1f);
  Shown(view).front()->OnClaimBtnClicked();
  EXPECT_EQ(player().Coin(), 2);
  Run(5);
  Shown(view).front()->OnClaimBtnClicked();
  EXPECT_FALSE(films().CurrentEndlessVideo->HasNews()) << "The next film comes later.";
}

TEST_F(Ladders, RestBetweenTwoFilms) {
  player().SetUserLevel(3);
  films().SetUp(Reel(3));
  films().CurrentEndlessVideo->EarnReward(1);
  films().LastWatch = TimeManager::Instance()->CurrentTime();
  EndlessVideoView& view = Open<EndlessVideoView>();
  Run(0.1f);
  const auto film = Shown(view).front();
  film->OnClaimBtnClicked();
  EXPECT_EQ(film->ClaimBtn->Label->Value.substr(0, 2), "5M");
  EXPECT_FALSE(films().CurrentEndlessVideo->HasNews());
  TimeManager::Instance()->AddCurrentTimeTemp(1);
  TimeManager::Instance()->OnGameTimeTick.Emit();
  film->OnClaimBtnClicked();
  EXPECT_TRUE(films().CurrentEndlessVideo->HasNews());
}
