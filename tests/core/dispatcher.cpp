#include <gmock/gmock.h>

#include <latch>

#include "base/Log.h"
#include "core/threading/UIThreadDispatcher.h"
#include "core/threading/UIThreadDispatcherRunner.h"
#include "engine/loop/Engine.h"

using testing::ElementsAre;

class Dispatcher : public testing::Test {
 protected:
  Dispatcher() { runner.DispatchThreshold = 60; }  // a busy machine is no reason to stop
  void Frames(int count) {
    for (int i = 0; i < count; ++i) engine.Step(1 / 60.f);
  }
  std::function<void()> Note(int value) {
    return [this, value] { ran.push_back(value); };
  }

  Engine engine;
  UIThreadDispatcherRunner& runner = engine.Scene().AddChild("Dispatcher").Add<UIThreadDispatcherRunner>();
  UIThreadDispatcher& dispatcher = UIThreadDispatcher::Instance();
  std::vector<int> ran;
};

TEST_F(Dispatcher, InvokesHereAndQueuesFromElsewhere) {
  dispatcher.InvokeOrEnqueueOnMainThread(Note(1));
  EXPECT_EQ(dispatcher.GetMainQueueActiveCount(), 0);
  dispatcher.EnqueueOnMainThread(Note(2));
  std::thread([&] { dispatcher.InvokeOrEnqueueOnMainThread(Note(3)); }).join();
  dispatcher.ExecuteOnMainThread(Note(4));
  EXPECT_EQ(dispatcher.GetMainQueueActiveCount(), 2);
  EXPECT_THAT(ran, ElementsAre(1));
  Frames(1);
  EXPECT_THAT(ran, ElementsAre(1, 4, 2, 3));
}

TEST_F(Dispatcher, SharesOneOrderWithPostedWork) {
  std::thread([&] {
    dispatcher.InvokeOrEnqueueOnMainThread(Note(1));
    MainThread::Post(Note(2));
    dispatcher.EnqueueOnMainThread(Note(3));
    MainThread::Post([&] { MainThread::Post(Note(5)); });
    MainThread::Post(Note(4));
  }).join();
  Frames(1);
  EXPECT_THAT(ran, ElementsAre(1, 2, 3, 4)) << "what the main thread posts comes a frame later";
  Frames(1);
  EXPECT_THAT(ran, ElementsAre(1, 2, 3, 4, 5));
}

TEST_F(Dispatcher, KnowsWhoWaits) {
  EXPECT_EQ(dispatcher.DumpActiveTaskStack(), "");
  MainThread::Post(Note(1));
  dispatcher.EnqueueOnMainThread([]() -> Routine { co_await EndOfFrame(); });
  const auto fromHere = testing::HasSubstr("KnowsWhoWaits");
  EXPECT_THAT(dispatcher.DumpActiveTaskStack(), testing::AllOf(testing::StartsWith("TaskQueue[0]: Generated from: "), fromHere));
  EXPECT_THAT(dispatcher.DumpActiveTaskStack(), testing::HasSubstr("\nTaskQueue[1]: Generated from: "));
}

TEST_F(Dispatcher, PostedWorkOutlivesTheSceneThatItWasPostedIn) {
  for (int value : {1, 2}) MainThread::Post(Note(value));
  dispatcher.EnqueueOnMainThread(Note(0));
  runner.Owner().Destroy();
  MainThread::Post(Note(3));
  engine.Scene().AddChild("Next").Add<UIThreadDispatcherRunner>();
  MainThread::Post(Note(4));
  Frames(2);
  EXPECT_THAT(ran, ElementsAre(1, 2, 3, 4));
}

TEST_F(Dispatcher, KeepsTheOrderOfEachOfManyThreads) {
  constexpr int threads = 16, posts = 500;
  std::vector<std::vector<int>> seen(threads);
  std::latch start(threads);
  std::vector<std::jthread> workers;
  for (int thread = 0; thread < threads; ++thread)
    workers.emplace_back([&, thread] {
      start.arrive_and_wait();
      for (int i = 0; i < posts; ++i) dispatcher.InvokeOrEnqueueOnMainThread([&seen, thread, i] { seen[thread].push_back(i); });
    });
  const auto isDone = [&] { return std::ranges::all_of(seen, [](const auto& one) { return one.size() == posts; }); };
  while (!isDone()) Frames(1);
  for (const auto& one : seen) EXPECT_TRUE(std::ranges::is_sorted(one));
}

TEST_F(Dispatcher, AStepMayWaitForAThreadThatEnqueues) {
  dispatcher.EnqueueOnMainThread([&] { std::thread([&] { dispatcher.EnqueueOnMainThread(Note(2)); }).join(); });
  Frames(1);
  EXPECT_THAT(ran, ElementsAre(2));
}

