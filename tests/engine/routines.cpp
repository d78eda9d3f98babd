#include <gtest/gtest.h>

#include "engine/loop/Engine.h"

namespace {

std::string trace;
struct Trace {
  std::string name;
  ~Trace() { trace += "~" + name + " "; }
};

struct Panel : Component {
  int steps = 0;
  Routines::Id own = 0;

  Routine Inner(std::string name) {
    const Trace inside{name};
    for (int i = 0; i < 2; ++i) {
      ++steps;
      co_await NextFrame();
    }
  }
  Routine Outer() {
    const Trace outside{"outer"};
    co_await Inner("first");
    co_await Inner("second");
    ++steps;
  }
  Routine Fails() {
    co_await NextFrame();
    throw std::runtime_error("inner");
  }
  Routine Catches() {
    try {
      co_await Fails();
    } catch (const std::runtime_error& error) {
      trace += error.what();
    }
    co_await Fails();
  }
  Routine StopsItself() {
    const Trace self{"self"};
    co_await NextFrame();
    StopRoutine(own);
    ++steps;
    co_await NextFrame();
    steps += 100;
  }
  Routine Destroys() {
    const Trace deep{"deep"};
    co_await NextFrame();
    Owner().Destroy();
    ++steps;
    co_await NextFrame();
    steps += 100;
  }
  Routine DestroysFromDeep() {
    const Trace top{"top"};
    co_await Destroys();
    steps += 100;
  }
  Routine Waits() {
    co_await EndOfFrame();
    trace += "end ";
    co_await EndOfFrame();
    trace += "end ";
    co_await Seconds(0.5f);
    trace += "later ";
  }
  Routine Nothing() {
    ++steps;
    co_return;
  }
  Routine Many() {
    for (int i = 0; i < 100000; ++i) co_await Nothing();
  }
};

class RoutinesTest : public testing::Test {
 protected:
  void SetUp() override { trace.clear(); }
  Engine engine;
  Panel& panel = engine.Scene().AddChild("panel").Add<Panel>();
};

}  // namespace

TEST_F(RoutinesTest, NestAndRunTheirFirstStretchAtOnce) {
  panel.StartRoutine(panel.Outer());
  EXPECT_EQ(panel.steps, 1);
  for (int i = 0; i < 5; ++i) engine.Step(0.25f);
  EXPECT_EQ(panel.steps, 5);
  EXPECT_EQ(trace, "~first ~second ~outer ");
  panel.StartRoutine(panel.Many());  // needs no stack
  EXPECT_EQ(panel.steps, 100005);
  EXPECT_EQ(engine.Routines().Count(), 1u);
  engine.Step(0.25f);
  EXPECT_EQ(engine.Routines().Count(), 0u);
}

TEST_F(RoutinesTest, ErrorsReachTheCallerThenTheLog) {
  std::string logged;
  const LogHook hook([&](LogType, std::string_view text) { logged += text; });
  panel.StartRoutine(panel.Catches());
  for (int i = 0; i < 3; ++i) engine.Step(0.25f);
  EXPECT_EQ(trace, "inner");
  EXPECT_EQ(logged, "a routine failed: inner");
}

TEST_F(RoutinesTest, WaitForTheEndOfFramesAndForSeconds) {
  panel.StartRoutine(panel.Waits());
  engine.Step(0.25f);
  EXPECT_EQ(trace, "end ");
  engine.Step(0.25f);
  EXPECT_EQ(trace, "end end ");
  engine.Step(0.25f);
  EXPECT_EQ(trace, "end end ");
  engine.Step(0.25f);
  EXPECT_EQ(trace, "end end later ");
}

TEST_F(RoutinesTest, EndAtTheirNextWaitWhenStoppedFromInside) {
  panel.own = panel.StartRoutine(panel.StopsItself());
  engine.Step(0.25f);
  engine.Step(0.25f);
  EXPECT_EQ(panel.steps, 1);
  EXPECT_EQ(trace, "~self ");

  trace.clear();
  Panel& other = engine.Scene().AddChild("other").Add<Panel>();
  other.StartRoutine(other.DestroysFromDeep());
  other.StartRoutine(other.Outer());
  engine.Step(0.25f);
  EXPECT_EQ(engine.Routines().Count(), 0u);  // gone with the object, the running one too
  EXPECT_EQ(trace, "~deep ~top ~first ~outer ");
}

TEST_F(RoutinesTest, ALambdaLivesAsLongAsItsRoutine) {
  const std::string captured = "a text too long for the small buffer";
  panel.StartRoutine([captured]() -> Routine {
    co_await NextFrame();
    trace = captured;
  });
  engine.Step(0.25f);
  EXPECT_EQ(trace, captured);
}
