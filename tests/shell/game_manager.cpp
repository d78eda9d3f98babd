#include <gtest/gtest.h>

#include "engine/files/Folders.h"
#include "engine/loop/Engine.h"
#include "shell/GameManager.h"
#include "shell/MainScene.h"
#include "shell/NetworkManager.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "startup/NetworkUnstableView.h"
#include "tests/TemporaryFolder.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

namespace {

class Game : public testing::Test {
 protected:
  Game() {
    Folders::Instance().PersistentData = folder;
    UIViewController::Clear();
    BuildMainScene();
  }
  GameManager& game() { return *GameManager::Instance(); }
  TimeManager& clock() { return *TimeManager::Instance(); }

  TemporaryFolder folder;
  Engine engine;
};

struct Lamp : Mortal {
  int blinks = 0, hums = 0;
  void Blink() { ++blinks; }
  void Hum() { ++hums; }
};

}  // namespace

TEST_F(Game, TicksEverySecondAndOnceAtOnce) {
  std::string order;
  game().AddOnGameTick(&game(), [&] { order += "a"; });
  EXPECT_EQ(order, "a");
  game().AddOnGameTick(&clock(), [&] { order += "b"; });
  engine.Step(0.1f);
  EXPECT_EQ(order, "abab");
  for (int i = 0; i < 10; ++i) engine.Step(0.1f);
  EXPECT_EQ(order, "ababab");
}

TEST_F(Game, WhatIsTakenOffTheTickLeavesItsOwnersOtherCallbacks) {
  Lamp lamp;
  game().AddOnGameTick<&Lamp::Blink>(&lamp);
  game().AddOnGameTick<&Lamp::Hum>(&lamp);
  game().RemoveOnGameTick<&Lamp::Blink>(&lamp);
  for (int i = 0; i < 3; ++i) engine.Step(1);
  EXPECT_EQ(lamp.blinks, 1);
  EXPECT_GT(lamp.hums, 2);
}

TEST_F(Game, DelaysCountPassesAndSeconds) {
  engine.Step(0);
  std::string order;
  game().DelayFrame(3, [&] { order += "3"; });
  game().DelayFrame(0, [&] { order += "0"; game().DelayFrame(1, [&] { order += "1"; }); });
  game().Delay(0, [&] { order += "now"; });
  game().Delay(0.5f, [&] { order += "s"; throw std::runtime_error("a broken delay"); });
  EXPECT_EQ(order, "now");
  engine.Step(0.1f);
  EXPECT_EQ(order, "now0");
  engine.Step(0.1f);
  engine.Step(0.1f);
  EXPECT_EQ(order, "now013");
  engine.Step(0.5f);
  EXPECT_EQ(order, "now013s");
}

// The clock shows the source's time however long the program has been running, and doesn't tick to catch up.
TEST_F(Game, TheClockIsAnchoredToItsSource) {
  for (int i = 0; i < 100; ++i) engine.Step(1);
  int ticks = 0;
  game().AddOnGameTick(&game(), [&] { ++ticks; });
  clock().PrimaryTimeProvider = PrimaryTimeProvider::LOCAL_TIME_ONLY;
  TimeProvider provider = TimeProvider::NONE;
  clock().Init([&](TimeProvider used, DateTime) { provider = used; });
  EXPECT_EQ(provider, TimeProvider::LOCAL);
  EXPECT_LT(std::abs((clock().CurrentTime() - DateTime::Now()).TotalSeconds()), 2);
  EXPECT_LT(std::abs((clock().LastUpdateTime() - DateTime::Now()).TotalSeconds()), 2);
  for (int i = 0; i < 30; ++i) engine.Step(0.1f);
  EXPECT_NEAR(ticks, 4, 1);
  EXPECT_TRUE(clock().IsBetween(clock().CurrentTime(), clock().CurrentTime()));
}

TEST_F(Game, TheTickNeverCatchesUp) {
  const auto ticksOfTenFrames = [&] {
    Lamp lamp;
    game().AddOnGameTick<&Lamp::Blink>(&lamp);
    for (int i = 0; i < 10; ++i) engine.Step(0.01f);
    return lamp.blinks - 1;  // it comes once at once
  };
  for (int i = 0; i < 100; ++i) engine.Step(1);
  game().Restart();
  engine.Step(0);
  EXPECT_LE(ticksOfTenFrames(), 1) << "after a restart";
  engine.Pause(true);
  engine.Time.real += 100;
  engine.Pause(false);
  EXPECT_LE(ticksOfTenFrames(), 1) << "after a pause";
}

TEST_F(Game, TheSignOfASlowServerGoesWithItsScreenOrTheNextAnswer) {
  engine.Step(0);
  UIViewController::Instance().LoadView<PopupView>();
  const auto screen = UIViewController::Instance().GetView<PopupView>();
  game().ShowUnstableNetworkIcon(screen.Get());
  EXPECT_TRUE(game().IsShowingUnstableNetworkIcon());
  NetworkManager::Instance()->NetworkHandler.ServerAnswered.Emit();
  EXPECT_FALSE(game().IsShowingUnstableNetworkIcon());
  engine.Step(1);
  EXPECT_FALSE(screen->Owner().GetInChildren<NetworkUnstableView>(false));

  game().ShowUnstableNetworkIcon(screen.Get());
  screen->Owner().Destroy();
  EXPECT_FALSE(game().IsShowingUnstableNetworkIcon());
}

TEST_F(Game, PauseActionsHaveOnePlaceForEachId) {
  std::string order;
  game().AddOnAppcationPauseAction("a", [&] { order += "old"; });
  game().AddOnAppcationPauseAction("b", [&] { order += "b"; });
  game().AddOnAppcationPauseAction("a", [&] { order += "a"; });
  game().AddOnAppcationReturnAction("a", [&] { order += "back"; });
  engine.Pause(true);
  engine.Pause(false);
  EXPECT_EQ(order, "abback");
}

TEST_F(Game, ADeviceKeepsItsId) {
  const std::string id = game().UDID();
  EXPECT_TRUE(id.starts_with("QZ_"));
  game().Restart();
  engine.Step(0);
  EXPECT_EQ(game().UDID(), id);
}

TEST_F(Game, FiftyRestartsLeaveOneOfEverything) {
  int starts = 0;
  GameManager::OpenFirstScreen = [&] { ++starts; };
  engine.Step(0);
  const int objects = engine.Scene().ChildCount();
  for (int i = 0; i < 50; ++i) {
    game().Restart();
    engine.Step(0);
    engine.Step(0);
  }
  GameManager::OpenFirstScreen = nullptr;
  EXPECT_EQ(starts, 51);
  EXPECT_EQ(engine.Scene().ChildCount(), objects);
  int heard = 0;
  game().AddOnGameTick(&game(), [&] { ++heard; });
  engine.Step(1);
  EXPECT_EQ(heard, 2);
}
