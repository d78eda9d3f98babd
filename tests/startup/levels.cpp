#include <gmock/gmock.h>

#include "data/db/GeneralConfig.h"
#include "data/db/Level.h"
#include "player/screens/ProfileView.h"
#include "rewards/Charge.h"
#include "rewards/PayOut.h"
#include "rewards/VideoRewardView.h"
#include "shell/TimeManager.h"
#include "shop/BoughtProduct.h"
#include "shop/ProductStoreView.h"
#include "startup/HUDView.h"
#include "startup/LevelProductViews.h"
#include "startup/LevelService.h"
#include "startup/LevelUpView.h"
#include "tests/data/CatalogueFixture.h"
#include "tests/rewards/StoredGame.h"
#include "tests/ui/RunningGame.h"

using testing::ElementsAre;

namespace {

// Levels 1 to 4 of 100 points each. Reaching one brings 10 coins for each of its number, and a product of ten times that id.
std::shared_ptr<AppDataService> FourLevels() {
  const auto catalogue = std::make_shared<AppDataService>(":memory:");
  catalogue->Connection->CreateTable<Tovani::KIV::DB::Product>();
  catalogue->Connection->CreateTable<Tovani::KIV::DB::Level>();
  catalogue->Connection->CreateTable<Tovani::KIV::DB::GeneralConfig>();
  for (int id = 1; id <= 4; ++id) {
    Tovani::KIV::DB::Level level;
    level.LevelId = id, level.TotalXp = (id - 1) * 100, level.RequireXp = 100, level.RewardCoin = id * 10;
    catalogue->Connection->Insert(level);
    Tovani::KIV::DB::Product product;
    product.ProductId = id * 10, product.UnlockLevel = id, product.Amount = 7, product.CurrencyTypeString = "Gem";
    catalogue->Connection->Insert(product);
  }
  return catalogue;
}

class Levels : public NewRegistry, public RunningGame {
 protected:
  Levels() {
    Service<AppDataService>() = catalogue;
    Service<UserDataService>() = player;
    Tovani::KIV::DB::GeneralConfig factor;
    factor.GeneralConfigId = 1, factor.Key = "XPperCashSpent", factor.Value = "0.1";
    catalogue->Connection->Insert(factor);
    player->UserData->SetSession(1);
    Service<LevelService>() = levels;
  }

  const std::shared_ptr<AppDataService> catalogue = FourLevels();
  const std::shared_ptr<UserDataService> player = std::make_shared<UserDataService>();
  const std::shared_ptr<LevelService> levels = std::make_shared<LevelService>(player);
  UserData& data = *player->UserData;
};

// She comes back with two levels to celebrate, and coins for a vote that she has never been shown.
struct KilledStart : StoredGame {
  void Fill() override {
    Service<AppDataService>() = FourLevels();
    Service<LevelService>() = std::make_shared<LevelService>(Service<UserDataService>().Get());
    Service<LevelService>()->AddXP(250);
    Owe(TransactionPlace::Vote, {{RewardType::Coin, 5}});
    Player().SetSession(2);
  }
  void Evening() {
    Open<HUDView>();
    for (Run(1); screens().GetView<IPopupView>(); Run(1)) screens().CloseAllView<IPopupView>();
    screens().CloseAllView<HUDView>();
  }
  static int Owed(const std::function<bool(const OwedReward& one)>& isOne) {
    int coins = 0;
    for (const OwedReward& one : Player().OwedRewards) coins += one.Type == RewardType::Coin && isOne(one) ? one.Amount : 0;
    return coins;
  }
};

struct Stage : UIView<BaseViewModel>, IStage {
  bool hasBackButton = true, holdsBack = true;
  int backs = 0;
  bool HasBackButton() const override { return hasBackButton; }
  void GoBack() override { ++backs; }
  bool HoldsBackLevelUps() const override { return holdsBack; }
};
const Registered<Stage> registered;

struct Panel : UIView<BaseViewModel> {};
const Registered<Panel> registeredPanel;

}  // namespace

