#include <gmock/gmock.h>

#include "engine/loop/MainThread.h"
#include "player/FirebaseDatabaseService.h"
#include "player/UserDataService.h"
#include "rewards/PayOut.h"
#include "shell/TimeManager.h"
#include "tests/NewRegistry.h"
#include "tests/player/TreeInMemory.h"
#include "tests/shop/HouseStoreFixture.h"
#include "tests/ui/RunningGame.h"

using testing::ElementsAre;

namespace {

// Ten coins for each tier of whatever is bought here.
const Delivery delivery("Stall", [](const Order& order) {
  if (order.Tier == 0) throw std::invalid_argument("There is no such tier.");
  Service<UserDataService>()->EarnCurrency(CurrencyType::CURRENCY_COIN, 10 * order.Tier, TransactionPlace::IAP);
}, [](const std::string& sku) -> std::optional<Order> {
  if (sku != "gems_100_0.99") return std::nullopt;
  return Order("Stall", {.Id = 1, .IAPType = IAPType::GEM, .Price = 0.99f, .Sku = sku}, "From the tables", 5);
});

class Purchases : public NewRegistry, public RunningGame {
 protected:
  Purchases() {
    Service<UserDataService>() = player;
    Service<FirebaseDatabaseService>() = std::make_shared<FirebaseDatabaseService>(std::make_shared<TreeInMemory>());
    stall.Open({{"gems_100_0.99", 0.99}, {"cloak_4.99", 4.99}, {"palace_99.99", 99.99}});
    engine.Step(0);
  }
  void Ask(const std::string& sku = "cloak_4.99", int tier = 2) {
    IAPService::Purchase({"Stall", {.Id = 7, .IAPType = IAPType::DynamicIAP, .Price = 4.99f, .Sku = sku}, "A Cloak", tier},
                         [this] { heard += "bought "; }, [this] { heard += "not "; });
    Run(0.2f);
  }
  void Buy(const std::string& sku = "cloak_4.99", int tier = 2) {
    Ask(sku, tier);
    OpenStore::Window()->OnBuyBtnClicked();
    Run(2);
  }
  std::vector<bool> Finished() const {
    std::vector<bool> finished;
    for (const auto& purchase : stall.store->Read().Purchases) finished.push_back(purchase.IsFinished);
    return finished;
  }
  int Coins() const { return player->UserData->Coin(); }

  const std::shared_ptr<UserDataService> player = std::make_shared<UserDataService>();
  OpenStore stall{folder};
  std::string heard;
};

}  // namespace

TEST_F(Purchases, BringWhatWasOrderedAndAreRecorded) {
  Ask();
  EXPECT_EQ(OpenStore::Window()->Title(), "A Cloak");
  OpenStore::Window()->OnCancelBtnClicked();
  Run(1);
  EXPECT_EQ(heard, "not ");
  EXPECT_TRUE(player->UserData->OrderList.empty());
  for (int i = 0; i < 2; ++i) Buy();
  EXPECT_EQ(heard, "not bought bought ");
  EXPECT_EQ(Coins(), 40);
  const IAPObject& record = *player->IAPObjectDic.at("DynamicIAP_7");
  EXPECT_EQ(record.BuyCount, 2);
  EXPECT_EQ(record.Sku, "cloak_4.99");
  EXPECT_FLOAT_EQ(player->UserData->IapSpent(), 9.98f);
  Ask();
  EXPECT_FALSE(OpenStore::Window()->CanBuy()) << "The purse is empty.";
  OpenStore::Window()->OnCancelBtnClicked();
  Run(1);
  TimeManager::Instance()->AddCurrentTimeTemp(7 * 24);
  Buy();
  EXPECT_EQ(Coins(), 60);
}

