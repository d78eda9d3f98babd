#include <random>

#include "data/db/Product.h"
#include "events/fund/GrowthFundController.h"
#include "events/stash/StylishStashService.h"
#include "events/treasure/EndlessTreasureService.h"
#include "events/treasure/EndlessTreasureTables.h"
#include "events/wheel/DailyWheelView.h"
#include "messages/Cloud.h"
#include "rewards/VideoRewardView.h"
#include "tests/KillAmid.h"
#include "tests/player/CloudOnServer.h"
#include "tests/shop/HouseStoreFixture.h"

using namespace Pellida::EndlessTreasureEvent;

namespace {

constexpr int ClientsTier = 4, Spins = 900, Levels = 150, BoxGems = 100, Gift = 925;
constexpr int SpinCoins = 1, DrawerCoins = 1000, FundCoins = 1'000'000;  // a sum says how many there were of each

// A parasol, a cabinet, a sewing box and a fund in a game that is killed again and again.
class KilledEvening : public CloudOnServer {
 protected:
  KilledEvening() : stall(registry.folder) {
    stall.catalogue->Connection->CreateTable<Tovani::KIV::DB::Product>();
    Start();
    player().SetUserLevel(Levels);
    Service<UserDataService>()->AddToSpinWheelCount(ClientsTier, Spins);
    engine.Step(0);
    LeaveCloud();
  }

  void Start() {
    Service<UserDataService>() = Begin();
    Make<SpinWheelService>().OnLoadJsonData(
        {{}, {{.TierLevel = ClientsTier, .RewardTypeId = int(RewardType::Coin), .Amount = SpinCoins}}});
    Make<EndlessTreasureService>().SetUp(Cabinet());
    Make<GrowthFundController>().Initialize(Fund());
    Make<StylishStashService>().Setup(
        {{{.Id = 1, .NextId = 1, .Duration = 168, .GiftProductId = Gift, .MinGem = BoxGems, .MaxGem = 500, .EventSku = "box_0.01"}}, {}});
    stall.Open({{"gems_100_0.99", 0.99}, {"wheel_0.01", 0.01}, {"drawer_0.01", 0.01}, {"box_0.01", 0.01}, {"fund_0.01", 0.01}});
    Run(0.25f);
  }
  static void LeaveCloud() { Service<FirebaseDatabaseService>() = nullptr; }  // its thread doesn't live in the next process

  // Free drawers first, then those that are sold.
  static EndlessTreasureTables Cabinet() {
    EndlessTreasureTables tables;
    tables.EndlessTreasureConfig = {{1, "UnlockLevel", "2"}};
    tables.EndlessTreasure = {{1, "", {}, DateTime::Of(9999, 1, 1)}};
    for (int level = 1; level <= 2 * Levels; ++level)
      tables.EndlessTreasureContent.push_back(
          {level, 1, level, 1, level > Levels ? "drawer_0.01" : "", int(RewardType::Coin), DrawerCoins});
    return tables;
  }
  static GrowthFundTables Fund() {
    GrowthFundTables tables;
    for (int level = 1; level <= Levels; ++level)
      for (const int track : {1, 2, 3}) tables.GrowthFundRewards.push_back({track, level, FundCoins, RewardType::Coin});
    return tables;
  }

  static UserData& player() { return *Service<UserDataService>()->UserData; }
  static Ladder& cabinet() { return *Service<EndlessTreasureService>()->EndlessTreasureTobeNotified().front(); }
  static int GivenAndOwed(RewardType type) {
    int sum = type == RewardType::Gem ? player().Gem() : player().Coin();
    for (const OwedReward& owed : player().OwedRewards) sum += owed.Type == type ? owed.Amount : 0;
    return sum;
  }
  static int CountDrawers(bool LadderStep::*mark) { return int(std::ranges::count(player().EndlessTreasure["1"], true, mark)); }

  // A prize of each kind.
  void Play() {
    Open<DailyWheelView>([](auto&, auto& wheel) { wheel.Init(DailyWheelViewModel::Type::Reward, ClientsTier); }).spinBtn->Click();
    Run(9);
    screens().CloseAllView<VideoRewardView>();
    screens().CloseAllView<DailyWheelView>();
    cabinet().EarnReward(cabinet().NextLevel());
    GrowthFundController& fund = *Service<GrowthFundController>().Get();
    const auto canClaim = [&fund](const auto& row) { return fund.StateOf(row.Rewards[0]) == RewardState::Claim; };
    fund.ClaimReward(std::ranges::find_if(fund.Rows(), canClaim)->Rewards[0]);
    Run(0.1f);
  }
  // As the cloud knows her; says how often the wheel has turned.
  int ExpectPrizesToFitTheirMarks() {
    Service<UserDataService>() = Load();
    const int turned = Spins - Service<UserDataService>()->GetSpinWheelCount(ClientsTier);
    const int claimed = int(std::ranges::count(player().EventGrowthFundClaimedRewards, 1));
    EXPECT_EQ(GivenAndOwed(RewardType::Coin),
              turned * SpinCoins + CountDrawers(&LadderStep::IsClaimed) * DrawerCoins + claimed * FundCoins);
    return turned;
  }

