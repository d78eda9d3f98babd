/*
 * Drives an Engine by hand and checks the order in which components, routines, tweens and posted
 * work come to their turn. The small components at the top write each call they get into one
 * shared trace, which a test empties and compares with a line of expected calls. Time passes just
 * in Engine::Step, so whatever is expected before a step has to happen within the call itself.
 * Later tests look at positions, rectangles and tweens instead, with numbers that can be worked
 * out by hand.
 */
#include <gtest/gtest.h>

#include "base/Log.h"
#include "base/Require.h"
#include "engine/loop/Engine.h"
#include "engine/loop/MainThread.h"
#include "engine/ui/RectTransform.h"

namespace {

std::string trace;
void Note(const Component& who, std::string_view what) { trace += who.Name() + "." + std::string(what) + " "; }
// Leaves the trace empty, so each expectation sees just the calls since the last one.
std::string Taken() { return std::exchange(trace, {}); }

struct Actor : Component {
  int mood = 1;
  Ref<Actor> friendOf;
  // A copy takes along what is listed here: the tests expect mood with its value and friendOf
  // turned to the copied tree.
  struct Fields : FieldList<&Actor::mood, &Actor::friendOf> {};
  void OnCreated() override { Note(*this, "created"); }
  void OnEnabled() override { Note(*this, "on"); }
  void OnStart() override { Note(*this, "start"); }
  void OnDisabled() override { Note(*this, "off"); }
  void OnDestroyed() override { Note(*this, "destroyed"); }
};

struct Runner : Component {
  int frames = 0;
  // Never returns by itself, so it also shows when the engine ends a routine. It counts before it
  // waits, hence the first count needs no frame.
  Routine Count() {
    while (true) {
      ++frames;
      co_await NextFrame();
    }
  }
 private:
  void OnFrame() override { Note(*this, "frame"); }
  void OnLateFrame() override { Note(*this, "late"); }
};

struct Clumsy : Component {
  void OnFrame() override { throw std::runtime_error("a vase is broken"); }
};

class Scene : public testing::Test {
 protected:
  // The trace outlives the fixture, so anything an earlier test left in it is dropped first.
  void SetUp() override { Taken(); }
  Engine engine;
};

}  // namespace

TEST_F(Scene, StepsRunInTheOrderOfALife) {
  Object& parent = engine.Scene().AddChild("a");
  parent.Add<Actor>();
  parent.AddChild("b").Add<Actor>();
  EXPECT_EQ(Taken(), "a.created a.on b.created b.on ");
  engine.Step(0.1f);
  engine.Step(0.1f);
  // Two steps, yet one start each: OnStart belongs to the first frame alone, while OnCreated and
  // OnEnabled had come at once with Add.
  EXPECT_EQ(Taken(), "a.start b.start ");
  parent.SetActive(false);
  EXPECT_EQ(Taken(), "a.off b.off ");
  parent.SetActive(true);
  parent.Destroy();
  // The parent is finished with both its calls before the child gets its first. No second start
  // follows the reactivation.
  EXPECT_EQ(Taken(), "a.on b.on a.off a.destroyed b.off b.destroyed ");
  // Destroying twice is allowed and calls nothing again.
  parent.Destroy();
  EXPECT_EQ(engine.Scene().ChildCount(), 0);
}

TEST_F(Scene, AFailedStepSaysWhere) {
  std::string logged;
  const LogHook hook([&](LogType, std::string_view text) { logged += text; });
  engine.Scene().AddChild("hall").AddChild("table").Add<Clumsy>();
  engine.Step(0.1f);
  // The exception must not leave Step. The path begins below the scene's root, and the exact match
  // also shows that the failure is logged once.
  EXPECT_EQ(logged, "a frame step of Clumsy on hall/table failed: a vase is broken");
}

