#include "engine/loop/MainThread.h"

#include "base/Log.h"

void MainThread::Post(std::function<void()> work) {
  std::lock_guard lock(mutex_);
  posted_.push_back(std::move(work));
}

void MainThread::RunPosted() {
  std::vector<std::function<void()>> due;
  {
    std::lock_guard lock(mutex_);
    due.swap(posted_);
  }
  for (const auto& work : due) Safely("work posted to the main thread", work);
}

void MainThread::DropPosted() {
  std::vector<std::function<void()>> dropped;  // freed after the lock is gone: what they captured may post again
  std::lock_guard lock(mutex_);
  dropped.swap(posted_);
}