TEST_F(Levels, ComeWithWhatIsSpent) {
  levels->AddXP(RewardType::Coin, 25);
  levels->AddXP(RewardType::Ticket, 5000);
  EXPECT_EQ(data.UserXP(), 2);
  levels->AddXP(RewardType::Coin, 980);
  EXPECT_EQ(data.UserLevel(), 2);
  EXPECT_THAT(data.OwenedProducts, ElementsAre(20));
  levels->AddXP(1'000'000);
  EXPECT_EQ(data.UserLevel(), 4);
  EXPECT_THAT(data.OwenedProducts, ElementsAre(20, 30, 40));
  EXPECT_EQ(data.UserXP(), 400);
  levels->AddXP(50);
  EXPECT_EQ(data.UserXP(), 400);

  data.SetUserLevel(9);  // the table was longer once
  EXPECT_EQ(levels->CurrentLevel()->LevelId, 4);
  EXPECT_FALSE(levels->CheckLevelUp());
}

TEST_F(Levels, PayThePriceOfAGiftThatSheHasBought) {
  const auto isGem = [](const OwedReward& owed) { return owed.Type == RewardType::Gem && owed.Amount == 7; };
  data.OwenedProducts = {20};
  levels->AddXP(200);
  EXPECT_THAT(data.OwenedProducts, ElementsAre(20, 30));
  EXPECT_EQ(std::ranges::count_if(data.OwedRewards, isGem), 1);
  EXPECT_EQ(LevelService::GiftsOf(levels->UpTo(*levels->CurrentLevel(), 2)).size(), 1u) << "Only the other one is new.";

  data.SetCoin(1000);
  ASSERT_TRUE(Charge(TransactionPlace::ProductPreview, {{RewardType::Coin, 1000}}));
  EXPECT_EQ(data.UserLevel(), 4);
  KeepBoughtProduct(*catalogue->GetProdcutByProdcutId(40), 1000);
  EXPECT_EQ(std::ranges::count_if(data.OwedRewards, isGem), 2) << "Buying it has brought the level that gives it.";
}

// After the screen that must not be disturbed: the level, what it unlocked, and the money.
TEST_F(Levels, ThatComeTogetherAreCelebratedTogether) {
  Open<HUDView>();
  Stage& stage = Open<Stage>();
  for (const int xp : {120, 130}) levels->AddXP(xp), Run(2);
  EXPECT_FALSE(screens().GetView<LevelUpView>());
  screens().CloseView(&stage.ViewModel());
  Run(1);
  ASSERT_TRUE(screens().GetView<LevelUpView>());
  const auto& rows = screens().GetView<LevelUpView>()->ViewModel().LevelUpVMList();
  EXPECT_EQ(std::pair(rows.at(0)->From, rows.at(0)->To), std::pair(1, 3));
  EXPECT_EQ(rows.at(1)->To, 20 + 30);
  std::size_t taps = 0, gifts = 0;
  for (; screens().GetView<IPopupView>(); ++taps, Run(1)) {
    if (const auto unlocked = screens().GetView<LevelUpProductView>()) gifts += unlocked->ViewModel().LevelUpProductVMList().size();
    screens().CloseAllView<IPopupView>();
  }
  EXPECT_EQ(taps, 3u);
  EXPECT_EQ(gifts, 2u);
  EXPECT_EQ(data.Coin(), 20 + 30);
}

TEST_F(Levels, AreCelebratedAtTheNextStartWhenTheGameEndsBefore) {
  Open<HUDView>();
  Open<Stage>();
  levels->AddXP(250), Run(2);
  data.SetSession(2);
  int announced = 0;
  for (const int levelBefore : {1, 0}) {  // the second time there is nothing to celebrate
    screens().CloseAllView<HUDView>(), screens().CloseAllView<IStage>();
    Open<HUDView>();
    Run(1);
    const auto celebration = screens().GetView<LevelUpView>();
    EXPECT_EQ(celebration ? celebration->ViewModel().LevelUpVMList().at(0)->From : 0, levelBefore);
    for (; screens().GetView<IPopupView>(); Run(1)) {
      announced += int(bool(screens().GetView<VideoRewardView>()));
      screens().CloseAllView<IPopupView>();
    }
  }
  EXPECT_EQ(announced, 1);
  EXPECT_EQ(data.Coin(), 20 + 30);
}

