#include <map>
#include <random>

#include "data/db/Deal.h"
#include "data/db/DealContent.h"
#include "data/db/DealTheme.h"
#include "data/db/IAPPack.h"
#include "data/db/IAPPackContent.h"
#include "data/db/Product.h"
#include "messages/Cloud.h"
#include "player/ServerCloudDatabase.h"
#include "rewards/PayOut.h"
#include "rewards/VideoRewardView.h"
#include "shop/IAPPackService.h"
#include "tests/KillAmid.h"
#include "tests/player/CloudOnServer.h"
#include "tests/shop/HouseStoreFixture.h"

namespace {

const Delivery gems("Gems of a test", [](const Order&) { PayOut(TransactionPlace::IAP, {{RewardType::Gem, 10}}); },
                    [](const std::string& sku) -> std::optional<Order> {
                      if (sku != "gems_0.01") return std::nullopt;
                      return Order("Gems of a test", {.Id = 1, .IAPType = IAPType::GEM, .Sku = sku}, "");
                    });

// Each kind that is sold brings ten gems, and can be paid for again and again.
struct Killed : CloudOnServer {
  std::shared_ptr<UserDataService> player;
  std::shared_ptr<OpenStore> stall;

  Killed() {
    using namespace Tovani::KIV::DB;
    stall = std::make_shared<OpenStore>(registry.folder);
    auto& tables = *stall->catalogue->Connection;
    tables.CreateTable<DealTheme>(), tables.CreateTable<DealContent>(), tables.CreateTable<Product>();
    tables.CreateTable<Deal>(), tables.CreateTable<IAPPack>(), tables.CreateTable<IAPPackContent>();
    DealTheme theme;
    theme.DealThemeId = 1, theme.Gem = 10;
    tables.Insert(theme);
    Deal deal;
    deal.DealId = deal.DealThemeId = 1, deal.Sku = "deal_0.01";
    tables.Insert(deal);
    IAPPack pack;
    pack.IAPPackId = 1, pack.Sku = "pack_0.01";
    tables.Insert(pack);
    IAPPackContent content;
    content.IAPPackContentId = content.IAPPackId = content.Layer = 1;
    content.RewardTypeId = int(RewardType::Gem), content.RewardAmount = 10;
    tables.Insert(content);
  }
  // Whatever the run before left unfinished is reported by the store, and shown to the player.
  void Start() {
    Open();
    WaitUntil([&] { return Finished() == Paid(); });
    Service<FirebaseDatabaseService>() = nullptr;  // its thread doesn't live in the next process
  }
  void Open() {
    player = Begin();
    Service<UserDataService>() = player;
    Service<IAPPackService>() = std::make_shared<IAPPackService>();
    stall->Open({{"gems_100_0.99", 0.99}, {"gems_0.01", 0.01}, {"deal_0.01", 0.01}, {"pack_0.01", 0.01}});
    for (int i = 0; i < 5; ++i) engine.Step(0.02f);
  }
  std::int64_t Paid() const { return std::int64_t(stall->store->Read().Purchases.size()); }
  std::int64_t Finished() const { return std::ranges::count_if(stall->store->Read().Purchases, &HouseStore::Row::IsFinished); }
  void Buy(const Order& order) {
    IAPService::Purchase(order);
    for (int i = 0; i < 3; ++i) engine.Step(0.02f);
    OpenStore::Window()->OnBuyBtnClicked();
  }
  int GemsAndOwed() const {
    int gems = player->UserData->Gem();
    for (const OwedReward& reward : player->UserData->OwedRewards) gems += reward.Amount;
    return gems;
  }
};

}  // namespace

TEST_F(Killed, WhilePayingSheIsChargedOnceAndHasTheGoodsOnceOrNeither) {
#ifdef __SANITIZE_ADDRESS__
  GTEST_SKIP() << "A forked process that starts threads of its own takes minutes under this sanitizer.";
#endif
  std::minstd_rand random(3);
  const std::map<std::string, IAPType> kinds{{"Gems of a test", IAPType::GEM}, {"Deal", IAPType::DEAL}, {"IAPPack", IAPType::IAPPack}};
  Start();
  int runs = 0;
  for (const auto& [seller, type] : kinds) {
    const std::string sku = type == IAPType::GEM ? "gems_0.01" : type == IAPType::DEAL ? "deal_0.01" : "pack_0.01";
    for (int run = 0; run < 50; ++run, ++runs) {
      KillAmid([&](int pipe) {
        Service<UserDataService>() = player = Begin();
        Buy({seller, {.Id = 1, .IAPType = type, .Sku = sku}, ""});
        if (write(pipe, "b", 1) != 1) _exit(1);
        for (int i = 0; i < 300; ++i) engine.Step(0.05f);
      }, int(random() % 12000));
      Start();
      ASSERT_EQ(GemsAndOwed(), 10 * Paid()) << seller << ", run " << run;
    }
  }
  EXPECT_GT(Paid(), runs / 5) << "The game was always killed before she had paid.";
  EXPECT_LT(Paid(), runs) << "The game was never killed before she had paid.";
}

// The other game's record is the one that counts, and it knows nothing of the purchase.
TEST_F(Killed, OnAMachineThatAnotherGameHasOvertakenSheHasTheGoodsAfterTheNextStart) {
  int overtaken = 0;
  const auto restart = std::exchange(ServerCloudDatabase::OnOvertaken, [&] { ++overtaken; });
  Open();
  FirebaseDatabaseService other;
  bool hasGoneOn = false;
  other.GetUserData("player", [&](auto, const auto&) {
    other.SaveUserDataPath("player", {{{"Coin", "5"}}});
    other.WhenStored("player", [&] { hasGoneOn = true; });
  });
  WaitUntil([&] { return hasGoneOn; });
  Buy({"Gems of a test", {.Id = 1, .IAPType = IAPType::GEM, .Sku = "gems_0.01"}, ""});
  WaitUntil([&] { return GemsAndOwed() == 10 && overtaken == 1; }, 0.02f);
  EXPECT_EQ(Finished(), 0);
  ServerCloudDatabase::OnOvertaken = restart;
  Start();
  EXPECT_EQ(player->UserData->Coin(), 5);
  EXPECT_EQ(GemsAndOwed(), 10);
}

TEST_F(Killed, OfflineSheHasTheGoodsAtOnceAndNotAgainAfterTheNextStart) {
  Open();
  server.Faults().Set(Fault::Cut, Faults::Always, std::string(CloudUpdateRequest::Action));
  for (int i = 0; i < 2; ++i) {
    Buy({"Gems of a test", {.Id = 1, .IAPType = IAPType::GEM, .Sku = "gems_0.01"}, ""});
    WaitUntil([&] { return GemsAndOwed() == 10 * (i + 1); }, 0.02f);
  }
  EXPECT_FALSE(IAPService::IsPurchasing());
  EXPECT_EQ(Finished(), 0);
  Service<FirebaseDatabaseService>() = nullptr;
  server.Faults().Clear();
  Start();
  EXPECT_EQ(GemsAndOwed(), 20);
}
