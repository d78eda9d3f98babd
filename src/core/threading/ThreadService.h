#pragma once
#include <future>
#include <memory>
#include <string_view>

#include "base/Log.h"
#include "core/threading/WorkerPool.h"
#include "engine/loop/MainThread.h"

// The worker threads that the whole game shares for what may take its time.
class ThreadService {
 public:
  static ::WorkerPool& WorkerPool();  // made on first use

  static int MinThreads() { return minThreads_; }
  static int MaxThreads() { return maxThreads_; }
  static void SetMinThreads(int count);
  static void SetMaxThreads(int count);
  static int ThreadCount() { return WorkerPool().BusyThreads(); }

  // The result's get() waits for the work; what the work throws is logged and comes out there as well.
  template <std::invocable Work>
  static auto StartThread(std::string_view /*name*/, Work work, WorkItemPriority priority) {
    auto task = std::make_shared<std::packaged_task<std::invoke_result_t<Work&>()>>(Logged(std::move(work)));
    auto result = task->get_future();
    WorkerPool().Queue([task] { (*task)(); }, priority);
    return result;
  }

  static bool IsMainThread() { return MainThread::IsHere(); }

 private:
  template <class Work>
  static auto Logged(Work work) {
    return [work = std::move(work)]() mutable {
      try {
        return work();
      } catch (const std::exception& error) {
        LogException("a work item", error);
        throw;
      }
    };
  }

  inline static std::atomic<int> minThreads_ = 5, maxThreads_ = 8;
};
