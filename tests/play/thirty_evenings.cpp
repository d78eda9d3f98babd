#include <gtest/gtest.h>

#include <algorithm>
#include <iostream>

#include "core/extensions/CollectionExtensions.h"
#include "data/db/Deal.h"
#include "data/db/DealTheme.h"
#include "engine/files/Content.h"
#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/loop/MainThread.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "events/wheel/DailyWheelView.h"
#include "platform/FileRemoteConfig.h"
#include "platform/Platform.h"
#include "player/UserDataService.h"
#include "player/screens/NewGameView.h"
#include "shell/GameManager.h"
#include "shell/MainScene.h"
#include "shell/TimeManager.h"
#include "shop/DealService.h"
#include "startup/HUDView.h"
#include "startup/LevelService.h"
#include "tests/StepWhenAnswered.h"
#include "tests/play/LocalServer.h"
#include "ui/UIViewController.h"

namespace {

using Screens = std::vector<std::string>;

constexpr int Evenings = 30, Week = 7;
constexpr float FrameSeconds = 0.1f, Patience = 60;
const DateTime FirstEvening = DateTime::Of(2027, 1, 4, 19);

// The settings as they are on that evening.
struct SettingsOfTheDay : RemoteConfig {
  DateTime Evening = FirstEvening;
  void Fetch(std::function<void(Fetched)> onFetched) override {
    MainThread::Post([day = Evening, onFetched] { onFetched(FileRemoteConfig::Read(ContentFile("remote_config.json"), day)); });
  }
};

// The whole game, evening after evening. Nobody looks at it, so nothing is drawn.
class ThirtyStarts : public testing::Test {
 protected:
  ThirtyStarts() {
    Platform::Instance().RemoteConfig = settings_;
    UIViewController::Clear();
    ::Screen::SetSize({1080, 2340});
    GameManager::OpenFirstScreen = [] { UIViewController::Instance().LoadView<NewGameView>(); };
    BuildMainScene();
    EXPECT_TRUE(PlayUntil([] { return bool(Shown<NewGameView>()); }));
    Shown<NewGameView>()->ViewModel().SignInAnonymous();
    EXPECT_TRUE(PlayUntil([] { return bool(Shown<HUDView>()); }));
  }
  ~ThirtyStarts() override {
    GameManager::OpenFirstScreen = nullptr;
    Platform::Instance().RemoteConfig = usualSettings_;
  }

  // What came by itself on each evening, before she could tap "Dress her".
  std::vector<Screens> Live(bool pays, int evenings = Evenings) {
    std::vector<Screens> all;
    for (int evening = 1; evening <= evenings; ++evening) {
      if (evening > 1) ComeBack(Tomorrow());
      all.push_back(ClearTheWay());
      std::cout << settings_->Evening.ToString().substr(0, 10) << "  " << CollectionExtensions::ListToString(all.back()) << std::endl;
      DressPeople();
      if (pays && evening % Week == 0) Buy();
      ClearTheWay();
    }
    return all;
  }

  template <class View>
  static Ref<View> Shown() { return UIViewController::Instance().GetView<View>(); }

  DateTime Tomorrow() const { return settings_->Evening.AddDays(1); }
  void ComeBack(DateTime evening) {
    settings_->Evening = evening;
    GameManager::Instance()->Restart();
    EXPECT_TRUE(PlayUntil([] { return !Shown<HUDView>(); }));
    EXPECT_TRUE(PlayUntil([] { return bool(Shown<HUDView>()); }));
  }
  void StayUntil(DateTime evening) { settings_->Evening = evening, isClockSet_ = false; }
  void TouchNothing(int minutes) { for (int second = 0; second < 60 * minutes; ++second) Frame(1); }
  void Tap(const Component& widget) {
    const Vec2 at = widget.Owner().UiRect().WorldRect().Center();
    engine_.Input().Press(at), engine_.Input().Release(at);
  }
  static void DressPeople() {
    constexpr int Looks = 6, Experience = 320;
    UserData& player = *Service<UserDataService>()->UserData;
    player.SetJoinedFashionChallengeCount(player.JoinedFashionChallengeCount() + Looks);
    Service<LevelService>()->AddXP(Experience);
  }
  static void Buy() {
    const auto offers = DealService::ActiveDealThemeList();
    ASSERT_FALSE(offers.empty());
    DealService::Give(*offers.front()->DealList().front());
  }

