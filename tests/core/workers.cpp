#include <gmock/gmock.h>

#include "core/threading/EngineTaskPipeline.h"
#include "core/threading/ThreadService.h"
#include "core/threading/WorkItemGroup.h"
#include "engine/loop/Engine.h"

using namespace std::chrono_literals;

TEST(Workers, UrgentWorkFirst) {
  WorkerPool pool(1, 1, 1s);
  std::promise<void> open;
  std::promise<std::vector<int>> all;
  std::vector<int> ran;
  pool.Queue([&] { open.get_future().wait(); });
  while (pool.BusyThreads() == 0) std::this_thread::yield();
  pool.Queue([&] { all.set_value(ran); }, WorkItemPriority::Lowest);
  pool.Queue([&] { ran.push_back(1); });
  pool.Queue([&] { ran.push_back(2); }, WorkItemPriority::Highest);
  pool.Queue([&] { throw std::runtime_error("only logged"); });
  open.set_value();
  EXPECT_THAT(all.get_future().get(), testing::ElementsAre(2, 1));
}

TEST(Workers, LeaveWhenIdleAndComeBack) {
  WorkerPool pool(0, 4, 1ms);
  for (int round = 0; round < 3; ++round) {
    std::promise<void> ran;
    pool.Queue([&] { ran.set_value(); });
    ran.get_future().wait();
    std::this_thread::sleep_for(10ms);
  }
}

TEST(Workers, AGroupWaitsForItsStartAndTellsItsEnd) {
  WorkerPool pool(2, 8, 1s);
  const auto group = WorkItemGroup::Create(pool, 2, WorkItemPriority::Lowest);
  std::atomic<int> running = 0, most = 0, ran = 0;
  std::promise<int> idle;
  group->OnIdle = [&](WorkItemGroup&) { idle.set_value(ran); };
  for (int i = 0; i < 20; ++i)
    group->Queue([&] {
      most = std::max<int>(most, ++running);
      std::this_thread::sleep_for(1ms);
      --running;
      ++ran;
    });
  EXPECT_EQ(ran, 0);
  group->Start();
  EXPECT_EQ(idle.get_future().get(), 20);
  EXPECT_LE(most, 2);
}

TEST(Workers, ResultsAndErrorsReachWhoWaits) {
  EXPECT_EQ(ThreadService::StartThread("sum", [] { return 2 + 2; }, WorkItemPriority::Lowest).get(), 4);
  auto broken = ThreadService::StartThread("broken", [] { throw std::runtime_error("Refactoring"); }, WorkItemPriority::Normal);
  EXPECT_THROW(broken.get(), std::runtime_error);
}

TEST(Pipeline, RunsHereAtOnceAndFromElsewhereInAFrame) {
  Engine engine;
  const auto pipeline = EngineTaskPipeline::CreateDefault();
  bool ran = false;
  EXPECT_EQ(pipeline.RunFunctionOnEngineThreadAsync([&] { ran = true; }).wait_for(0s), std::future_status::ready);
  EXPECT_TRUE(ran);

  std::stop_source stopped;
  stopped.request_stop();
  std::future<void> fails, cancelled;
  std::future<std::thread::id> where;
  std::thread([&] {
    where = pipeline.RunFunctionOnEngineThreadAsync([] { return std::this_thread::get_id(); });
    fails = pipeline.RunFunctionOnEngineThreadAsync([] { throw std::runtime_error("broken"); });
    cancelled = pipeline.RunFunctionOnEngineThreadAsync([] { FAIL(); }, stopped.get_token());
  }).join();
  EXPECT_EQ(where.wait_for(0s), std::future_status::timeout);
  engine.Step(0);
  EXPECT_EQ(where.get(), std::this_thread::get_id());
  EXPECT_THROW(fails.get(), std::runtime_error);
  EXPECT_THROW(cancelled.get(), OperationCancelled);

  EXPECT_EQ(pipeline.RunFunctionTaskAsync([&] { return pipeline.RunFunctionTaskAsync([] { return 7; }); }).get(), 7);
  EXPECT_NE(pipeline.RunFunctionTaskAsync([] { return std::this_thread::get_id(); }).get(), std::this_thread::get_id());
  EXPECT_THROW(pipeline.RunFunctionTaskAsync([] { FAIL(); }, stopped.get_token()).get(), OperationCancelled);
}
