#include <gtest/gtest.h>

#include <deque>
#include <mutex>
#include <random>
#include <set>
#include <thread>

#include "base/Log.h"
#include "engine/input/Input.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "tests/play/Person.h"

namespace {

constexpr float FrameSeconds = 0.1f;
constexpr int FramesForATap = 10, TapsInHalfAnHour = 1800;
constexpr int Memory = 120, FewestThings = 3;

using Widget = Ref<Selectable>;

Vec2 PlaceOf(const Widget& widget) { return widget->Owner().UiRect().WorldRect().Center(); }

std::string NameOf(const Widget& widget) {
  std::string name = widget->Name();
  for (Object* above = widget->Owner().Parent(); above && above->Parent(); above = above->Parent()) name = above->Name() + "/" + name;
  return name;
}

// What a finger can use.
std::vector<Widget> Reachable() {
  std::vector<Widget> found;
  for (const auto& widget : Engine::Instance().Scene().GetAllInChildren<Selectable>(false)) {
    const Vec2 at = PlaceOf(widget);
    if (widget->Name() == "SettingBtn") continue;  // she would sign out before she has seen anything
    if (!widget->IsInteractable() || !Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(at)) continue;
    const auto hit = Engine::Instance().Ui().GraphicAt(at);
    if (hit && hit->Owner().IsBelow(widget->Owner())) found.push_back(widget);
  }
  return found;
}

// On the widget and close by it.
std::set<int> NumbersAround(const Widget& widget) {
  Object* around = &widget->Owner();
  for (int level = 0; level < 2 && around->Parent(); ++level) around = around->Parent();
  std::set<int> numbers;
  for (const auto& text : around->GetAllInChildren<Text>(false)) {
    int number = 0;
    for (const char c : text->Value + " ") {
      if (c >= '0' && c <= '9') number = number % 100000000 * 10 + (c - '0');
      else if (c != ',') numbers.insert(std::exchange(number, 0));
    }
  }
  return numbers;
}

// A child who can't read taps whatever she sees.
class Child {
 public:
  explicit Child(Person& host) : host_(host) {}

  void Play(int taps) {
    for (int i = 0; i < taps && !testing::Test::HasFailure(); ++i) {
      random_() % 8 == 0 ? Drag() : Tap();
      CheckThatItGoesOn();
      CheckLog();
    }
    if (!testing::Test::HasFailure()) return;
    host_.Remember("at the end");
    std::string told;
    for (const std::string& one : lately_) told += "\n  " + one;
    ADD_FAILURE() << "The last taps:" << told;
  }

 private:
  Vec2 Anywhere() { return {float(random_() % 1080), float(random_() % 2340)}; }

  // While something loads, or a lesson wants her turned, there is nothing to tap for a while.
  std::vector<Widget> Find() {
    std::vector<Widget> widgets;
    EXPECT_TRUE(host_.WaitUntil([&] {
      widgets = Reachable();
      if (widgets.empty()) Drag();
      return !widgets.empty();
    })) << "Nothing reacts any more.";
    return widgets;
  }

  void Tap() {
    const auto widgets = Find();
    if (widgets.empty()) return;
    const Widget chosen = widgets[random_() % widgets.size()];
    const Vec2 at = PlaceOf(chosen);
    prices_ = NumbersAround(chosen);
    lately_.push_back(NameOf(chosen));
    if (lately_.size() > Memory) lately_.pop_front();
    Engine::Instance().Input().Press(at);
    Run(1);
    Engine::Instance().Input().Release(at);
    Run(FramesForATap - 1);
  }

  void Drag() {
    Vec2 finger = Anywhere();
    const auto touched = Engine::Instance().Ui().GraphicAt(finger);
    const Widget button = touched ? touched->Owner().GetInParents<Selectable>() : nullptr;
    prices_ = button ? NumbersAround(button) : std::set<int>();  // a finger that hardly moves has tapped it
    const Vec2 step = (Anywhere() - finger) * 0.1f;
    Engine::Instance().Input().Press(finger);
    for (int i = 0; i < FramesForATap; ++i, finger = finger + step) Engine::Instance().Input().Move(finger), Run(1);
    Engine::Instance().Input().Release(finger);
    Run(1);
  }

  void Run(int frames) {
    for (; frames > 0; --frames) {
      Engine::Instance().Step(FrameSeconds);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));  // the server wants to answer
      CheckMoney();
    }
  }

  // A veil, a dead end and a loading sign without end leave her with one or two things to tap.
  void CheckThatItGoesOn() {
    const std::set<std::string> things(lately_.begin(), lately_.end());
    EXPECT_TRUE(lately_.size() < Memory || things.size() >= FewestThings) << "There is no way on.";
  }

  void CheckMoney() {
    const auto service = Service<UserDataService>().Get();
    const auto player = service ? service->UserData : nullptr;
    if (!player) return;
    const std::array money{player->Coin(), player->Gem(), player->Ticket()};
    const auto before = std::exchange(money_, money);
    if (std::exchange(player_, player) != player) return;
    for (std::size_t i = 0; i < money.size(); ++i) {
      const int paid = before[i] - money[i];
      EXPECT_TRUE(paid <= 0 || prices_.contains(paid)) << paid << " went without a price.";
    }
  }

  void CheckLog() {
    const std::scoped_lock lock(mutex_);
    EXPECT_EQ(error_, "");
  }

  Person& host_;
  std::mt19937 random_{7};
  std::deque<std::string> lately_;
  std::set<int> prices_;
  std::array<int, 3> money_{};
  std::shared_ptr<UserData> player_;
  std::mutex mutex_;
  std::string error_;  // of a callback that failed
  LogHook log_{[this](LogType type, std::string_view text) {
    const std::scoped_lock lock(mutex_);
    const bool isOfMachine = text.starts_with("keeping a secret");  // it has no keyring
    if (type == LogType::Exception && !isOfMachine && error_.empty()) error_ = text;
  }};
};

}  // namespace

TEST(RandomTaps, FromTheFirstLessonsOn) {
  Person ann;
  ann.Tap("Play as a guest");
  Child(ann).Play(TapsInHalfAnHour);
}

// All lessons are learned, and there is money to spend.
TEST(RandomTaps, OnALaterEvening) {
  Person ann;
  ann.PlayFirstStage();
  if (HasFatalFailure()) return;
  UserDataService& player = *Service<UserDataService>().operator->();
  for (const auto& [stat, name] : EnumValues<StatisticsService::FirstStat>::Entries) player.LogFirstStat(std::string(name));
  player.UserData->SetCoin(50000), player.UserData->SetGem(800), player.UserData->SetTicket(30);
  player.UserData->SetCompletedCareer(5), player.UserData->SetSubmittedCareerCount(5), player.UserData->SetLatestCareerId(5);
  player.UserData->SetJoinedFashionChallengeCount(8);
  player.Save(false);
  ann.ComeBack();
  Child(ann).Play(TapsInHalfAnHour);
}
