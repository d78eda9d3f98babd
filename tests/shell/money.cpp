#include <gtest/gtest.h>

#include <limits>

#include "engine/loop/Engine.h"
#include "player/UserDataService.h"
#include "rewards/Charge.h"
#include "rewards/RewardManager.h"
#include "shell/GameManager.h"
#include "shell/MainScene.h"
#include "shell/TransactionLog.h"
#include "tests/FetchSettings.h"
#include "tests/NewRegistry.h"
#include "ui/BasicRewardPopupView.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

namespace {

class Money : public testing::Test {
 protected:
  Money() {
    UIViewController::Clear();
    BuildMainScene();
    engine.Step(0);
    auto player = std::make_shared<UserDataService>();
    player->UserData = record;
    Service<UserDataService>() = player;
  }
  GameManager& game() { return *GameManager::Instance(); }
  bool Spend(RewardType type, int amount, int contentId = 0, SpendOptions options = {.canShowNotEnough = false}) {
    return game().SpendCurrency(type, amount, contentId, TransactionPlace::ChallengeFee, options);
  }

  NewRegistry registry;
  Engine engine;
  std::shared_ptr<UserData> record = std::make_shared<UserData>();
};

}  // namespace

TEST_F(Money, NoneIsMadeOrLost) {
  game().Give(RewardType::Coin, 100, TransactionPlace::DailyBonus, nullptr, false);
  struct Case { int amount; bool paid; int left; };
  constexpr int Least = std::numeric_limits<int>::min();
  for (const auto& [amount, paid, left] :
       {Case{30, true, 70}, {71, false, 70}, {-5, false, 70}, {Least, false, 70}, {0, true, 70}, {70, true, 0}}) {
    EXPECT_EQ(Spend(RewardType::Coin, amount), paid) << amount;
    EXPECT_EQ(record->Coin(), left) << amount;
  }
  game().Give(RewardType::Coin, -5, TransactionPlace::DailyBonus, nullptr, false);
  EXPECT_EQ(record->Coin(), 0);
  record->SetCoin(std::numeric_limits<int>::max() - 1);
  game().Give(RewardType::Coin, 2, TransactionPlace::DailyBonus, nullptr, false);
  EXPECT_EQ(record->Coin(), std::numeric_limits<int>::max() - 1);
  EXPECT_FALSE(Spend(RewardType::Product, 1));
}

TEST_F(Money, IsPaidOnceWhateverTheScreensDo) {
  struct : Mortal {} screen;
  record->Bind<&UserData::Coin>(&screen, [] { throw std::runtime_error("a broken screen"); });
  int given = 0;
  game().Give(RewardType::Coin, 10, TransactionPlace::DailyBonus, [&] { ++given; }, false);
  EXPECT_EQ(given, 1);
  EXPECT_TRUE(Spend(RewardType::Coin, 4));
  EXPECT_EQ(record->Coin(), 6);
}

TEST_F(Money, NegativeAmountsAreRefusedAndSaid) {
  std::string log;
  const LogHook hook([&](LogType, std::string_view line) { log += line; });
  for (const RewardType type : {RewardType::Coin, RewardType::CollectionCard, RewardType::SpinWheel, RewardType::StickerPoint}) {
    log.clear();
    game().Give(type, 7, -5, TransactionPlace::DailyBonus);
    EXPECT_NE(log, "") << ToText(type);
    log.clear();
    EXPECT_FALSE(Spend(type, -5, 7, {}));
    EXPECT_NE(log, "") << ToText(type);
    EXPECT_EQ(RewardManager::Balance(type, 7), 0);
  }
  EXPECT_FALSE(UIViewController::Instance().GetView<PopupView>()) << "It isn't the player's fault.";
}

