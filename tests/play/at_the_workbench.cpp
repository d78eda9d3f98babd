#include <gtest/gtest.h>

#include <mutex>

#include "avatar/CharacterManager.h"
#include "challenges/CareerService.h"
#include "contest/ContestGoalView.h"
#include "data/AppDataService.h"
#include "data/db/ContestGoal.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "engine/files/DeviceLocale.h"
#include "engine/input/Input.h"
#include "engine/input/Keys.h"
#include "events/book/BookOfTreasureService.h"
#include "events/stickers/StickerGachaView.h"
#include "events/stickers/StickersService.h"
#include "events/treasure/EndlessTreasureService.h"
#include "platform/Platform.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "rewards/VideoRewardView.h"
#include "rewards/daily/DailyLoginService.h"
#include "rewards/daily/DailyLoginView.h"
#include "shell/GameManager.h"
#include "shop/DealService.h"
#include "shop/IAPPackService.h"
#include "shop/NewDealPopupView.h"
#include "shop/NotEnoughCurrencyPopupV2View.h"
#include "startup/HUDView.h"
#include "startup/LevelUpView.h"
#include "startup/TutorialPopupView.h"
#include "tests/play/Developer.h"

namespace {

using Pellida::BookOfTreasureEvent::BookOfTreasureService;
using Pellida::EndlessTreasureEvent::EndlessTreasureService;

const UserStickerData& Book() { return Player().UserStickerData(); }
template <class View>
Ref<View> Shown() { return Developer::Shown<View>(); }

struct Planned : Notifications {
  void Schedule(std::string title, std::string, DateTime) override { titles.push_back(std::move(title)); }
  void CancelPending() override {}
  void DismissShown() override {}
  std::vector<std::string> titles;
};

class Workbench : public testing::Test {
 protected:
  Workbench() {
    GameManager::DebugMode = true;
    dev.ComeBack();
    dev.Tap("Play as a guest");
    EXPECT_TRUE(dev.WaitUntil([] { return Service<CareerService>() && HasBook(); }));
    dev.PlayForDays(14);
    Restarts([this] { dev.ComeBack(); });
    dev.Remember("home");
  }
  ~Workbench() override { GameManager::DebugMode = GameManager::CheatMode = false; }

  // Until she is at home again.
  void Restarts(const std::function<void()>& act) {
    const auto before = Service<UserDataService>().Get();
    act();
    EXPECT_TRUE(dev.WaitUntil([&] { return Shown<HUDView>() && Service<UserDataService>().Get() != before; }));
    EXPECT_TRUE(dev.WaitUntil(HasBook));
  }
  static bool HasBook() { return Service<StickersService>() && Service<StickersService>()->GetTotalStickers() > 0; }

  void TryTheRecord();
  void TryEvents();
  void TryTheBook();
  void TryMoney();
  void TryTheCalendar();
  void TryTheDay();
  void TrySwitches();
  void TryTheProgram();
  void TryLetters();
  void TryTheKeys();

