#pragma once
#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <list>
#include <mutex>
#include <thread>

enum class WorkItemPriority { Lowest, BelowNormal, Normal, AboveNormal, Highest };

// Threads of the lowest rank that work off a queue, the urgent things first. They come with the work and leave when
// there has been none for a while.
class WorkerPool {
 public:
  WorkerPool(int minThreads, int maxThreads, std::chrono::milliseconds idleTimeout);
  ~WorkerPool();  // finishes what runs, drops the rest

  void Queue(std::function<void()> work, WorkItemPriority priority = WorkItemPriority::Normal);  // what it throws is logged
  void SetLimits(int minThreads, int maxThreads);
  int BusyThreads() const;

 private:
  using Threads = std::list<std::thread>;
  void Work(Threads::iterator self);
  std::function<void()> TakeNext();
  void JoinThoseThatLeft();

  mutable std::mutex mutex_;
  std::condition_variable wake_;
  std::deque<std::function<void()>> queues_[5];  // by priority
  int waiting_ = 0, busy_ = 0;
  Threads threads_, left_;
  int min_, max_;
  const std::chrono::milliseconds idleTimeout_;
  bool closing_ = false;
};
