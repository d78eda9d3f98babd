#include "tests/play/Child.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "data/GlobalNamingText.h"
#include "engine/data/Texture.h"
#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "support/GalleryView.h"
#include "tests/StepWhenAnswered.h"
#include "ui/UIViewController.h"

namespace {

constexpr float FrameSeconds = 0.1f;
constexpr int FramesForATap = 10, Patience = 1000;  // drags
constexpr int FramesForNews = 15;  // new levels and gifts come a little later
constexpr int Memory = 120, FewestThings = 3;
constexpr int MostTapsBack = 40, MostWaitsBack = 60;

// How buttons are called that close, cancel or lead back, and what others show or say that do it. A lesson's mask is tapped to get on.
constexpr std::string_view NamesOfWaysBack[] = {"close", "back", "exit", "return", "cancel", "nobtn", "maskbutton", "btntap"};
constexpr std::string_view IconsOfWaysBack[] = {"close", "back_arrow"};
constexpr std::string_view WordsOfWaysBack[] = {"Okay", "Continue", "TapToContinue", "Done", "Dismiss", "Cancel", "No", "NotYet",
                                                "Collect", "RewardCollect", "CollectAll", "SkipOpening"};
// She would be signed out before she has seen anything, sent out of the game, or understood by nobody.
constexpr std::string_view WordsOfExits[] = {"SignOut", "SignInExisting", "DeleteAccount", "EmailUs", "FAQ", "中文(繁體)", "中文(简体)"};

using Widget = Ref<Selectable>;

Vec2 PlaceOf(const Widget& widget) { return widget->Owner().UiRect().WorldRect().Center(); }

std::string NameOf(const Widget& widget) {
  std::string name = widget->Name();
  for (Object* above = widget->Owner().Parent(); above && above->Parent(); above = above->Parent()) name = above->Name() + "/" + name;
  return name;
}

// One of these tags, or words that stand in no table.
bool Says(const Widget& widget, std::span<const std::string_view> tags) {
  const auto texts = GlobalNamingText::InUse();
  return std::ranges::any_of(widget->Owner().GetAllInChildren<Text>(false), [&](const auto& text) {
    return std::ranges::any_of(tags, [&](std::string_view tag) { return text->Value == tag || text->Value == texts->Read(tag, tag); });
  });
}

// A popup with one answer has to be read.
bool IsOnlyAnswer(const Widget& widget) {
  const Object* answers = widget->Owner().Parent();
  if (widget->Name() != "YesBtn" || !answers) return false;
  return std::ranges::none_of(answers->Children(), [](const auto& other) { return other->Name() == "NoBtn" && other->ActiveSelf(); });
}

bool LeadsBack(const Widget& widget) {
  std::string name = widget->Name();
  std::ranges::transform(name, name.begin(), names::ToLower);
  const auto isIn = [&](std::string_view word) { return name.find(word) != name.npos; };
  const auto image = widget->Get<Image>();
  const bool showsIt = image && image->Sprite && std::ranges::count(IconsOfWaysBack, image->Sprite->Name) > 0;
  return showsIt || std::ranges::any_of(NamesOfWaysBack, isIn) || Says(widget, WordsOfWaysBack) || IsOnlyAnswer(widget);
}

// What a finger can use.
std::vector<Widget> Reachable() {
  std::vector<Widget> found;
  for (const auto& widget : Engine::Instance().Scene().GetAllInChildren<Selectable>(false)) {
    const Vec2 at = PlaceOf(widget);
    if (!widget->IsInteractable() || !Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(at)) continue;
    const auto hit = Engine::Instance().Ui().GraphicAt(at);
    if (hit && hit->Owner().IsBelow(widget->Owner()) && !Says(widget, WordsOfExits)) found.push_back(widget);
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

}  // namespace

void Child::Play(int taps, const std::function<bool()>& bringBack) {
  player_ = nullptr;  // somebody else may have spent something meanwhile
  for (int i = 0; i < taps && !testing::Test::HasFailure(); ++i) {
    if (bringBack && bringBack()) lately_.clear(), Run(1);
    LookAround();
    if (random_() % 8 == 0) Drag();
    else if (const Widget chosen = AnyOf(Find())) Tap(chosen, NumbersAround(chosen));
    CheckThatItGoesOn();
    CheckLog();
  }
  if (testing::Test::HasFailure()) TellLastTaps();
}

void Child::TapEach(const std::function<void()>& open) {
  const auto closeAll = [] { CloseScreens([](const BaseView& view) { return !dynamic_cast<const IHUDView*>(&view); }); };
  for (std::size_t next = 0; !testing::Test::HasFailure(); ++next) {
    closeAll(), Run(FramesForNews), closeAll();
    const Object newest("");
    open();
    player_ = nullptr;  // a sample may bring its own money
    Run(FramesForATap);
    auto widgets = Reachable();
    std::erase_if(widgets, [&](const auto& widget) { return widget->Owner().Id() < newest.Id(); });
    if (next >= widgets.size()) return;
    Tap(widgets[next], NumbersAround(widgets[next]));
    LookAround();
    CheckLog();
    if (testing::Test::HasFailure()) TellLastTaps();
  }
}

void Child::Leave(const std::function<bool()>& isBack) {
  if (testing::Test::HasFailure()) return;
  player_ = nullptr;
  for (int taps = 0, waits = 0; taps < MostTapsBack && waits < MostWaitsBack && !isBack();) {
    auto widgets = Reachable();
    std::erase_if(widgets, [](const auto& widget) { return !LeadsBack(widget); });
    if (widgets.empty()) Run(FramesForATap), ++waits;
    else Tap(AnyOf(widgets), {}), ++taps;
    CheckLog();
  }
  EXPECT_TRUE(isBack()) << "There is no way back.";
  if (testing::Test::HasFailure()) TellLastTaps();
}

void Child::TellLastTaps() const {
  std::string told;
  for (const std::string& one : lately_) told += "\n  " + one;
  ADD_FAILURE() << "The last taps:" << told;
}

// While something loads, or a lesson wants her turned, there is nothing to tap for a while.
std::vector<Child::Widget> Child::Find() {
  std::vector<Widget> widgets = Reachable();
  for (int i = 0; i < Patience && widgets.empty(); ++i) Drag(), widgets = Reachable();
  EXPECT_FALSE(widgets.empty()) << "Nothing reacts any more.";
  return widgets;
}

Child::Widget Child::AnyOf(const std::vector<Widget>& widgets) {
  return widgets.empty() ? nullptr : widgets[random_() % widgets.size()];
}

void Child::Tap(const Widget& chosen, std::set<int> prices) {
  const Vec2 at = PlaceOf(chosen);
  prices_ = std::move(prices);
  lately_.push_back(NameOf(chosen));
  if (lately_.size() > Memory) lately_.pop_front();
  Engine::Instance().Input().Press(at);
  Run(1);
  Engine::Instance().Input().Release(at);
  Run(FramesForATap - 1);
}

void Child::Drag() {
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

void Child::Run(int frames) {
  for (; frames > 0; --frames) {
    StepWhenAnswered(Engine::Instance(), FrameSeconds);
    CheckMoney();
  }
}

void Child::LookAround() {
  for (const auto& view : UIViewController::Instance().GetViewList<BaseView>()) seen_.emplace(view->Type().name);
}

// A veil, a dead end and a loading sign without end leave her with one or two things to tap.
void Child::CheckThatItGoesOn() {
  const std::set<std::string> things(lately_.begin(), lately_.end());
  EXPECT_TRUE(lately_.size() < Memory || things.size() >= FewestThings) << "There is no way on.";
}

void Child::CheckMoney() {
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

void Child::CheckLog() {
  const std::scoped_lock lock(mutex_);
  EXPECT_EQ(error_, "");
}
