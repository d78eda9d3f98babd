#include "rewards/daily/DailyLoginService.h"

#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "data/AppDataService.h"
#include "data/db/Product.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "engine/files/Content.h"
#include "events/wheel/DailyWheelView.h"
#include "player/UserDataService.h"
#include "rewards/BuyProductCompletePopupView.h"
#include "rewards/daily/DailyLoginTables.h"
#include "rewards/daily/DailyLoginView.h"
#include "shell/TimeManager.h"
#include "shell/VFXManager.h"
#include "tests/FetchSettings.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"

namespace {

class Calendar : public RunningGame {
 protected:
  Calendar() {
    Service<UserDataService>() = std::make_shared<UserDataService>();
    Service<DailyLoginService>() = std::make_shared<DailyLoginService>();
    DailyLoginFile file;
    JsonText(ReadWholeFile(ContentFile("daily_login.json")).value()).Root().Read(file);
    calendar = file.daily_login;
  }
  UserData& player() { return *Service<UserDataService>()->UserData; }
  DailyLoginService& service() { return *Service<DailyLoginService>().Get(); }
  void ComeBackAfter(int days) {
    service().LastLoginDayDiff = days;
    service().Setup(calendar);
  }
  std::size_t GiftsPaid() { return player().OwedRewards.size() + player().OwenedProducts.size(); }

  NewRegistry registry;
  DailyLogin calendar;
};

}  // namespace

TEST_F(Calendar, PaysADayAfterTheOtherAndBeginsAgainAfterAGap) {
  // days since the last gift, collected days, all days; the day that is paid, the gifts, both counts afterwards
  const struct { int gap, streak, total, paid; std::size_t gifts; int nextStreak, nextTotal; } cases[] = {
      {999, 0, 0, 1, 1, 1, 1}, {1, 3, 3, 4, 1, 4, 4}, {2, 4, 9, 1, 1, 1, 10}, {1, 6, 6, 7, 2, 0, 7},
      {1, 0, 7, 1, 3, 1, 8}, {1, 1, 29, 2, 4, 2, 0}};
  for (const auto& test : cases) {
    player().OwedRewards.clear(), player().OwenedProducts.clear();
    player().SetContinuousDailyLoginDay(test.streak), player().SetTotalDailyLoginDay(test.total);
    ComeBackAfter(test.gap);
    EXPECT_TRUE(service().ShowDailyLoginPanel);
    EXPECT_EQ(service().Today(), test.paid);
    service().GetRewards();
    EXPECT_EQ(GiftsPaid(), test.gifts) << test.gap << " " << test.total;
    EXPECT_EQ(player().ContinuousDailyLoginDay(), test.nextStreak);
    EXPECT_EQ(player().TotalDailyLoginDay(), test.nextTotal);
    EXPECT_FALSE(service().ShowDailyLoginPanel);
  }
}

TEST_F(Calendar, GoesOnAfterADayThatBeganWhileShePlayed) {
  FetchSettings(engine);
  const auto start = [this] {
    bool isHere = false;
    service().DownloadJson([&] { isHere = true; });
    EXPECT_TRUE(RunUntil([&] { return isHere; }));
    return service().Today();
  };
  const auto visit = [&] {
    const int day = start();
    service().GetRewards();
    return day;
  };
  const auto leave = [](int days) {
    Service<DailyLoginService>() = std::make_shared<DailyLoginService>();
    TimeManager::Instance()->AddCurrentTimeTemp(24 * days);
  };
  EXPECT_EQ(visit(), 1);
  TimeManager::Instance()->AddCurrentTimeTemp(24);
  Run(1.1f);
  leave(1);
  EXPECT_EQ(visit(), 2);
  leave(2);
  EXPECT_EQ(start(), 1);
  leave(0);
  EXPECT_EQ(visit(), 1) << "The missed day was forgiven at the second start.";
}

// What she got yesterday stays as it was.
TEST_F(Calendar, PaysButtonsForASampleThatSheHas) {
  player().SetUserStickerData({{1, 2}});
  player().SetContinuousDailyLoginDay(1);
  ComeBackAfter(1);
  const std::vector<RewardData> week[] = {{{RewardType::Sticker, 3, 1}}, {{RewardType::StickerPoint, 3}}, {{RewardType::Sticker, 3, 3}}};
  for (int day = 1; day <= 3; ++day) EXPECT_EQ(service().DayReward(day), week[day - 1]) << day;
}