TEST_F(KilledStart, PaysEachDebtOnceAndKeepsTheMoneyOfALevelUntilItIsCelebrated) {
  KillAtAnyMoment([this] { Evening(); }, [] {
    EXPECT_EQ(Player().Coin() + Owed([](const auto&) { return true; }), 20 + 30 + 5);
    const int ofLevels = Owed([](const auto& one) { return one.Payment == LevelService::Payment; });
    EXPECT_EQ(ofLevels, Service<LevelService>()->NewLevels() > 0 ? 20 + 30 : 0);
  });
  EXPECT_EQ(Player().Coin(), 20 + 30 + 5) << "when nobody kills it";
}

TEST_F(Levels, AreTheSameInTheProfileAsInTheTopBar) {
  const ProfileView& profile = Open<ProfileView>();
  levels->AddXP(150);
  EXPECT_EQ(profile.LevelText->Value, "2");
  EXPECT_EQ(profile.LevelBar->ProgressText->Value, "50/100");
  levels->AddXP(250);
  EXPECT_EQ(profile.LevelBar->ProgressText->Value, "100/100") << "the last level is full";
}

TEST_F(Levels, AndTabsMakeRoomForTheOpenScreen) {
  const HUDView& hud = Open<HUDView>();
  const auto isThere = [](const auto& widget) { return widget->Owner().ActiveSelf(); };
  EXPECT_TRUE(isThere(hud.BottomGroup));
  Stage& stage = Open<Stage>();
  engine.Step(0);
  EXPECT_FALSE(isThere(hud.BottomGroup));
  ASSERT_TRUE(isThere(hud.BackBtn));
  Tap(*hud.BackBtn), Tap(*hud.BackBtn);
  EXPECT_EQ(stage.backs, 1) << "A double tap leads back once.";
  Run(0.5f);
  Tap(*hud.BackBtn);
  EXPECT_EQ(stage.backs, 2);
  screens().CloseView(&stage.ViewModel());
  engine.Step(0);
  engine.Step(0);
  EXPECT_TRUE(isThere(hud.BottomGroup));
  EXPECT_FALSE(isThere(hud.BackBtn));
}

// Else a tap on the tab that she has come from would do nothing.
TEST_F(Levels, AndTabsFollowADealThatLeadsToTheShop) {
  const HUDView& hud = Open<HUDView>();
  Open<ProductStoreView>();
  EXPECT_TRUE(hud.ShopToggle->IsOn());
}

// However fast she taps.
TEST_F(Levels, AndTabsHaveOneWideOneAtMost) {
  const HUDView& hud = Open<HUDView>();
  for (const auto& tab : {hud.ShopToggle, hud.ChallengeResultToggle}) {
    tab->SetOn(true);
    Run(0.1f);
  }
  Run(1);
  EXPECT_EQ(hud.ShopToggle->Get<LayoutElement>()->PreferredWidth, 0);
  EXPECT_GT(hud.ChallengeResultToggle->Get<LayoutElement>()->PreferredWidth, 0);
}

// Not over what she has open, and not before each clock has reached the day: a start that a server took for one of yesterday would be
// followed by another. An offer that has opened by itself is no reason to wait.
TEST_F(Levels, AndTabsBeginTheNewDayWhileNobodyPlays) {
  TimeManager& clock = *TimeManager::Instance();
  const auto touch = [this] { engine.Input().FingersChanged.Emit(); };
  const auto wait = [this](int seconds) { for (; seconds > 0; --seconds) engine.Step(1); };
  clock.AddCurrentTimeTemp(24 * 365 + 23);
  data.SetSession(2), data.SetLastLogInDate(clock.CurrentTime());
  const Ref<HUDView> hud = &Open<HUDView>();
  hud->ShopToggle->SetOn(true);  // on whichever tab
  Panel& panel = Open<Panel>();
  touch(), wait(3600 + 400);
  EXPECT_TRUE(hud) << "She has opened something.";
  screens().CloseView(&panel.ViewModel());
  data.SetLastLogInDate(clock.CurrentTime());
  clock.AddCurrentTimeTemp(23);
  touch(), wait(3600 - 400 + 200);
  EXPECT_TRUE(hud) << "It is just after midnight.";
  Open<Panel>();
  wait(200);
  EXPECT_FALSE(hud);
}