TEST_F(Scene, AnInactiveObjectIsCreatedAtItsFirstActivation) {
  // Stands outside the engine's scene, so adding the Actor calls nothing, although the object is
  // still active at that moment.
  Object pattern("panel");
  pattern.Add<Actor>().mood = 7;
  pattern.SetActive(false);
  Object& copy = pattern.CopyTo(engine.Scene());
  engine.Step(0.1f);
  // Covers both the pattern and its inactive copy, which has been through a whole step without
  // being created.
  EXPECT_EQ(Taken(), "");
  copy.SetActive(true);
  EXPECT_EQ(Taken(), "panel.created panel.on ");
  EXPECT_EQ(copy.Get<Actor>()->mood, 7);
  copy.Destroy();  // before its first frame
  engine.Step(0.1f);
  // There is no start, since the object went before a frame reached it, but off and destroyed
  // still pair with on and created.
  EXPECT_EQ(Taken(), "panel.off panel.destroyed ");
  EXPECT_TRUE(pattern.IsAlive());
}

TEST_F(Scene, CopiesPointIntoTheirOwnTree) {
  Object pattern("top");
  Object& elsewhere = engine.Scene().AddChild("elsewhere");
  Actor& top = pattern.Add<Actor>();
  Actor& child = pattern.AddChild("child").Add<Actor>();
  top.friendOf = &child;
  // One reference stays within the pattern and one leads out of it, as the two are treated
  // differently by the copy.
  child.friendOf = &elsewhere.Add<Actor>();
  pattern.UiRect().SizeDelta = {30, 40};
  Object& copy = pattern.CopyTo(engine.Scene());
  const auto copied = copy.Get<Actor>();
  // A reference into the pattern becomes one to the matching object of the copy.
  EXPECT_EQ(copied->friendOf.Get(), copy.Child(0).Get<Actor>().Get());
  // A target outside the pattern is kept as it is.
  EXPECT_EQ(copied->friendOf->friendOf.Get(), elsewhere.Get<Actor>().Get());
  EXPECT_EQ(copy.UiRect().Size(), (Vec2{30, 40}));
}

TEST_F(Scene, FrameStepsAreFoundThoughTheyArePrivate) {
  Runner& runner = engine.Scene().AddChild("r").Add<Runner>();
  runner.StartRoutine(runner.Count());
  engine.Step(0.1f);
  EXPECT_EQ(Taken(), "r.frame r.late ");
  // StartRoutine runs up to the first wait and counts 1, the step resumes it and makes 2.
  EXPECT_EQ(runner.frames, 2);
  runner.SetEnabled(false);  // its routines go on
  engine.Step(0.1f);
  EXPECT_EQ(Taken(), "");
  EXPECT_EQ(runner.frames, 3);
  runner.Owner().SetActive(false);  // now they end
  runner.Owner().SetActive(true);
  engine.Step(0.1f);
  // Still 3: reactivating the object does not bring back the routines that its deactivation ended.
  EXPECT_EQ(runner.frames, 3);
}

TEST_F(Scene, OldObjectsGoBeforeTheNewSceneIsBuilt) {
  engine.Scene().AddChild("old").Add<Actor>();
  engine.Scene().AddChild("kept").SurvivesLoads = true;
  Taken();
  engine.LoadScene([&] { engine.Scene().AddChild("new").Add<Actor>(); });
  engine.Step(0.1f);
  // The load waits for the step and comes after that frame's starts, as old still gets its own.
  // The new actor is built too late to start in the same step.
  EXPECT_EQ(Taken(), "old.start old.off old.destroyed new.created new.on ");
  EXPECT_EQ(engine.Scene().ChildCount(), 2);
}

TEST_F(Scene, DeferredDestructionCountsAsLiveUntilItsStep) {
  Object& object = engine.Scene().AddChild("x");
  const Ref<Object> seen(&object);
  object.DestroyLater();
  EXPECT_TRUE(seen);
  engine.Step(0.1f);
  EXPECT_FALSE(seen);
}

