#include <gmock/gmock.h>

#include "data/AppDataService.h"
#include "data/db/Category.h"
#include "data/db/Product.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "platform/HouseFilms.h"
#include "platform/Platform.h"
#include "rewards/AdMobService.h"
#include "player/UserDataService.h"
#include "rewards/AdRewardsView.h"
#include "rewards/RewardedFilmView.h"
#include "rewards/VideoGiftView.h"
#include "rewards/daily/DailyRewardsView.h"
#include "shell/SoundManager.h"
#include "shell/StatisticsService.h"
#include "shell/TimeManager.h"
#include "tests/FetchSettings.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"

using namespace Tovani::KIV::DB;

namespace {

// Films of the House, of which some can't be had or shown.
struct BrokenFilms : HouseFilms {
  int loadsToFail = 0;
  bool canShow = true;
  void Load(Done loaded, Failed failed) override { loadsToFail-- > 0 ? failed("no film") : loaded(); }
  void Show(const Showing& showing) override { canShow ? HouseFilms::Show(showing) : showing.failed("torn"); }
};

class Films : public RunningGame {
 protected:
  Films() {
    Platform::Instance().RewardedFilms = films;
    SoundManager::Instance()->CanPlaySound = true;
    Service<AdMobService>()->Init();
    WaitForFilm();
  }
  ~Films() override { Platform::Instance().RewardedFilms = std::make_shared<HouseFilms>(); }
  bool WaitForFilm() { return RunUntil([] { return Service<AdMobService>()->CanShowRewardAd(); }); }
  void Watch() {
    Service<AdMobService>()->ShowRewardedAd([this] { ++earned; });
    Run(0.5f);
  }
  Ref<RewardedFilmView> Film() { return screens().GetView<RewardedFilmView>(); }

  NewRegistry registry;
  std::shared_ptr<BrokenFilms> films = std::make_shared<BrokenFilms>();
  int earned = 0;
};

}  // namespace

TEST_F(Films, PayThoseWhoWatchThemToTheEnd) {
  std::vector<std::string> events;
  struct Listener : Mortal {} listener;
  Service<StatisticsService>()->Bind<&StatisticsService::EventName>(&listener, [&](const std::string& name) { events.push_back(name); });
  Watch();
  ASSERT_TRUE(Film());
  EXPECT_FALSE(SoundManager::Instance()->CanPlaySound);
  Tap(*Film()->CloseBtn);
  Run(0.5f);
  EXPECT_FALSE(Film());
  EXPECT_EQ(earned, 0);
  EXPECT_TRUE(SoundManager::Instance()->CanPlaySound);

  Watch();
  engine.Pause(true);
  for (int i = 0; i < 100; ++i) Film()->ViewModel().OnViewUpdate();
  ASSERT_TRUE(Film()) << "Nobody has seen it.";
  engine.Pause(false);
  while (Film()) Film()->ViewModel().OnViewUpdate();
  EXPECT_TRUE(WaitForFilm()) << "The next one is ready.";
  EXPECT_EQ(earned, 1);
  EXPECT_THAT(events, testing::ElementsAre("AdStart", "AdSkip", "AdOffer", "AdStart", "AdComplete", "AdOffer"));
}

TEST_F(Films, BringGemsFiveTimesADay) {
  const auto player = std::make_shared<UserDataService>();
  Service<UserDataService>() = player;
  VideoGiftView& part = Open<VideoGiftView>();
  VideoGiftViewModel& gift = part.ViewModel();
  for (const char* left : {"5 / 5", "4 / 5", "3 / 5", "2 / 5", "1 / 5"}) {
    gift.Refresh();
    EXPECT_TRUE(gift.IsThere());
    EXPECT_EQ(gift.Text(), left);
    gift.OnBtnClicked();
    Run(0.5f);
    while (Film()) Film()->ViewModel().OnViewUpdate();
    WaitForFilm();
  }
  EXPECT_FALSE(part.VideoGiftBtn->Interactable);
  int gems = 0;
  for (const OwedReward& owed : player->UserData->OwedRewards) gems += owed.Amount;
  EXPECT_EQ(gems, 100);

  UserDataService::SetWatchAdsDate(DateTime::Now().AddDays(-1), "LastWatchGiftBtnAdsDate");  // she has left the lobby open
  Run(1.1f);
  EXPECT_EQ(part.VideoGiftBtnText->Value, "Ready");
  EXPECT_TRUE(part.VideoGiftBtn->Interactable);
}

