/*
 * Puts TaskPool under load and checks that queued jobs are finished by Drain or by the destructor,
 * that they overlap, and that their exceptions reach a handler.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <future>

#include "base/Log.h"
#include "engine/loop/TaskPool.h"

TEST(TaskPoolTest, QueuesAnyNumberOfJobsAndLosesNone) {
  std::atomic<int> done = 0;
  {
    TaskPool pool(3);
    for (int i = 0; i < 20'000; ++i) pool.Run([&] { ++done; });
    pool.Drain();
    EXPECT_EQ(done, 20'000);
    // Jobs that come from jobs, while the pool already ends.
    for (int i = 0; i < 100; ++i) pool.Run([&] { pool.Run([&] { ++done; }); });
  }
  // The destructor must also wait for the 100 jobs that are queued by jobs.
  EXPECT_EQ(done, 20'100);
}

TEST(TaskPoolTest, RunsJobsSideBySide) {
  TaskPool pool(2);
  std::promise<void> first, second;
  // Each job waits for the other, so a pool that ran them in turn would hang here.
  pool.Run([&] { first.set_value(), second.get_future().wait(); });
  pool.Run([&] { second.set_value(), first.get_future().wait(); });
  pool.Drain();
}

TEST(TaskPoolTest, ReportsWhatJobsLetEscape) {
  std::mutex mutex;
  std::string heard;
  const auto hear = [&](std::string_view text) {
    std::lock_guard lock(mutex);
    heard += text;
  };
  const LogHook hook([&](LogType, std::string_view text) { hear(text); });
  TaskPool pool(1);
  pool.Run([] { throw std::runtime_error("disk"); });
  pool.Drain();
  pool.SetErrorHandler([&](const std::exception& error) { hear(std::string("; ") + error.what()); });
  // Not a std::exception, so the handler gets a substitute that says "unknown error".
  pool.Run([] { throw 7; });
  pool.Drain();
  EXPECT_EQ(heard, "a task failed: disk; unknown error");
}