TEST_F(Purchases, ArriveOnceWhateverTheStoreDoes) {
  std::vector<std::function<void()>> late;
  const auto firstRun = stall.store;
  stall.store->Post = [](auto answer) { MainThread::Post(answer), MainThread::Post(answer); };
  Buy();
  EXPECT_EQ(Coins(), 20) << "told twice";
  stall.store->Post = [&](auto answer) { OpenStore::Window() ? late.push_back(answer) : MainThread::Post(answer); };
  Buy("gems_100_0.99", 1);
  EXPECT_TRUE(IAPService::IsPurchasing());
  Ask();
  EXPECT_EQ(heard, "bought not ") << "one at a time";
  player->UserData->OrderList.clear();
  stall.Open({{"gems_100_0.99", 0.99}});  // the answer is lost, the game starts again, and nobody remembers the order
  Run(1);
  EXPECT_EQ(Coins(), 70);
  for (const auto& answer : late) answer();
  EXPECT_EQ(Coins(), 70);
  EXPECT_THAT(Finished(), ElementsAre(true, true));
}

TEST_F(Purchases, DoNotWaitForAStoreThatNeverAnswers) {
  std::vector<std::function<void()>> late;
  Ask();
  Run(60);
  EXPECT_EQ(heard, "") << "She may look at the price for as long as she likes.";
  const auto post = std::exchange(stall.store->Post, [&](auto answer) { late.push_back(answer); });
  OpenStore::Window()->OnBuyBtnClicked();
  Run(20);
  EXPECT_EQ(heard, "not ");
  stall.store->Post = post;
  Buy("gems_100_0.99", 1);
  EXPECT_EQ(heard, "not bought ");
  EXPECT_EQ(Coins(), 10);
  for (int i = 0; i < 2; ++i) late.at(0)();
  EXPECT_EQ(Coins(), 30);
  EXPECT_EQ(heard, "not bought ");
}

TEST_F(Purchases, AreKeptByTheStoreWhileNobodyCanDeliver) {
  Buy("cloak_4.99", 0);
  EXPECT_EQ(heard, "not ");
  EXPECT_THAT(Finished(), ElementsAre(false));
  player->UserData->OrderList.front().Tier = 3;
  stall.Open({{"gems_100_0.99", 0.99}});
  Run(1);
  EXPECT_EQ(Coins(), 30);
  EXPECT_THAT(Finished(), ElementsAre(true));
}

TEST_F(Purchases, FailAtOnceWithoutAStore) {
  Platform::Instance().AppStore = std::make_shared<HouseStore>(folder / "none", folder / "none either", 10);
  engine.LoadScene(BuildMainScene);
  Run(0.2f);
  IAPManager::Instance()->Init();
  Ask();
  EXPECT_EQ(heard, "not ");
  EXPECT_EQ(IAPManager::PriceOf("cloak_4.99"), "$4.99");
}

TEST_F(Purchases, ShowThePricesOfTheStoreHoweverEarlyTheyAreAskedFor) {
  using Prices = std::vector<std::string>;
  std::vector<Prices> answers;
  const auto ask = [&](const std::vector<std::string>& skus) {
    IAPManager::Instance()->FetchAdditionProduct(skus, [&](const auto& products) {
      Prices& prices = answers.emplace_back();
      for (const auto& product : products) prices.push_back(product.PriceText);
    });
  };
  engine.LoadScene(BuildMainScene);
  Run(0.2f);
  ask({"cloak_4.99", "gems_100_0.99"});
  stall.Open({{"gems_100_0.99", 1.09}, {"cloak_4.99", 5.49}, {"palace_99.99", 99.99}});
  ask({"gems_100_0.99", "palace_99.99", "moon_1.99"});
  Run(1);
  ask({"cloak_4.99"});
  EXPECT_THAT(answers, ElementsAre(Prices{"$1.09", "$5.49"}, Prices{"$1.09", "$99.99"}, Prices{"$5.49"}));
  EXPECT_EQ(IAPManager::PriceOf("cloak_4.99"), "$5.49");
}