// A method of a closed screen runs on to its end, and may still fill the screen.
TEST_F(Scene, WhatIsPutBelowADestroyedObjectGoesWithIt) {
  Object& screen = engine.Scene().AddChild("screen");
  Object& moved = engine.Scene().AddChild("moved");
  moved.Add<Runner>();
  screen.Destroy();
  screen.Add<Runner>();
  Object& late = screen.AddChild("late");
  late.Add<Runner>();
  // This one was alive in the scene until now, and its Runner would write to the trace in each
  // frame if the move did not end it.
  moved.SetParent(&screen);
  EXPECT_FALSE(late.IsAlive());
  for (int i = 0; i < 3; ++i) engine.Step(0.1f);
  EXPECT_EQ(Taken(), "");
}

TEST_F(Scene, ReparentingKeepsWhatItIsToldTo) {
  Object& a = engine.Scene().AddChild("a");
  Object& b = engine.Scene().AddChild("b");
  a.SetLocalPosition({10, 0, 0});
  a.SetLocalAngles({0, 90, 0});
  b.SetPosition({1, 2, 3});
  b.SetParent(&a, Placing::KeepWorld);
  EXPECT_NEAR((b.Position() - Vec3(1, 2, 3)).Length(), 0, 1e-4);
  // The parent is turned by 90 degrees, so b must get an opposite local turn for its forward axis
  // to stay on z.
  EXPECT_NEAR((b.Rotation() * Vec3(0, 0, 1) - Vec3(0, 0, 1)).Length(), 0, 1e-4);
  b.SetLocalPosition({0, 0, 5});
  b.SetParent(nullptr, Placing::KeepLocal);
  // The local place is taken over as the world place. KeepWorld would have left b 5 units beside
  // a, which stands at x = 10.
  EXPECT_EQ(b.Position(), Vec3(0, 0, 5));
  EXPECT_EQ(b.Parent(), nullptr);
  EXPECT_THROW(a.SetParent(&a), BrokenPromise);
}

TEST_F(Scene, RectanglesFollowTheirAnchorsAtOnce) {
  Object& screen = engine.Scene().AddChild("screen");
  screen.UiRect().SizeDelta = {1000, 2000};
  RectTransform& panel = screen.AddChild("panel").UiRect();
  panel.AnchorMin = {0, 0};
  panel.AnchorMax = {1, 0.5f};
  panel.SetOffsetMin({10, 20});
  panel.SetOffsetMax({-30, -40});
  EXPECT_EQ(panel.Size(), (Vec2{960, 940}));
  EXPECT_EQ(panel.OffsetMin(), (Vec2{10, 20}));
  // The screen is centred on the origin, so the anchors span x from -500 to 500 and y from -1000
  // to 0. The offsets make that -490 to 470 and -980 to -40.
  EXPECT_EQ(panel.WorldRect(), (Rect{-490, -980, 960, 940}));
  panel.SetWidth(100);
  EXPECT_EQ(panel.Size(), (Vec2{100, 940}));
  RectTransform& badge = screen.AddChild("badge").UiRect();
  badge.Pivot = {0, 0.5f};  // moves the rectangle the other way
  EXPECT_EQ(badge.WorldRect(), (Rect{0, -50, 100, 100}));
  badge.SetPivotInPlace({1, 0});
  // The pivot is now the lower right corner, so the anchored position has to become (100, -50) to
  // hold the rectangle still.
  EXPECT_EQ(badge.WorldRect(), (Rect{0, -50, 100, 100}));
}

