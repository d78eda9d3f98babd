#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <mutex>

#include "core/threading/WorkerPool.h"

// Work of the pool that belongs together. It waits until the group is started; then a few items at a time run.
class WorkItemGroup : public std::enable_shared_from_this<WorkItemGroup> {
 public:
  static std::shared_ptr<WorkItemGroup> Create(WorkerPool& pool, int concurrency, WorkItemPriority priority) {
    return std::shared_ptr<WorkItemGroup>(new WorkItemGroup(pool, concurrency, priority));
  }

  void Queue(std::function<void()> work);
  void Start();
  void Cancel();  // drops what hasn't begun

  // Called by the worker that finds nothing left. Set it before the start.
  std::function<void(WorkItemGroup&)> OnIdle;

 private:
  WorkItemGroup(WorkerPool& pool, int concurrency, WorkItemPriority priority)
      : pool_(pool), concurrency_(concurrency), priority_(priority) {}
  void AddWorker();
  void Work();
  std::function<void()> TakeNext();
  bool IsLastToLeave();

  WorkerPool& pool_;
  const int concurrency_;
  const WorkItemPriority priority_;
  std::mutex mutex_;
  std::deque<std::function<void()>> waiting_;
  int workers_ = 0;  // running, or queued in the pool
  bool started_ = false;
};