  Developer dev;
};

void Workbench::TryTheRecord() {
  dev.Press("sync user data", "3");
  EXPECT_EQ(Player().TEST_SYNC_DATA, 0) << "They are on their way.";
  dev.Press("Toggle skip Ads: False");
  EXPECT_TRUE(Player().IsAdsFree());
  EXPECT_EQ(dev.Label(), "Toggle skip Ads: True");
  for (const char* name : {"ad inspector", "Get Name", "Get state", "Get DownloadAssetPackAsync", "Get coreEngineAssetPacksDownloaded"}) {
    dev.Press(name);
    EXPECT_TRUE(dev.Reads("not available on this machine")) << name;
  }
}

void Workbench::TryEvents() {
  const auto stickers = Service<StickersService>().Get();
  dev.Press("cheat finiah album (album id)", "2");
  EXPECT_TRUE(stickers->IsAlbumRewardCollected(2));
  const auto treasures = [] { return Service<EndlessTreasureService>()->EndlessTreasureTobeNotified().size(); };
  const auto before = treasures();  // one, or none
  const bool isSecondOn = before == 1 && Service<EndlessTreasureService>()->EndlessTreasureTobeNotified()[0]->Id == 2;
  dev.Press("Unlock Endless Treasure (id)", isSecondOn ? "1" : "2");
  EXPECT_EQ(treasures(), before + 1);
  const int points = Book().StickerPoints;
  dev.Press("add sticker points", "250");
  EXPECT_EQ(Book().StickerPoints, points + 250);
  dev.Press("Sticker Gacha (amount)", "2");
  EXPECT_TRUE(dev.Opens<StickerGachaView>());
  UIViewController::Instance().CloseAllView<StickerGachaView>();
  dev.Press("Unlock ALL Stickers");
  EXPECT_EQ(stickers->GetTotalOwnedStickers(), stickers->GetTotalStickers());
  dev.Press("Lock All Stickers");
  EXPECT_EQ(stickers->GetTotalOwnedStickers(), 0);
  const int level = Player().UserLevel();
  dev.Press("Level up");
  EXPECT_EQ(Player().UserLevel(), level + 1);
  const auto pack = Service<IAPPackService>()->UserIAPPackObject();
  dev.Press("reNew IAP pack");
  EXPECT_TRUE(dev.WaitUntil([&] { return Service<IAPPackService>()->UserIAPPackObject() != pack; }));
}

void Workbench::TryTheBook() {
  dev.Press("added BOT Token 10");
  EXPECT_TRUE(dev.Reads("cannot save, BOT null"));
  Service<BookOfTreasureService>()->FetchBooks();
  EXPECT_TRUE(dev.WaitUntil([] { return Service<BookOfTreasureService>()->IsEnabled; }));
  const auto tokens = [] {
    const auto& record = Service<BookOfTreasureService>()->CurrentBookOfTreasure()->UserBookOfTreasure;
    return record.TempToken + record.UserToken;  // the banner makes these of those
  };
  dev.Press("added BOT Token 40");
  EXPECT_EQ(tokens(), 40);
  dev.Press("added BOT Token 80");
  EXPECT_EQ(tokens(), 120);
  Restarts([this] { dev.Press("reset BOT userdata"); });
  for (const auto& [key, text] : Player().Preferences) EXPECT_FALSE(key.starts_with("BookOfTreasure"));
  dev.Press("add Endless Treasure");
  EXPECT_GE(Service<EndlessTreasureService>()->EndlessTreasureTobeNotified().size(), 12u);
}

void Workbench::TryMoney() {
  const int gems = Player().Gem();
  dev.Press("spend");
  EXPECT_TRUE(dev.Opens<NotEnoughCurrencyPopupV2View>());
  EXPECT_GE(Player().Gem(), gems) << "Nothing is spent.";
  const auto deals = [] { return DealService::ActiveDealThemeList().size(); };
  const auto before = deals();
  dev.Press("Unlock all deals");
  EXPECT_GT(deals(), before);
  const auto goal = ContestGoalViewModel::Current();
  ASSERT_TRUE(goal);
  const int count = goal->ContestGoalInfo()->ContestCount;
  dev.Press("Fake submit challenge");
  EXPECT_EQ(goal->ContestGoalInfo()->ContestCount, count + 1);
  Player().SetTicket(0);  // there is room for more
  dev.Press("Give");
  EXPECT_TRUE(dev.Opens<VideoRewardView>());
  EXPECT_EQ(Shown<VideoRewardView>()->ViewModel().RewardElementVMList().size(), 4u);
  dev.Press("SetCurrencyToZero");
  EXPECT_EQ(Player().Coin() + Player().Gem() + Player().Ticket(), 0);
}

void Workbench::TryTheCalendar() {
  const std::string total = "Change Total DailyLogin Day", streak = "Change Continuous DailyLogin Day";
  Player().SetTotalDailyLoginDay(29), Player().SetContinuousDailyLoginDay(4);
  dev.Press(total);
  EXPECT_EQ(Player().TotalDailyLoginDay(), 0);
  EXPECT_EQ(dev.Label(), total + ": 1");
  dev.Press(streak);
  EXPECT_EQ(Player().ContinuousDailyLoginDay(), 5);
  EXPECT_EQ(dev.Label(), streak + ": 6");
  dev.Press("Reset Total DailyLogin Day");
  dev.Press("Reset Continuous DailyLogin Day");
  EXPECT_EQ(Player().ContinuousDailyLoginDay(), 0);
  for (const auto& [name, days] : {std::pair("Continuous", 1), {"DisContinuous", 3}}) {
    dev.Press(Format("Open DailyLogin Panel ({0} Login)", name));
    EXPECT_TRUE(dev.Opens<DailyLoginView>()) << name;
    EXPECT_EQ(Service<DailyLoginService>()->LastLoginDayDiff, days);
    UIViewController::Instance().CloseAllView<DailyLoginView>();
  }
}

void Workbench::TryTheDay() {
  const DateTime now = TimeManager::Instance()->CurrentTime();
  dev.Press("add day temp");
  EXPECT_EQ((TimeManager::Instance()->CurrentTime() - now).Days(), 1);
  dev.Press("Show reward");
  EXPECT_TRUE(dev.Reads("day: 0,count: 168"));
  const auto camera = CharacterManager::Instance()->OrthographicCameraSetup->Camera;
  const float depth = camera->Depth;
  dev.Press("remove Depth");
  EXPECT_EQ(camera->Depth, depth - 1);
  const int xp = Player().UserXP();
  dev.Press("Add XP");
  EXPECT_EQ(Player().UserXP(), xp + 100);
  const auto letters = Player().InBoxObjectList.size();
  dev.Press("Send Welcome Msg");
  EXPECT_EQ(Player().InBoxObjectList.size(), letters + 1);
}

void Workbench::TrySwitches() {
  const auto game = GameManager::Instance();
  dev.Press("Show Debug UI: True");
  EXPECT_FALSE(game->ShowDebugUI);
  dev.Press("Log Exception");
  EXPECT_TRUE(dev.Reads("Exception Test"));
  dev.Press("Play result animation everytime: False");
  EXPECT_TRUE(game->PlayResultAnimationEveryTime);
  dev.Press("Show owned product count");
  EXPECT_TRUE(dev.Reads(ToText(Player().OwenedProducts.size())));
  dev.Press("Show video");
  EXPECT_TRUE(dev.Opens<TutorialPopupView>());
  const auto all = std::size_t(Service<AppDataService>()->GetProductsE().Count());
  dev.Press("Unlock all products");
  EXPECT_TRUE(dev.WaitUntil([&] { return Player().OwenedProducts.size() >= all; }));
  EXPECT_TRUE(dev.Reads("from 100  count 100"));
  dev.Press("Unlock all careers: False");
  EXPECT_TRUE(game->UnlockAllCareer);
}

void Workbench::TryTheProgram() {
  dev.Press("Set Current Client Request Id");
  dev.Enter("7");
  EXPECT_EQ(Player().CurrentRequestId(), 7);
  dev.Press("Cheat Set Product Id Used");
  dev.Enter("53");
  EXPECT_TRUE(Service<UserDataService>()->HasUsed(53));
  Restarts([this] { dev.Press("Toggle All feature Lock: True"); });
  EXPECT_FALSE(Service<UserPreferenceService>()->GetBool(UserPreferenceTag::CanFeatureLock));
  dev.Press("Toggle Cheat: False");
  EXPECT_TRUE(GameManager::CheatMode);
  dev.Press("Clear Log");
  EXPECT_LT(Shown<DebugView>()->ViewModel().Logs().size(), 10u);
  dev.Press("Stop Log");
  EXPECT_EQ(dev.Label(), "Start Log");
  dev.Again();
  dev.Press("System Language");
  EXPECT_TRUE(dev.Reads(ToText(DeviceLanguage())));
  dev.Press("Send msg");
}

void Workbench::TryLetters() {
  for (const auto& [name, title] : {std::pair("Fake newsletter", "Newsletter!"), {"Fake give away", "Welcome to Quenvillard!"}}) {
    dev.Press(name);
    EXPECT_EQ(Player().InBoxObjectList.back()->Title, title);
  }
  dev.Press("Print bind");
  EXPECT_TRUE(dev.Reads("UserData_Coin"));
  dev.Press("print current view");
  EXPECT_TRUE(dev.Reads("HUDView"));
  dev.Press("Unload");
  EXPECT_TRUE(dev.Reads("nothing to unload"));
  const auto planned = std::make_shared<Planned>();
  Platform::Instance().Notifications = planned;
  dev.Press("ScheduleNotification");
  EXPECT_EQ(planned->titles, std::vector<std::string>{"Test"});
  dev.Press("Reset Collections Event Progress");
  EXPECT_TRUE(Player().UserCollectionCard.empty());
  dev.Press("Reset SpinWheel Data");
  EXPECT_TRUE(Player().UserSpinWheelList.empty());
  EXPECT_EQ(Player().LastCollectDailySpinWheelDate(), DateTime::Min());
}

void Workbench::TryTheKeys() {
  UIViewController::Instance().CloseAllView<IPopupView>();
  Engine::Instance().Input().KeyDown(Key('d'));
  EXPECT_TRUE(dev.Opens<NewDealPopupView>());
  UIViewController::Instance().CloseAllView<IPopupView>();
  Engine::Instance().Input().KeyDown(Key('l'));
  EXPECT_TRUE(dev.Opens<LevelUpView>());
}

}  // namespace

// All that it offers, in its order, on somebody who has played for two weeks.
TEST_F(Workbench, DoesWhatItSaysFromTheFirstCommandToTheLast) {
  std::mutex mutex;
  std::string errors;
  const LogHook hook([&](LogType type, std::string_view text) {
    if (type != LogType::Error && type != LogType::Exception) return;
    const std::lock_guard lock(mutex);
    errors.append(text).append("\n");
  });
  TryTheRecord(), TryEvents(), TryTheBook(), TryMoney(), TryTheCalendar(), TryTheDay(), TrySwitches(), TryTheProgram(), TryLetters();
  TryTheKeys();
  const std::lock_guard lock(mutex);
  EXPECT_EQ(errors, "a signal's handler failed: Exception Test\n");
}