TEST_F(Scene, TweensMoveValuesAndEndWithTheirOwner) {
  Actor& actor = engine.Scene().AddChild("a").Add<Actor>();
  float x = 0;
  // Linear easing keeps the expected values plain: half the time is half the way.
  const auto move = [&](float to, float seconds) {
    return Tween::To(&actor, [&] { return x; }, [&](float now) { x = now; }, to, seconds).SetEase(Ease::Linear);
  };
  Tween first = move(10, 1);
  engine.Step(0.5f);
  EXPECT_FLOAT_EQ(x, 5);
  first.Kill();
  engine.Step(0.5f);
  EXPECT_FLOAT_EQ(x, 5);

  std::string order;
  Tween sequence = Tween::Sequence(&actor);  // its parts read their start when their turn comes
  sequence.Append(move(20, 1)).Append([&] { order += "half "; }).Append(move(0, 1)).OnComplete([&] { order += "end"; });
  engine.Step(1);
  EXPECT_FLOAT_EQ(x, 20);
  engine.Step(0.5f);
  // The second part starts from the 20 that the first one reached, not from the 5 that x had when
  // the sequence was put together.
  EXPECT_FLOAT_EQ(x, 10);
  sequence.Complete();
  EXPECT_FLOAT_EQ(x, 0);
  EXPECT_EQ(order, "half end");

  move(1, 1).SetLoops(-1, true).SetId("swing");
  for (int i = 0; i < 3; ++i) engine.Step(0.5f);
  // Endless and back and forth: after 1.5 seconds x has gone from 0 to 1 and half the way back.
  EXPECT_FLOAT_EQ(x, 0.5f);
  engine.Tweens().Complete("swing");
  // A tween without a last loop completes at its target.
  EXPECT_FLOAT_EQ(x, 1);

  move(9, 1);
  actor.Owner().Destroy();
  engine.Step(1);
  EXPECT_FLOAT_EQ(x, 1);
  // Neither the tween of the destroyed owner nor the completed swing may stay behind.
  EXPECT_EQ(engine.Tweens().Count(), 0u);
}

TEST_F(Scene, EveryPartOfASequenceReachesItsEnd) {
  Actor& actor = engine.Scene().AddChild("a").Add<Actor>();
  int ended = 0;
  for (int at = 0; at < 20; ++at)
    for (int length = 1; length <= 20; ++length) {
      float x = 0;
      const auto step = Tween::Run(&actor, float(length) / 10, [&](float part) { x = part; }).OnComplete([&] { ++ended; });
      Tween::Sequence(&actor).Insert(float(at) / 10, step).Complete();
      // Compared exactly, since start and length are tenths that floats can't hold: a rounded sum
      // must not leave a part just short of 1.
      EXPECT_EQ(x, 1) << at << ", " << length;
    }
  EXPECT_EQ(ended, 400);

  std::string order;
  float x = 4;
  const auto fall = Tween::To(&actor, [&] { return x; }, [&](float now) { x = now; }, 0.f, 1).SetEase(Ease::Linear);
  // Each loop falls from 4 again. If the start were read anew, the second loop would go from 0 to
  // 0.
  Tween::Sequence(&actor).Append(fall).Append([&] { order += "tick "; }).SetLoops(3);
  Tween::Sequence(&actor).SetDelay(3.1f).Append([&] { order += "late"; });
  for (int i = 0; i < 5; ++i) engine.Step(0.3f);
  EXPECT_NEAR(x, 2, 1e-5) << "half way down for the second time";
  for (int i = 0; i < 6; ++i) engine.Step(0.3f);
  // The eleven steps make 3.3 seconds, with ticks due at 1, 2 and 3 and the late call at 3.1.
  EXPECT_EQ(order, "tick tick tick late");

  order.clear();
  Tween inner = Tween::Sequence(&actor);
  inner.Append([&] { order += "a"; }).Append(Tween::Run(&actor, 0.1f, [](float) {})).Append([&] { order += "b"; }).SetLoops(2);
  Tween::Sequence(&actor).Append(inner).SetLoops(2).Complete();
  // The inner sequence gives "abab", the outer one plays it twice, and Complete skips no callback
  // on its way.
  EXPECT_EQ(order, "abababab");
}

TEST_F(Scene, PostedWorkRunsInTheNextFrame) {
  std::string order;
  // The join makes sure that the work is queued before the first step.
  std::thread([&] { MainThread::Post([&] { order += "a"; MainThread::Post([&] { order += "b"; }); }); }).join();
  EXPECT_EQ(order, "");
  engine.Step(0);
  // Work posted by posted work waits for another frame. Otherwise a job that posts itself again
  // would hold up the step for ever.
  EXPECT_EQ(order, "a");
  engine.Step(0);
  EXPECT_EQ(order, "ab");
}