  // One screen after the other, until nothing has come for a while.
  Screens ClearTheWay() {
    constexpr int FramesOfClosing = 20, QuietFrames = 30;
    Screens names;
    for (int quiet = 0; quiet < QuietFrames; ++quiet) {
      Frame();
      const auto screen = InTheWay();
      if (!screen) continue;
      names.push_back(NameOfScreen(*screen));
      Leave(*screen);
      for (quiet = 0; quiet < FramesOfClosing; ++quiet) Frame();
      quiet = 0;
    }
    return names;
  }
  Ref<BaseView> InTheWay() {
    const auto texts = engine_.Scene().GetAllInChildren<Text>(false);
    const auto dress = std::ranges::find(texts, "Dress her", [](const auto& text) { return text->Value; });
    if (dress == texts.end()) return nullptr;
    const auto hit = engine_.Ui().GraphicAt((*dress)->Owner().UiRect().WorldRect().Center());
    if (!hit || hit->Owner().IsBelow((*dress)->Owner().GetInParents<Button>()->Owner())) return nullptr;
    const auto screens = UIViewController::Instance().GetViewList<BaseView>();
    const auto over = std::ranges::find_if(screens, [&](const auto& screen) { return hit->Owner().IsBelow(screen->Owner()); });
    return over == screens.end() ? nullptr : *over;
  }
  static std::string NameOfScreen(const BaseView& screen) {
    const auto wheel = dynamic_cast<const DailyWheelView*>(&screen);
    const bool isSold = wheel && wheel->ViewModel().SpinWheelType() == DailyWheelViewModel::Type::IAP;
    return isSold ? "golden wheel" : screen.Owner().Name();
  }
  // By its own way out, which may lead to something else.
  static void Leave(BaseView& screen) {
    const auto buttons = screen.Owner().GetAllInChildren<Button>(false);
    for (const char* name : {"closeBtn", "CloseBtn", "BackBtn", "CPCollectBtn"})
      for (const auto& button : buttons)
        if (button->Owner().Name() == name) return button->Click();
    UIViewController::Instance().CloseView(screen.ViewModelBase());
  }

  void Frame(float seconds = FrameSeconds) { StepWhenAnswered(engine_, seconds); }
  void SetClock() {
    TimeManager& clock = *TimeManager::Instance();
    const bool isKnown = clock.CurrentTimeProvider != TimeProvider::NONE;  // or the game has just begun
    if (std::exchange(isClockSet_, isKnown) || !isKnown) return;
    clock.AddCurrentTimeTemp(int((settings_->Evening - clock.CurrentTime()).TotalHours()));
  }
  bool PlayUntil(const std::function<bool()>& isSo) {
    for (float waited = 0; !isSo() && waited < Patience; waited += FrameSeconds) Frame();
    return isSo();
  }

  LocalServer server_;
  Engine engine_;
  const std::shared_ptr<SettingsOfTheDay> settings_ = std::make_shared<SettingsOfTheDay>();
  const std::shared_ptr<RemoteConfig> usualSettings_ = Platform::Instance().RemoteConfig;
  bool isClockSet_ = false;
  const Connection clock_ = engine_.InputPhase.Connect([this] { SetClock(); });  // as soon as a game has its time
};

bool IsOffer(const std::string& screen) {
  constexpr std::string_view offers[] = {"golden wheel", "EndlessTreasureView", "IAPPackView", "DealInfoPopupView"};
  return std::ranges::find(offers, screen) != std::end(offers);
}

// After the calendar and its gifts.
void ExpectOneOfferAtMost(const std::vector<Screens>& evenings) {
  for (std::size_t i = 1; i < evenings.size(); ++i) {
    SCOPED_TRACE(i + 1);
    const auto& screens = evenings[i];
    ASSERT_FALSE(screens.empty());
    EXPECT_EQ(screens.front(), "DailyLoginView");
    const auto offers = std::ranges::count_if(screens, IsOffer);
    EXPECT_LE(offers, 1);
    EXPECT_TRUE(offers == 0 || IsOffer(screens.back()));
  }
}

// The calendar, its gift and the free wheel. Larger gifts and offers have evenings of their own.
void ExpectFewScreens(const std::vector<Screens>& evenings) {
  constexpr int UsualScreens = 3, UsualEvenings = 18;
  EXPECT_GE(std::ranges::count_if(evenings, [](const auto& screens) { return screens.size() <= UsualScreens; }), UsualEvenings);
  ExpectOneOfferAtMost(evenings);
}

}  // namespace

TEST_F(ThirtyStarts, LeadToADressWhoeverNeverPays) { ExpectFewScreens(Live(false)); }
TEST_F(ThirtyStarts, LeadToADressWhoeverPaysEachWeek) { ExpectFewScreens(Live(true)); }

// On days that have an offer of their own.
TEST_F(ThirtyStarts, BringNobodyTheOffersThatSheHasMissed) {
  std::vector<Screens> evenings = Live(false, 3);
  for (const auto& [month, day] : {std::pair(2, 3), {3, 9}, {4, 17}, {5, 24}})
    ComeBack(DateTime::Of(2027, month, day, 19)), evenings.push_back(ClearTheWay());
  ExpectOneOfferAtMost(evenings);
}

// Nobody who plays is led away. Whoever comes back finds what a start would have brought.
TEST_F(ThirtyStarts, ComeByThemselvesWhereTheGameIsLeftOpen) {
  Live(false, 2);
  StayUntil(Tomorrow());
  const auto hud = Shown<HUDView>();
  for (int times = 0; times < 3; ++times) TouchNothing(4), Tap(*hud->EnterChallengeToggle);
  ASSERT_TRUE(hud);
  TouchNothing(6);
  ASSERT_FALSE(hud);
  ASSERT_TRUE(PlayUntil([] { return bool(Shown<HUDView>()); }));
  EXPECT_EQ(ClearTheWay().front(), "DailyLoginView");

  const auto next = Shown<HUDView>();
  Tap(*next->CoinBtn);
  StayUntil(Tomorrow());
  TouchNothing(6);
  EXPECT_TRUE(next) << "The treasury is open.";
}
