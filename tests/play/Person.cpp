#include "tests/play/Person.h"

#include <gtest/gtest.h>

#include <set>

#include "base/Format.h"
#include "base/io/WholeFile.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/ScreenPicture.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "player/UserDataService.h"
#include "player/screens/NewGameView.h"
#include "shell/GameManager.h"
#include "shell/MainScene.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "tests/StepWhenAnswered.h"
#include "ui/UIViewController.h"

namespace {

constexpr float FrameSeconds = 1 / 30.f;
constexpr float Patience = 60;  // seconds of the game

Vec2 CentreOf(Object& object) { return object.UiRect().WorldRect().Center(); }

bool IsOnScreen(Vec2 at) { return at.x > 0 && at.y > 0 && at.x < Screen::Size().x && at.y < Screen::Size().y; }

// What a person would tap who reads these words: the button that they stand on, or the nearest one.
Object& TappableAround(Object& object) {
  if (const auto field = object.GetInParents<InputField>()) return field->Owner();
  if (const auto button = object.GetInParents<Button>()) return button->Owner();
  if (const auto toggle = object.GetInParents<Toggle>()) return toggle->Owner();
  Object* around = &object;
  for (int level = 0; level < 3 && around; ++level, around = around->Parent())
    if (const auto button = around->GetInChildren<Button>(false)) return button->Owner();
  return object;
}

// This evening's pictures; those of the last time are gone.
std::filesystem::path NewAlbum() {
  const auto album = std::filesystem::path("evenings") / testing::UnitTest::GetInstance()->current_test_info()->name();
  std::filesystem::remove_all(album);
  return album;
}

}  // namespace

Person::Person() : album_(NewAlbum()) {
  UIViewController::Clear();
  Screen::SetSize({1080, 2340});
  GameManager::OpenFirstScreen = [] { UIViewController::Instance().LoadView<NewGameView>(); };
  BuildMainScene();
}

Person::~Person() { GameManager::OpenFirstScreen = nullptr; }

Object* Person::Find(std::string_view words) {
  const auto isFree = [&](Object& object) {
    if (!object.IsActive() || !object.FindUiRect()) return false;
    Object& tappable = TappableAround(object);
    const Vec2 at = CentreOf(tappable);
    const auto hit = IsOnScreen(at) ? engine_.Ui().GraphicAt(at) : Ref<Graphic>();
    return hit && (hit->Owner().IsBelow(tappable) || (&tappable == &object && object.IsBelow(hit->Owner())));
  };
  for (const auto& text : engine_.Scene().GetAllInChildren<Text>(false))
    if (text->Value == words && isFree(text->Owner())) return &TappableAround(text->Owner());
  for (const auto& rect : engine_.Scene().GetAllInChildren<RectTransform>(false))
    if (rect->Owner().Name() == words && isFree(rect->Owner())) return &TappableAround(rect->Owner());
  return nullptr;
}

// Drawing takes longer than the rest of a frame, so that the window misses some.
void Person::Step() {
  StepWhenAnswered(engine_, FrameSeconds);
  if (engine_.Time.frame % 4 == 0) screen_.Follow(engine_.Ui());
}

bool Person::WaitUntil(const std::function<bool()>& isSo) {
  for (float waited = 0; !isSo() && waited < Patience; waited += FrameSeconds) StepWhenAnswered(engine_, FrameSeconds);
  return isSo();
}

void Person::Rest(float seconds) {
  for (; seconds > 0; seconds -= FrameSeconds) Step();
}

bool Person::Sees(std::string_view words) { return Find(words) != nullptr; }

void Person::WaitFor(std::string_view words) {
  if (testing::Test::HasFatalFailure()) return;  // the evening is over
  const bool isThere = WaitUntil([&] { return Sees(words); });
  Remember(std::string(words));
  ASSERT_TRUE(isThere) << "Nobody can see \"" << words << "\". There is: " << Everything();
}

void Person::Tap(std::string_view words) {
  WaitFor(words);
  if (testing::Test::HasFatalFailure()) return;
  Rest(.5f);  // a person isn't faster, and what moves comes to rest
  Object* found = Find(words);
  ASSERT_TRUE(found) << words << " is gone. There is: " << Everything();
  const Vec2 at = CentreOf(*found);  // it may be gone when she lifts her finger
  engine_.Input().Press(at);
  Step();
  engine_.Input().Release(at);
  Rest(.5f);
}

void Person::Write(std::string_view field, std::string_view words) {
  Tap(field);
  engine_.Input().Type(words);
  Rest(.5f);
}

void Person::Drag(Vec2 finger, Vec2 step) {
  engine_.Input().Press(finger);
  for (int i = 0; i < 10; ++i) {
    Step();
    engine_.Input().Move(finger += step);
  }
  engine_.Input().Release(finger);
  Rest(.5f);
}

void Person::ComeBack() {
  if (testing::Test::HasFatalFailure()) return;
  GameManager::Instance()->Restart();
  Rest(1);
}

void Person::PlayFirstStage() {
  Tap("Play as a guest");
  for (int film = 0; film < 3; ++film) Tap("NextBtn");
  Tap("Let's begin");
  Tap("Dresses");
  Tap("WearBtn");
  WaitFor("Review (1/4)");
  Tap("ProductTabBackBtn");
  Tap("Shoes");
  Tap("WearBtn");
  WaitFor("Review (2/4)");
  Tap("LookToggle");
  Tap("Hair");
  Tap("WearBtn");
  WaitFor("Review (3/4)");
  Tap("PoseToggle");
  Tap("Poses");
  Tap("WearBtn");
  Tap("Review (4/4)");
  Tap("SubmitBtn");
  Tap("SnapShotBtn");
  Tap("YesBtn");
  Tap("Collect");
  Tap("No");               // thanks, she'll look for the result herself
  Tap("MaskButton");       // nothing else can be tapped before she has seen what comes next
  Tap("CloseBtn");
}

void Person::ComeBackMuchLater() {
  if (testing::Test::HasFatalFailure()) return;
  UserDataService& service = *Service<UserDataService>().operator->();
  for (const auto& [stat, name] : EnumValues<StatisticsService::FirstStat>::Entries) service.LogFirstStat(std::string(name));
  UserData& player = *service.UserData;
  player.SetCoin(50000), player.SetGem(800), player.SetTicket(30), player.SetStashGem(200), player.SetUserLevel(9);
  player.SetCompletedCareer(5), player.SetSubmittedCareerCount(5), player.SetLatestCareerId(5);
  player.SetJoinedFashionChallengeCount(8);
  player.Save(false);
  ComeBack();
}

std::string Person::Everything() {
  std::set<std::string> seen;
  for (const auto& text : engine_.Scene().GetAllInChildren<Text>(false))
    if (!text->Value.empty() && IsOnScreen(CentreOf(text->Owner()))) seen.insert(text->Value);
  std::string all;
  for (const std::string& words : seen) all += (all.empty() ? "" : " | ") + words;
  return all;
}

void Person::Remember(const std::string& name) {
  EXPECT_TRUE(screen_.IsWhole(engine_.Ui())) << "at \"" << name << "\" the window shows something old";
  Painter painter;
  engine_.Ui().Draw(painter);
  const Bytes png = EncodePng(Render(painter, 540, 1170, Screen::Size()));
  std::string title = Format("{0} {1}.png", 100 + ++pictures_, name);
  std::ranges::replace_if(title, [](char c) { return c == '/' || c == ':'; }, '-');
  WriteWholeFile(album_ / title, {reinterpret_cast<const char*>(png.data()), png.size()});
}
