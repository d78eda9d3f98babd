#include <map>
#include <random>

#include "data/db/Deal.h"
#include "data/db/DealContent.h"
#include "data/db/DealTheme.h"
#include "data/db/IAPPack.h"
#include "data/db/IAPPackContent.h"
#include "data/db/Product.h"
#include "rewards/PayOut.h"
#include "rewards/VideoRewardView.h"
#include "shop/IAPPackService.h"
#include "tests/KillAmid.h"
#include "tests/player/CloudOnServer.h"
#include "tests/shop/HouseStoreFixture.h"

namespace {

const Delivery gems("Gems of a test", [](const Order&) { PayOut(TransactionPlace::IAP, {{RewardType::Gem, 10}}); });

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
    player = Begin();
    Service<UserDataService>() = player;
    Service<IAPPackService>() = std::make_shared<IAPPackService>();
    stall->Open({{"gems_100_0.99", 0.99}, {"gems_0.01", 0.01}, {"deal_0.01", 0.01}, {"pack_0.01", 0.01}});
    for (int i = 0; i < 5; ++i) engine.Step(0.02f);
    Service<FirebaseDatabaseService>() = nullptr;  // its thread doesn't live in the next process
  }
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
  int paid = 0, runs = 0;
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
      paid = int(stall->store->Read().Purchases.size());
      ASSERT_EQ(GemsAndOwed(), 10 * paid) << seller << ", run " << run;
      ASSERT_TRUE(std::ranges::all_of(stall->store->Read().Purchases, &HouseStore::Row::IsFinished)) << seller << ", run " << run;
    }
  }
  EXPECT_GT(paid, runs / 5) << "The game was always killed before she had paid.";
  EXPECT_LT(paid, runs) << "The game was never killed before she had paid.";
}