TEST_F(Dispatcher, AThrowingStepIsReportedAndTheNextOneRuns) {
  std::vector<std::string> errors;
  const auto connection = dispatcher.ExceptionCatchedWhileRun.Connect([&](const std::exception& error) { errors.push_back(error.what()); });
  dispatcher.EnqueueOnMainThread([] { throw std::runtime_error("broken"); });
  dispatcher.EnqueueOnMainThread(Note(1));
  Frames(1);
  EXPECT_THAT(errors, ElementsAre("broken"));
  EXPECT_THAT(ran, ElementsAre(1));
}

TEST_F(Dispatcher, LongRoutinesTakeTurns) {
  dispatcher.YieldSliceCount = 5;
  dispatcher.EnqueueOnMainThread([this]() -> Routine {
    for (int i = 1; i <= 7; ++i) {
      ran.push_back(i);
      co_await NextFrame();
    }
  });
  dispatcher.EnqueueOnMainThread(Note(100));
  Frames(1);
  EXPECT_THAT(ran, ElementsAre(1, 2, 3, 4, 5, 100, 6, 7));
}

// In which frame, counted from the first step, a routine makes its second step.
TEST_F(Dispatcher, WaitsOfItsOwnKind) {
  std::atomic<bool> done = false;
  const auto second = [&](Wait wait) {
    int frames = -1, resumed = -1;
    dispatcher.EnqueueOnMainThread([&, wait]() -> Routine {
      co_await wait;
      resumed = frames;
    });
    while (resumed < 0 && frames < 20) {
      ++frames;
      if (frames == 3) done = true;
      Frames(1);
    }
    return resumed;
  };
  EXPECT_EQ(second(NextFrame()), 0);
  EXPECT_EQ(second(EndOfFrame()), 2);
  EXPECT_EQ(second(Seconds(5)), 2);  // the length doesn't count here
  EXPECT_EQ(second(Until(done)), 4);
  EXPECT_NEAR(second(ContinueAfterSeconds(0.1f)), 6, 1);
}

TEST_F(Dispatcher, RemovesWhatWaitsAndWhatRuns) {
  const TaskNode queued = dispatcher.EnqueueOnMainThread(Note(1));
  EXPECT_TRUE(dispatcher.RemoveTaskFromMainThread(queued));
  EXPECT_FALSE(dispatcher.RemoveTaskFromMainThread({}));

  TaskNode running;
  running = dispatcher.EnqueueOnMainThread([&]() -> Routine {
    dispatcher.RemoveTaskFromMainThread(running);
    ran.push_back(2);
    co_await EndOfFrame();
    ran.push_back(3);
  });
  bool completed = false;
  running.Node->Completed.Connect(&runner, [&] { completed = true; });
  Frames(4);
  EXPECT_THAT(ran, ElementsAre(2));
  EXPECT_FALSE(completed);
  EXPECT_EQ(dispatcher.GetActiveCount(), 0);
}

TEST_F(Dispatcher, StopsAtItsBudget) {
  runner.DispatchThreshold = 0;
  for (int i = 1; i <= 3; ++i) dispatcher.EnqueueOnMainThread(Note(i));
  Frames(1);
  EXPECT_THAT(ran, ElementsAre(1));
  runner.UseDispatchThreshold = false;
  Frames(1);
  EXPECT_THAT(ran, ElementsAre(1, 2, 3));
}

TEST_F(Dispatcher, APauseSkipsThreeFramesAtMost) {
  Frames(1);
  engine.Pause(true);
  dispatcher.EnqueueOnMainThread(Note(1));
  Frames(3);
  EXPECT_THAT(ran, ElementsAre());
  Frames(1);
  EXPECT_THAT(ran, ElementsAre(1));
  engine.Pause(true);
  engine.Pause(false);
  dispatcher.EnqueueOnMainThread(Note(2));
  Frames(1);
  EXPECT_THAT(ran, ElementsAre(1, 2));
}

TEST_F(Dispatcher, ForgetsItsWorkWithItsRunner) {
  auto held = std::make_shared<int>();
  dispatcher.EnqueueOnMainThread([held] {});
  runner.Owner().Destroy();
  EXPECT_FALSE(UIThreadDispatcher::Instantiated());
  EXPECT_THROW(UIThreadDispatcher::Instance(), std::logic_error);
  dispatcher.EnqueueOnMainThread([held] {});  // a worker that still holds it
  EXPECT_EQ(held.use_count(), 1);
}
