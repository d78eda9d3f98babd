#include "core/threading/WorkerPool.h"

#include <sys/resource.h>
#include <unistd.h>

#include <algorithm>

#include "base/Log.h"

WorkerPool::WorkerPool(int minThreads, int maxThreads, std::chrono::milliseconds idleTimeout)
    : min_(minThreads), max_(maxThreads), idleTimeout_(idleTimeout) {}

WorkerPool::~WorkerPool() {
  std::unique_lock lock(mutex_);
  closing_ = true;
  wake_.notify_all();
  wake_.wait(lock, [this] { return threads_.empty(); });
  JoinThoseThatLeft();
}

void WorkerPool::Queue(std::function<void()> work, WorkItemPriority priority) {
  std::lock_guard lock(mutex_);
  JoinThoseThatLeft();
  queues_[int(priority)].push_back(std::move(work));
  ++waiting_;
  const int free = int(threads_.size()) - busy_;
  if (free < waiting_ && int(threads_.size()) < max_) {
    const auto self = threads_.emplace(threads_.end());
    *self = std::thread([this, self] { Work(self); });
  }
  wake_.notify_one();
}

void WorkerPool::SetLimits(int minThreads, int maxThreads) {
  std::lock_guard lock(mutex_);
  min_ = minThreads;
  max_ = maxThreads;
}

int WorkerPool::BusyThreads() const {
  std::lock_guard lock(mutex_);
  return busy_;
}

void WorkerPool::Work(Threads::iterator self) {
  setpriority(PRIO_PROCESS, id_t(gettid()), 19);  // of this thread alone
  std::unique_lock lock(mutex_);
  const auto isNeeded = [this] { return waiting_ > 0 || closing_; };
  while (!closing_) {
    if (!wake_.wait_for(lock, idleTimeout_, isNeeded) && int(threads_.size()) > min_) break;
    if (closing_ || waiting_ == 0) continue;
    auto work = TakeNext();
    ++busy_;
    lock.unlock();
    Safely("a work item", work);
    work = nullptr;  // what it captured goes before it counts as done
    lock.lock();
    --busy_;
  }
  left_.splice(left_.end(), threads_, self);
  wake_.notify_all();
}

std::function<void()> WorkerPool::TakeNext() {
  const auto queue = std::find_if(std::rbegin(queues_), std::rend(queues_), [](const auto& one) { return !one.empty(); });
  auto work = std::move(queue->front());
  queue->pop_front();
  --waiting_;
  return work;
}

void WorkerPool::JoinThoseThatLeft() {
  for (std::thread& thread : left_) thread.join();  // each has given the lock back for the last time
  left_.clear();
}
