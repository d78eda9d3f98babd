#include "core/threading/ThreadService.h"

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
