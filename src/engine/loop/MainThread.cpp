#include "engine/loop/MainThread.h"

#include <utility>

#include "base/Log.h"

void MainThread::Post(Work work, std::source_location at) {
  std::lock_guard lock(mutex_);
  if (queue_) queue_(std::move(work), at);
  else posted_.push_back(std::move(work));
  if (IsHere()) return;
  hasArrived_ = true;
  arrived_.notify_one();
}

bool MainThread::WaitForWork(std::chrono::steady_clock::time_point until) {
  std::unique_lock lock(mutex_);
  arrived_.wait_until(lock, until, [] { return hasArrived_; });
  return std::exchange(hasArrived_, false);
}

void MainThread::PostThrough(Queue queue) {
  std::lock_guard lock(mutex_);
  for (Work& work : std::exchange(posted_, {})) queue(std::move(work), std::source_location::current());
  queue_ = std::move(queue);
}

void MainThread::TakeBack(const std::function<std::vector<Work>()>& closeQueue) {
  std::lock_guard lock(mutex_);
  queue_ = nullptr;
  posted_ = closeQueue();
}

void MainThread::RunPosted() {
  std::vector<Work> due;
  {
    std::lock_guard lock(mutex_);
    due.swap(posted_);
  }
  for (const auto& work : due) Safely("work posted to the main thread", work);
}

void MainThread::DropPosted() {
  std::vector<Work> dropped;  // freed after the lock is gone: what they captured may post again
  std::lock_guard lock(mutex_);
  dropped.swap(posted_);
}