  std::minstd_rand random{5};
  OpenStore stall;

 private:
  template <class T>
  static T& Make() {
    Service<T>() = std::make_shared<T>();
    return *Service<T>().Get();
  }
};

}  // namespace

TEST_F(KilledEvening, HasEachPrizeOnceTogetherWithItsMark) {
#ifdef __SANITIZE_ADDRESS__
  GTEST_SKIP() << "A forked process that starts threads of its own takes minutes under this sanitizer.";
#endif
  int turned = 0;
  for (int run = 0; run < 40 && !HasFailure(); ++run) {
    KillAmid([&](int pipe) {
      Start();
      if (write(pipe, "b", 1) != 1) _exit(1);
      for (;;) Play();
    }, int(random() % 60'000));
    turned = ExpectPrizesToFitTheirMarks();
  }
  EXPECT_GT(turned, 10) << "The game came to nothing.";
}

TEST_F(KilledEvening, HasEachPrizeOnceWhenTheServersRepliesAreLost) {
  Start();
  server.Faults().Set(Fault::Cut, 3, std::string(CloudUpdateRequest::Action));
  for (int i = 0; i < 3; ++i) Play();
  WaitUntil([&] { return ReadWholeFile(registry.folder / "cloud.waiting") == ""; }, 0.02f);
  EXPECT_EQ(ExpectPrizesToFitTheirMarks(), 3);
}

TEST_F(KilledEvening, HasWhatItPaidForOnceOrWasNeverCharged) {
#ifdef __SANITIZE_ADDRESS__
  GTEST_SKIP() << "A forked process that starts threads of its own takes minutes under this sanitizer.";
#endif
  const auto nextSold = [] { return cabinet().LeftOf(Levels + 1 + CountDrawers(&LadderStep::IsUnlocked)).front(); };
  const auto fundTracks = [] { return std::popcount(unsigned(player().EventGrowthFundTier())) - 1; };
  const struct {
    int most;
    std::function<Order()> order;
    std::function<int()> delivered;
  } sales[] = {
      {100, [] { return Order("SpinWheel", {.Id = 3, .IAPType = IAPType::SpinWheel, .Sku = "wheel_0.01"}, ""); },
       [] { return Service<UserDataService>()->GetSpinWheelCount(SpinWheelService::GoldenTier); }},
      {100, [&] { return EndlessTreasureService::OrderOf(cabinet(), nextSold()); },
       [] { return CountDrawers(&LadderStep::IsUnlocked); }},
      {100, [] { return player().SetStashGem(BoxGems), Service<StylishStashService>()->OrderOfGems(); },
       [] { return GivenAndOwed(RewardType::Gem) / BoxGems; }},
      {2, [&] { return Order("GrowthFund", {.Id = 2 + fundTracks(), .IAPType = IAPType::DEAL, .Sku = "fund_0.01"}, "", 2 + fundTracks()); },
       fundTracks}};
  int paid = 0, runs = 0;
  for (const auto& sale : sales) {
    const int before = paid;
    for (int run = 0; run < 15 && paid - before < sale.most; ++run, ++runs) {
      KillAmid([&](int pipe) {
        Service<UserDataService>() = Begin();
        IAPService::Purchase(sale.order());
        Run(0.15f);
        OpenStore::Window()->OnBuyBtnClicked();
        if (write(pipe, "b", 1) != 1) _exit(1);
        Run(15);
      }, int(random() % 12'000));
      Start();
      WaitUntil([&] { return std::ranges::all_of(stall.store->Read().Purchases, &HouseStore::Row::IsFinished); });
      LeaveCloud();
      paid = int(stall.store->Read().Purchases.size());
      ASSERT_EQ(sale.delivered(), paid - before) << "run " << runs;
    }
  }
  EXPECT_GT(paid, runs / 5) << "The game was always killed before she had paid.";
  EXPECT_LT(paid, runs) << "The game was never killed before she had paid.";
  EXPECT_EQ(std::ranges::count(player().OwenedProducts, Gift), 1);
}
