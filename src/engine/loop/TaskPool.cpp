#include "engine/loop/TaskPool.h"

#include <stdexcept>

#include "base/Log.h"

TaskPool& TaskPool::Shared() {
  static TaskPool pool;
  return pool;
}

TaskPool::~TaskPool() {
  {
    std::lock_guard lock(mutex_);
    isEnding_ = true;
  }
  added_.notify_all();
  for (auto& thread : threads_) thread.join();
}

void TaskPool::Run(std::function<void()> job) {
  std::lock_guard lock(mutex_);
  waiting_.push_back(std::move(job));
  const bool isThreadMissing = busy_ + waiting_.size() > threads_.size() && threads_.size() < mostThreads_;
  if (isThreadMissing && !isEnding_) threads_.emplace_back([this] { Work(); });
  added_.notify_one();
}

void TaskPool::Work() {
  std::unique_lock lock(mutex_);
  for (;;) {
    added_.wait(lock, [this] { return isEnding_ || !waiting_.empty(); });
    if (waiting_.empty()) return;
    auto job = std::move(waiting_.front());
    waiting_.pop_front();
    ++busy_;
    lock.unlock();
    RunSafely(job);
    job = nullptr;  // what it captured may add jobs when it goes
    lock.lock();
    if (--busy_ == 0 && waiting_.empty()) idle_.notify_all();
  }
}

void TaskPool::RunSafely(const std::function<void()>& job) {
  try {
    job();
  } catch (const std::exception& error) {
    Report(error);
  } catch (...) {
    Report(std::runtime_error("unknown error"));
  }
}

void TaskPool::Report(const std::exception& error) {
  std::unique_lock lock(mutex_);
  const auto handler = errorHandler_;
  lock.unlock();
  if (handler) Safely("the handler of a task's error", [&] { (*handler)(error); });
  else LogException("a task", error);
}

void TaskPool::SetErrorHandler(ErrorHandler handler) {
  auto kept = handler ? std::make_shared<const ErrorHandler>(std::move(handler)) : nullptr;
  std::lock_guard lock(mutex_);
  errorHandler_.swap(kept);
}

void TaskPool::Drain() {
  std::unique_lock lock(mutex_);
  idle_.wait(lock, [this] { return busy_ == 0 && waiting_.empty(); });
}
