#include "core/threading/ThreadService.h"

#include <stdexcept>

WorkerPool& ThreadService::WorkerPool() {
  static ::WorkerPool pool(minThreads_, maxThreads_, std::chrono::seconds(10));
  return pool;
}

void ThreadService::SetMinThreads(int count) {
  ::WorkerPool& pool = WorkerPool();
  minThreads_ = count;
  pool.SetLimits(minThreads_, maxThreads_);
}

void ThreadService::SetMaxThreads(int count) {
  ::WorkerPool& pool = WorkerPool();
  maxThreads_ = count;
  pool.SetLimits(minThreads_, maxThreads_);
}

bool ThreadService::IsMainThread() {
  if (mainThread_.load() == std::thread::id()) throw std::logic_error("Please call SetMainThread before using!!!");
  return std::this_thread::get_id() == mainThread_.load();
}
