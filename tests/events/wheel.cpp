#include <gmock/gmock.h>

#include "events/wheel/DailyWheelView.h"
#include "events/wheel/SpinWheelRewardInfoView.h"
#include "player/UserDataService.h"
#include "rewards/PayOut.h"
#include "rewards/daily/DailyLoginService.h"
#include "shell/TimeManager.h"
#include "tests/FetchSettings.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"
#include "ui/UIViewController.h"

namespace {

using Type = DailyWheelViewModel::Type;

class Parasol : public RunningGame {
 protected:
  Parasol() {
    Service<UserDataService>() = std::make_shared<UserDataService>();
    Service<SpinWheelService>() = std::make_shared<SpinWheelService>();
    TimeManager::Instance()->AddCurrentTimeTemp(48);
  }
  UserDataService& player() { return *Service<UserDataService>().Get(); }
  SpinWheelService& service() { return *Service<SpinWheelService>().Get(); }
  // So many panels with 100 coins, 101, 102 and so on.
  void SetPanels(int tier, int count) {
    SpinWheelTables tables;
    for (int i = 0; i < count; ++i)
      tables.SpinWheelTierContent.push_back({.SpinWheelContentId = i, .TierLevel = tier,
                                             .RewardTypeId = int(RewardType::Coin), .Amount = 100 + i});
    service().OnLoadJsonData(std::move(tables));
  }
  DailyWheelView& OpenWheel(Type type, int tier = 0) {
    return Open<DailyWheelView>([=](auto&, auto& model) { model.Init(type, tier); });
  }
  int Owed() {
    int coins = player().UserData->Coin();
    for (const OwedReward& owed : player().UserData->OwedRewards) coins += owed.Amount;
    return coins;
  }

  NewRegistry registry;
};

}  // namespace

TEST_F(Parasol, StopsWithTheDrawnPanelUnderThePin) {
  for (int panels = 1; panels <= 12; ++panels) {
    SetPanels(4, panels);
    player().AddToSpinWheelCount(4, 1);
    DailyWheelView& view = OpenWheel(Type::Reward, 4);
    const int before = Owed();
    view.spinBtn->Clicked.Emit();
    const int target = view.ViewModel().TargetItem();
    EXPECT_EQ(Owed(), before + 100 + target) << "Hers from the first moment on.";
    Run(view.Spinner->spinDuration + 0.5f);
    EXPECT_EQ(view.Spinner->ItemUnderPin(), target);
    EXPECT_EQ(Owed(), before + 100 + target);
    UIViewController::Instance().Clear();
  }
}

TEST_F(Parasol, ShowsTheRatingThatItThanksFor) {
  for (const auto& [tier, rating] : {std::pair{4, 0.5f}, {5, 1.f}, {9, 5.f}}) {
    SetPanels(tier, 1);
    player().AddToSpinWheelCount(tier, 1);
    const StarController& stars = *OpenWheel(Type::Reward, tier).rewardStarList;
    EXPECT_EQ(stars.StarCount, std::ceil(rating));
    EXPECT_EQ(stars.StarList[0]->Owner().Child(0).Get<Image>()->FillAmount, std::min(rating, 1.f));
    UIViewController::Instance().Clear();
  }
}

TEST_F(Parasol, IsTheOneWhoseSpinAPollHasGiven) {
  for (const auto& [tier, type] : {std::pair{1, Type::Free}, {2, Type::Video}, {3, Type::IAP}, {5, Type::Reward}}) {
    SetPanels(tier, 8);
    PayOut(TransactionPlace::POLL, {{RewardType::SpinWheel, 1, tier}});
    engine.Step(0);
    const DailyWheelViewModel& wheel = screens().GetView<DailyWheelView>()->ViewModel();
    EXPECT_TRUE(wheel.SpinWheelType() == type && wheel.TierLevel() == tier && wheel.HasSpin()) << tier;
    UIViewController::Instance().Clear();
  }
}

TEST_F(Parasol, TakesOneSpinForOnePrizeWhateverBecomesOfTheScreen) {
  SetPanels(4, 8);
  player().AddToSpinWheelCount(4, 2);
  DailyWheelView& view = OpenWheel(Type::Reward, 4);
  for (int tap = 0; tap < 3; ++tap) view.spinBtn->Clicked.Emit();
  EXPECT_EQ(player().GetSpinWheelCount(4), 1);
  EXPECT_EQ(player().UserData->OwedRewards.size(), 1u);
  screens().CloseView(&view.ViewModel());
  Run(1);
  EXPECT_EQ(player().UserData->OwedRewards.size(), 1u);
  EXPECT_EQ(player().GetSpinWheelCount(4), 1);
}

TEST_F(Parasol, ComesBackForASpinThatAClientHasGiven) {
  Service<DailyLoginService>() = std::make_shared<DailyLoginService>();
  SetPanels(5, 8);
  player().AddToSpinWheelCount(5, 1);
  for (const bool isThere : {true, false}) {  // the second time it has been turned
    At<GameMoment::PlayerReturns>::Run();
    engine.Step(0);
    const auto wheel = screens().GetView<DailyWheelView>();
    ASSERT_EQ(bool(wheel), isThere);
    if (!wheel) continue;
    wheel->spinBtn->Click();
    screens().CloseView(&wheel->ViewModel());
    Run(1);
  }
}