TEST_F(Money, AskingWhetherThePlayerCanPayChangesNothing) {
  record->SetGem(5);
  EXPECT_TRUE(Spend(RewardType::Gem, 5, 0, {.checkOnly = true}));
  EXPECT_EQ(record->Gem(), 5);
  EXPECT_EQ(RewardManager::GetTransactionLog(RewardType::Gem)->TotalLines(), 0);
  EXPECT_FALSE(Spend(RewardType::Gem, 6, 0, {}));
  EXPECT_TRUE(UIViewController::Instance().GetView<PopupView>());
}

TEST_F(Money, WhatIsCountedIsWrittenDown) {
  game().Give(RewardType::CollectionCard, 7, 3, TransactionPlace::Collection);
  EXPECT_TRUE(Spend(RewardType::CollectionCard, 2, 7));
  EXPECT_FALSE(Spend(RewardType::CollectionCard, 1, 8));
  EXPECT_EQ(RewardManager::Balance(RewardType::CollectionCard, 7), 1);
  EXPECT_EQ(RewardManager::GetTransactionLog(RewardType::CollectionCard)->TotalLines(), 3);
  game().Give(RewardType::Product, 0, 1234, TransactionPlace::Deal);
  game().Give(RewardType::Product, 1234, 1, TransactionPlace::Deal);
  EXPECT_EQ(record->OwenedProducts, std::vector<int>{1234});
}

TEST_F(Money, ARewardIsThePlayersBeforeTheScreenShowsIt) {
  int seen = 0;
  game().Give(CurrencyType::CURRENCY_COIN, 250, TransactionPlace::DailyBonus, [&] { ++seen; });
  EXPECT_EQ(record->Coin(), 250);
  EXPECT_EQ(seen, 0);
  engine.Step(0.1f);
  UIViewController::Instance().GetView<BasicRewardPopupView>()->CloseBtn->Clicked.Emit();
  for (int i = 0; i < 40; ++i) engine.Step(0.1f);
  EXPECT_EQ(seen, 1);
  EXPECT_FALSE(UIViewController::Instance().GetView<BasicRewardPopupView>());
}

TEST_F(Money, TicketsHaveALimitWhereTheyComeAgainAndAgain) {
  game().Give(RewardType::Ticket, 1, TransactionPlace::DailyBonus, nullptr, false);
  EXPECT_EQ(record->Ticket(), 1) << "The limit isn't known yet.";
  FetchSettings(engine);
  const int limit = int(game().MaxTicket());
  ASSERT_GT(limit, 0);
  game().Give(RewardType::Ticket, limit + 5, TransactionPlace::DailyBonus, nullptr, false);
  EXPECT_EQ(record->Ticket(), limit);
  int seen = 0;
  game().Give(RewardType::Ticket, 1, TransactionPlace::DailyBonus, [&] { ++seen; });
  EXPECT_EQ(seen, 1) << "There is nothing to show.";
  using enum TransactionPlace;
  for (int given = limit; const auto place : {IAP, StickerExchange, ChallengeFee, FreeSpin, Newsletter, NONE}) {
    game().Give(RewardType::Ticket, 5, place, nullptr, false);
    EXPECT_EQ(record->Ticket(), given += 5) << ToText(place);
  }
}

TEST_F(Money, APriceIsPaidWholeOrNotAtAll) {
  record->SetCoin(100), record->SetGem(5);
  EXPECT_FALSE(Charge(TransactionPlace::ChallengeFee, {{RewardType::Coin, 100}, {RewardType::Gem, 6}}));
  EXPECT_EQ(record->Coin(), 100);
  EXPECT_TRUE(UIViewController::Instance().GetView<PopupView>());
  EXPECT_TRUE(Charge(TransactionPlace::ChallengeFee, {{RewardType::Coin, 100}, {RewardType::Gem, 5}, {RewardType::Ticket, 0}}));
  EXPECT_EQ(record->Coin() + record->Gem(), 0);
  EXPECT_EQ(RewardManager::GetTransactionLog(RewardType::Ticket)->TotalLines(), 0) << "Nothing was paid in tickets.";
}
