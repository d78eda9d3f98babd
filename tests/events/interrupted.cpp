#include "contest/ContestView.h"
#include "events/films/EndlessVideoService.h"
#include "events/films/EndlessVideoTables.h"
#include "events/films/EndlessVideoView.h"
#include "events/fund/EventGrowthFundView.h"
#include "events/stash/StylishStashView.h"
#include "events/wheel/DailyWheelView.h"
#include "platform/HouseFilms.h"
#include "platform/Platform.h"
#include "rewards/AdMobService.h"
#include "rewards/RewardedFilmView.h"
#include "shell/GameManager.h"
#include "shell/TimeManager.h"
#include "tests/NewRegistry.h"
#include "tests/shop/HouseStoreFixture.h"
#include "tests/ui/RunningGame.h"
#include "ui/LoadingView.h"

namespace {

// Screens that are left, covered or overtaken by the clock while the player pays or watches a film. She taps everything twice.
class Interrupted : public RunningGame {
 protected:
  Interrupted() {
    stall.Open({{"gems_100_0.99", 0.99}, {"box_0.99", 0.99}, {"silver_4.99", 4.99}, {"gold_9.99", 9.99}, {"wheel_2.99", 2.99}});
    Service<UserDataService>() = std::make_shared<UserDataService>();
    player().SetUserLevel(5);
    TimeManager::Instance()->AddCurrentTimeTemp(24 * 365);
    Platform::Instance().RewardedFilms = std::make_shared<HouseFilms>();
    Service<AdMobService>()->Init();
    Run(0.1f);
  }

  ~Interrupted() override { GameManager::DebugMode = GameManager::CheatMode = false; }

  template <class T>
  static T& Make() {
    Service<T>() = std::make_shared<T>();
    return *Service<T>().Get();
  }
  static StylishStashService& PutBoxes() {
    Make<StylishStashService>().Setup({{{.Id = 1, .NextId = 2, .Duration = 168, .MinGem = 100, .MaxGem = 500, .EventSku = "box_0.99"},
                                        {.Id = 2, .NextId = 1, .Duration = 168, .MinGem = 100, .MaxGem = 500, .EventSku = "box_0.99"}},
                                       {}});
    player().SetStashGem(120);
    return *Service<StylishStashService>().Get();
  }
  static GrowthFundController& PutFund() {
    GrowthFundTables tables{{{1, true, 0, ""}, {2, false, 4.99f, "silver_4.99"}, {3, false, 9.99f, "gold_9.99"}}, {}};
    for (const int track : {1, 2, 3}) tables.GrowthFundRewards.push_back({track, 3, 100, RewardType::Coin});
    Make<GrowthFundController>().Initialize(tables);
    return *Service<GrowthFundController>().Get();
  }
  static void PutWheels() {
    SpinWheelTables tables;
    for (const int tier : {SpinWheelService::VideoTier, SpinWheelService::GoldenTier})
      tables.SpinWheelTierContent.push_back({.TierLevel = tier, .RewardTypeId = int(RewardType::Coin), .Amount = 100});
    tables.SpinWheelTier = {{SpinWheelService::GoldenTier, false, false, "$2.99", "wheel_2.99"}};
    Make<SpinWheelService>().OnLoadJsonData(tables);
  }
  DailyWheelView& OpenWheel(DailyWheelViewModel::Type type) {
    return Open<DailyWheelView>([type](auto&, auto& wheel) { wheel.Init(type); });
  }

  static UserData& player() { return *Service<UserDataService>()->UserData; }
  static int Owed(RewardType type) {
    int sum = 0;
    for (const OwedReward& owed : player().OwedRewards) sum += owed.Type == type ? owed.Amount : 0;
    return sum;
  }
  void TapTwice(const Ref<Button>& button) {
    for (int tap = 0; tap < 2; ++tap) button->Click(), Run(0.1f);
  }
  // She has waited long enough, and goes on playing; then she pays after all.
  void PayBelowAClosedOverlay(const std::function<void()>& meanwhile) {
    ASSERT_TRUE(screens().GetView<LoadingView>());
    screens().GetView<LoadingView>()->ViewModel().OnCloseBtnClicked();
    meanwhile();
    OpenStore::Window()->OnBuyBtnClicked();
    Run(2);
    EXPECT_EQ(stall.store->Read().Purchases.size(), 1u);
    EXPECT_FALSE(screens().GetView<LoadingView>());
  }
  void WatchFilm(const std::function<void()>& inItsLastSecond) {
    const auto film = screens().GetView<RewardedFilmView>();
    ASSERT_TRUE(film);
    while (film->ViewModel().SecondsLeft() > 1) film->ViewModel().OnViewUpdate();
    inItsLastSecond();
    while (film) film->ViewModel().OnViewUpdate();
    Run(0.5f);
  }

  NewRegistry registry;
  OpenStore stall{registry.folder};
};

}  // namespace

TEST_F(Interrupted, StashThatEndsWhileItIsPaidForGivesAllItsGems) {
  StylishStashService& stash = PutBoxes();
  TapTwice(Open<StylishStashView>().BuyBtn);
  PayBelowAClosedOverlay([&] { TimeManager::Instance()->AddCurrentTimeTemp(200), stash.CheckAndUpdateStylishStash(); });
  EXPECT_EQ(Owed(RewardType::Gem), 120);
  EXPECT_EQ(player().StashGem(), 0);
  EXPECT_EQ(stash.GetCurrentStylishStash()->Id, 2);
}