// Which is what the list tells.
TEST_F(Parasol, PaysEachPanelEquallyOften) {
  constexpr int Turns = 100'000, Panels = 8;
  int hits[Panels] = {};
  for (int turn = 0; turn < Turns; ++turn) ++hits[DailyWheelViewModel::Draw(Panels)];
  for (const int count : hits) EXPECT_NEAR(100.0 * count / Turns, 100.0 / Panels, 0.5);
  const std::pair<int, double> told[] = {{8, 12.5}, {7, 14.29}, {6, 16.67}, {3, 33.33}, {1, 100}};
  for (const auto& [count, percent] : told) EXPECT_EQ(SpinWheelRewardElementViewModel({}, 1 / float(count)).Probability, percent);
}

TEST_F(Parasol, ShowsItsPrizesUntilATapBesideThem) {
  SetPanels(1, 8);
  const auto& list = Open<SpinWheelRewardInfoView>([](auto&, auto& prizes) { prizes.Init(SpinWheelService::FreeTier); });
  Run(1);
  const auto tapAt = [this](Vec2 at) { engine.Input().Press(at), engine.Input().Release(at), Run(1); };
  const Rect screen = list.Owner().UiRect().WorldRect();
  tapAt(screen.Center());
  EXPECT_TRUE(screens().GetView<SpinWheelRewardInfoView>());
  tapAt({screen.Center().x, screen.y + 20});
  EXPECT_FALSE(screens().GetView<SpinWheelRewardInfoView>());
}

TEST_F(Parasol, SaysWhenItCanBeTurned) {
  SetPanels(1, 8);
  DailyWheelView& view = OpenWheel(Type::Free);
  const auto says = [&](int challenges) {
    player().UserData->SetJoinedFashionChallengeCount(challenges);
    view.ViewModel().Init(Type::Free);
    return view.NextSpin->Value;
  };
  EXPECT_THAT(says(2), testing::HasSubstr("3 challenges"));
  EXPECT_THAT(says(3), testing::HasSubstr("tomorrow"));
  player().AddToSpinWheelCount(1, 1);
  EXPECT_EQ(says(3), "");
}

TEST_F(Parasol, IsFreeOnceADayForThoseWhoDress) {
  player().UserData->SetJoinedFashionChallengeCount(2);
  SetPanels(1, 8);
  EXPECT_FALSE(service().CanShowDailyWheelPanel());
  player().UserData->SetJoinedFashionChallengeCount(3);
  SetPanels(1, 8), SetPanels(1, 8);
  EXPECT_EQ(player().GetSpinWheelCount(1), 1);
  player().AddToSpinWheelCount(1, -1);
  SetPanels(1, 8);
  EXPECT_FALSE(service().CanShowDailyWheelPanel()) << "Tomorrow again.";
}

TEST_F(Parasol, IsFreeOnTheNextDayForWhoeverTurnsItAfterMidnight) {
  player().UserData->SetJoinedFashionChallengeCount(3);
  SetPanels(1, 8);
  TimeManager::Instance()->AddCurrentTimeTemp(24);
  DailyWheelView& view = OpenWheel(Type::Free);
  view.spinBtn->Clicked.Emit();
  EXPECT_EQ(player().GetSpinWheelCount(1), 0);
  SetPanels(1, 8);  // the game begins anew
  EXPECT_EQ(player().GetSpinWheelCount(1), 1);
}

TEST_F(Parasol, IsOfferedOnceItsPanelsAreHere) {
  FetchSettings(engine);
  bool isDone = false;
  service().DownloadJson([&] { isDone = true; });
  EXPECT_FALSE(service().IsEnable());
  EXPECT_TRUE(RunUntil([&] { return isDone; }));
  EXPECT_TRUE(service().IsEnable());
}

TEST_F(Parasol, StaysTheSameUntilItHasStopped) {
  SpinWheelTables tables;
  tables.SpinWheelTier.push_back({.TierLevel = SpinWheelService::GoldenTier, .SKU = "wheel_golden_2.99"});
  tables.SpinWheelTierContent.push_back({.SpinWheelContentId = 1, .TierLevel = SpinWheelService::FreeTier,
                                         .RewardTypeId = int(RewardType::Coin), .Amount = 100});
  service().OnLoadJsonData(std::move(tables));
  player().AddToSpinWheelCount(SpinWheelService::FreeTier, 1);
  DailyWheelView& view = OpenWheel(Type::Free);
  view.spinBtn->Clicked.Emit();
  view.closeBtn->Clicked.Emit();
  Run(1);
  EXPECT_FALSE(screens().GetView<DailyWheelView>());
  EXPECT_EQ(Owed(), 100);
}

TEST_F(Parasol, OffersTheGoldenOneOnTheWayOutWhileItIsSoldOrBought) {
  const struct { bool isSold; int bought; bool isOffered; } cases[] = {{false, 0, false}, {true, 0, true}, {false, 1, true}};
  for (const auto& test : cases) {
    SpinWheelTables tables;
    if (test.isSold) tables.SpinWheelTier.push_back({.TierLevel = SpinWheelService::GoldenTier, .SKU = "wheel_golden_2.99"});
    service().OnLoadJsonData(std::move(tables));
    player().AddToSpinWheelCount(SpinWheelService::GoldenTier, test.bought);
    OpenWheel(Type::Free).closeBtn->Clicked.Emit();
    Run(1);
    EXPECT_EQ(bool(screens().GetView<DailyWheelView>()), test.isOffered);
    UIViewController::Clear();
  }
}