// After the third one the next comes with the next day.
TEST_F(Films, BringGemsInTheShopThreeTimesADay) {
  const auto player = std::make_shared<UserDataService>();
  Service<UserDataService>() = player;
  player->UserData->SetIsAdsFree(true);
  FetchSettings(engine);
  const auto wait = [](int hours) { TimeManager::Instance()->AddCurrentTimeTemp(hours); };
  wait(34 - TimeManager::Instance()->CurrentTime().Hour());  // it is ten
  AdRewardsViewModel shop;
  shop.Init();
  for (int film = 1; film <= 3; ++film, wait(1)) {
    ASSERT_TRUE(shop.IsFulfilledTime()) << film;
    shop.OnCollectBtnClicked();
    EXPECT_FALSE(shop.IsFulfilledTime()) << film;
    EXPECT_EQ(player->UserData->LastCollectAdsGemDate().ticks % TimeSpan::TicksPerSecond, 0);
  }
  wait(10);
  EXPECT_FALSE(shop.IsFulfilledTime());
  wait(1);
  EXPECT_TRUE(shop.IsFulfilledTime());
}

// The one for the day's allowance may come late, and go to another gift, while the shop is open.
TEST_F(Films, AreOfferedInTheShopWhileThereIsOne) {
  Service<UserDataService>() = std::make_shared<UserDataService>();
  Service<UserDataService>()->LogFirstStat(ToText(StatisticsService::FirstStat::Collected_Daily_Reward));
  TimeManager::Instance()->AddCurrentTimeTemp(48);
  const DailyRewardsView& allowance = Open<DailyRewardsView>();
  EXPECT_TRUE(allowance.DailyRewardsBtn->Interactable);
  Watch();
  Run(1.1f);
  EXPECT_FALSE(allowance.DailyRewardsBtn->Interactable);
  screens().CloseView(&Film()->ViewModel());
  WaitForFilm();
  Run(1.1f);
  EXPECT_TRUE(allowance.DailyRewardsBtn->Interactable);
}

TEST_F(Films, ShowTheOnlyPieceThatIsForSale) {
  const auto catalogue = std::make_shared<AppDataService>(":memory:");
  Service<AppDataService>() = catalogue;
  catalogue->Connection->CreateTable<Category>();
  catalogue->Connection->CreateTable<Product>();
  Category coats;
  coats.CategoryId = 4, coats.MetaCategoryId = 1;
  catalogue->Connection->Insert(coats);
  Product coat;
  coat.ProductId = 7, coat.CategoryId = 4;
  catalogue->Connection->Insert(coat);
  coat.ProductId = 8, coat.IsHidden = true;
  catalogue->Connection->Insert(coat);
  for (int i = 0; i < 20; ++i) {
    RewardedFilmViewModel film;
    film.Init({});
    ASSERT_TRUE(film.Piece());
    EXPECT_EQ(film.Piece()->ProductId, 7);
  }
}

TEST_F(Films, OneThatCannotBeShownTakesNothingAway) {
  films->canShow = false;
  films->loadsToFail = 1;
  Watch();
  EXPECT_EQ(earned, 0);
  EXPECT_TRUE(SoundManager::Instance()->CanPlaySound);
  EXPECT_FALSE(Service<AdMobService>()->CanShowRewardAd());
  EXPECT_TRUE(WaitForFilm()) << "It was asked for again.";
}