TEST_F(Interrupted, StashThatEndsWhileSheDressesLeavesHerNextGemsToTheNextOne) {
  StylishStashService& stash = PutBoxes();
  TimeManager::Instance()->AddCurrentTimeTemp(200);
  stash.AddStashGem(5);
  EXPECT_EQ(stash.GetCurrentStylishStash()->Id, 2);
  EXPECT_EQ(player().StashGem(), 5);
}

TEST_F(Interrupted, StashThatEndsBeforeHerEyesMakesRoomForTheNextOneOnceSheIsInTheLobby) {
  StylishStashService& stash = PutBoxes();
  stash.EnableStylishStash = true;
  const auto button = Open<ContestView>().DynamicButtonParent->GetInChildren<DynamicButton>();
  button->Btn->Click();
  TimeManager::Instance()->AddCurrentTimeTemp(200);
  Run(1.5f);
  EXPECT_EQ(player().StashGem(), 120) << "She can still buy what she sees.";
  screens().CloseAllView<StylishStashView>();
  Run(2.5f);
  EXPECT_EQ(stash.GetCurrentStylishStash()->Id, 2);
  EXPECT_GT(button->Time, TimeSpan::FromHours(167));
}

TEST_F(Interrupted, FundOpensTheTrackThatIsPaidForAndPaysEachRowOnce) {
  const GrowthFundController& tracks = PutFund();
  EventGrowthFundView& fund = Open<EventGrowthFundView>();
  Run(0.5f);
  TapTwice(fund.btnTier2);
  PayBelowAClosedOverlay([&] { TapTwice(fund.btnTier3); });
  EXPECT_TRUE(tracks.HasTier(2) && !tracks.HasTier(3));
  const auto row = fund.Owner().GetInChildren<GrowthFundRowView>();
  for (const auto& item : row->Items) TapTwice(item->ClaimBtn);
  EXPECT_EQ(Owed(RewardType::Coin), 200);
}

TEST_F(Interrupted, WheelKeepsTheSpinThatWasPaidForOrWatched) {
  PutWheels();
  const auto leave = [&] { screens().CloseAllView<DailyWheelView>(), Run(0.1f); };

  TapTwice(OpenWheel(DailyWheelViewModel::Type::Video).spinBtn);
  screens().GetView<RewardedFilmView>()->CloseBtn->Click();  // too early
  Run(0.5f);
  EXPECT_EQ(Owed(RewardType::Coin) + Service<UserDataService>()->GetSpinWheelCount(SpinWheelService::VideoTier), 0);
  TapTwice(screens().GetView<DailyWheelView>()->spinBtn);
  WatchFilm(leave);
  EXPECT_EQ(Service<UserDataService>()->GetSpinWheelCount(SpinWheelService::VideoTier), 1);

  TapTwice(OpenWheel(DailyWheelViewModel::Type::IAP).spinBtn);
  PayBelowAClosedOverlay(leave);
  EXPECT_EQ(Service<UserDataService>()->GetSpinWheelCount(SpinWheelService::GoldenTier), 1);
}

TEST_F(Interrupted, FilmThatOutlastsItsReelHasOpenedTheLevel) {
  using namespace Pellida::EndlessVideoEvent;
  const DateTime now = TimeManager::Instance()->CurrentTime();
  EndlessVideoTables tables;
  tables.EndlessVideoConfig = {{1, "UnlockLevel", "2"}};
  tables.EndlessVideo = {{7, "", now.AddDays(-1), now.AddHours(1)}};
  tables.EndlessVideoContent = {{1, 7, 1, 1, true, int(RewardType::Coin), 50}};
  const auto start = [&] { Make<EndlessVideoService>().SetUp(tables); };
  start();
  EndlessVideoView& reel = Open<EndlessVideoView>();
  Run(0.5f);
  TapTwice(reel.ElementGrid->Owner().GetInChildren<LadderElementView>()->ClaimBtn);
  WatchFilm([&] { TimeManager::Instance()->AddCurrentTimeTemp(2), screens().CloseAllView<EndlessVideoView>(); });
  EXPECT_EQ(player().Coin() + Owed(RewardType::Coin), 0) << "She hasn't claimed it.";
  start(), start();
  EXPECT_EQ(player().Coin() + Owed(RewardType::Coin), 50);
}

TEST_F(Interrupted, ByNoPriceWhereDevelopersCheat) {
  GameManager::DebugMode = true;
  PutBoxes();
  Open<StylishStashView>().BuyBtn->Click();
  EXPECT_EQ(Owed(RewardType::Gem), 120);
  GameManager::CheatMode = true;
  const GrowthFundController& tracks = PutFund();
  TapTwice(Open<EventGrowthFundView>().btnTier2);
  EXPECT_TRUE(tracks.HasTier(2));
  PutWheels();
  TapTwice(OpenWheel(DailyWheelViewModel::Type::IAP).spinBtn);
  EXPECT_EQ(Owed(RewardType::Coin), 100);
  EXPECT_TRUE(stall.store->Read().Purchases.empty());
}