TEST_F(Calendar, IsOnlyOfferedWhenADayHasPassedAndEachDayPaysSomething) {
  ComeBackAfter(0);
  EXPECT_FALSE(service().ShowDailyLoginPanel);
  calendar.day3SetId = 4711;
  ComeBackAfter(1);
  EXPECT_FALSE(service().ShowDailyLoginPanel);
  const DateTime evening = *DateTime::Parse("2027-01-01 23:59:00"), morning = *DateTime::Parse("2027-01-02 00:01:00");
  EXPECT_EQ(DailyLoginService::DayDiff(evening, morning), 1);
  EXPECT_EQ(DailyLoginService::DayDiff(morning, evening), -1);
}

TEST_F(Calendar, IsTheOneThatCameWithTheGameWhenTheFileNamesNone) {
  calendar = {};
  ComeBackAfter(1);
  EXPECT_TRUE(service().ShowDailyLoginPanel);
  service().GetRewards();
  EXPECT_EQ(GiftsPaid(), 1u);
}

TEST_F(Calendar, SendsATrailFromEachGiftOfADay) {
  calendar.day7SetId = {8, 8};
  for (const int day : {1, 7}) {
    player().SetContinuousDailyLoginDay(day - 1);
    ComeBackAfter(1);
    const auto& opened = Open<DailyLoginView>().ViewModel();
    std::size_t trails = 0;
    for (int moment = 0; moment < 100; ++moment) {
      Run(0.05f);
      trails = std::max(trails, VFXManager::Instance()->overlayCanvas->Owner().GetAllInChildren<AnchorPositionAnimation>(false).size());
    }
    EXPECT_EQ(trails, day == 7 ? 2u : 1u);
    screens().CloseView(&opened);
    Run(1);
  }
}

TEST_F(Calendar, PaysOnceHoweverOftenItIsTapped) {
  ComeBackAfter(1);
  DailyLoginView& view = Open<DailyLoginView>();
  Run(4);
  EXPECT_TRUE(view.DailyBlock.at(0)->Tick->ActiveSelf()) << "The tag has fallen.";
  const Vec2 claim = view.ClaimBtn->Owner().UiRect().WorldRect().Center();
  for (int tap = 0; tap < 3; ++tap) engine.Input().Press(claim), engine.Input().Release(claim);
  Run(1);
  EXPECT_EQ(GiftsPaid(), 1u);
  EXPECT_EQ(player().TotalDailyLoginDay(), 1);
}

TEST_F(Calendar, ComesBeforeTheFreeSpinOfTheDay) {
  ComeBackAfter(1);
  Service<SpinWheelService>() = std::make_shared<SpinWheelService>();
  Service<SpinWheelService>()->SetIsEnable(true);
  Service<UserDataService>()->AddToSpinWheelCount(SpinWheelService::FreeTier, 1);
  At<GameMoment::PlayerReturns>::Run();
  EXPECT_TRUE(screens().GetView<DailyLoginView>());
  EXPECT_FALSE(screens().GetView<DailyWheelView>());
  screens().CloseAllView<DailyLoginView>();
  Run(1);
  EXPECT_TRUE(screens().GetView<DailyWheelView>());
}

// A card's number is no piece of clothing.
TEST_F(Calendar, AnnouncesOnlyTheClothesOfAMilestone) {
  const auto catalogue = std::make_shared<AppDataService>(":memory:");
  Service<AppDataService>() = catalogue;
  catalogue->Connection->CreateTable<Tovani::KIV::DB::Product>();
  Tovani::KIV::DB::Product dress;
  dress.ProductId = 5;
  catalogue->Connection->Insert(dress);
  calendar.dailyLoginRewardSet.push_back({101, "CollectionCard", 2, 5});
  calendar.dailyLoginRewardSet.push_back({102, "Product", 1, 5});
  for (const int set : {101, 102}) {
    calendar.totalDay8SetId = {set};
    player().SetTotalDailyLoginDay(7);
    ComeBackAfter(1);
    const auto& opened = Open<DailyLoginView>().ViewModel();
    bool isAnnounced = false;
    for (int second = 0; second < 8; ++second) Run(1), isAnnounced |= bool(screens().GetView<BuyProductCompletePopupView>());
    EXPECT_EQ(isAnnounced, set == 102) << set;
    screens().CloseView(&opened);
    Run(1);
  }
}
