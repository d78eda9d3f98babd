#pragma once
#include <concepts>
#include <future>
#include <memory>
#include <stdexcept>
#include <stop_token>
#include <type_traits>
#include <utility>

#include "engine/loop/MainThread.h"
#include "engine/loop/TaskPool.h"

struct OperationCancelled : std::runtime_error {
  OperationCancelled() : std::runtime_error("The operation was cancelled") {}
};

// Runs work on a worker or on the main thread and returns its result as a future. Work whose token was stopped before
// its turn doesn't run; the future then throws OperationCancelled. Work that itself returns a future gives the result of that
// one, which is waited for by get().
class EngineTaskPipeline {
 public:
  static EngineTaskPipeline CreateDefault() { return {}; }

  template <std::invocable Work>
  auto RunFunctionTaskAsync(Work work, std::stop_token token = {}) const {
    const auto task = Package(std::move(work), std::move(token));
    TaskPool::Shared().Run([task] { (*task)(); });
    return Flat(task->get_future());
  }

  // On the main thread the work has run when this returns, or this throws when the token was stopped.
  template <std::invocable Work>
  auto RunFunctionOnEngineThreadAsync(Work work, std::stop_token token = {}) const {
    const auto task = Package(std::move(work), token);
    if (!MainThread::IsHere()) {
      MainThread::Post([task] { (*task)(); });
    } else {
      ThrowIfCancelled(token);
      (*task)();
    }
    return Flat(task->get_future());
  }

 private:
  template <class Result>
  static std::future<Result> Flat(std::future<Result> result) { return result; }
  template <class Result>
  static std::future<Result> Flat(std::future<std::future<Result>> result) {
    return std::async(std::launch::deferred, [](auto outer) { return outer.get().get(); }, std::move(result));
  }

  static void ThrowIfCancelled(const std::stop_token& token) {
    if (token.stop_requested()) throw OperationCancelled();
  }

  template <class Work>
  static auto Package(Work work, std::stop_token token) {
    using Result = std::invoke_result_t<Work&>;
    return std::make_shared<std::packaged_task<Result()>>([work = std::move(work), token = std::move(token)]() mutable -> Result {
      ThrowIfCancelled(token);
      return work();
    });
  }
};
