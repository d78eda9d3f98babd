#pragma once
#include <chrono>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <vector>

// Stands in for the main thread's queue: what was posted runs here, when the test says so.
class PostedWork {
 public:
  void Post(std::function<void()> work) {
    std::lock_guard lock(mutex_);
    posted_.push_back(std::move(work));
    arrived_.notify_all();
  }

  // Runs what comes until the test has what it waits for; false when that takes too long.
  bool RunUntil(const std::function<bool()>& isDone, std::chrono::milliseconds longest = std::chrono::seconds(20)) {
    const auto end = std::chrono::steady_clock::now() + longest;
    while (!isDone()) {
      std::unique_lock lock(mutex_);
      if (!arrived_.wait_until(lock, end, [this] { return !posted_.empty(); })) return isDone();
      const auto due = std::exchange(posted_, {});
      lock.unlock();
      for (const auto& work : due) work();
    }
    return true;
  }
  void RunFor(std::chrono::milliseconds time) { RunUntil([] { return false; }, time); }
  bool WaitForWork() {
    std::unique_lock lock(mutex_);
    return arrived_.wait_for(lock, std::chrono::seconds(20), [this] { return !posted_.empty(); });
  }

 private:
  std::mutex mutex_;
  std::condition_variable arrived_;
  std::vector<std::function<void()>> posted_;
};
