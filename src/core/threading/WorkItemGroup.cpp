#include "core/threading/WorkItemGroup.h"

#include "base/Log.h"

void WorkItemGroup::Queue(std::function<void()> work) {
  std::lock_guard lock(mutex_);
  waiting_.push_back(std::move(work));
  if (started_ && workers_ < concurrency_) AddWorker();
}

void WorkItemGroup::Start() {
  std::lock_guard lock(mutex_);
  started_ = true;
  if (waiting_.empty()) waiting_.push_back([] {});  // so that a worker finds the group idle
  while (workers_ < concurrency_ && workers_ < int(waiting_.size())) AddWorker();
}

void WorkItemGroup::Cancel() {
  std::lock_guard lock(mutex_);
  waiting_.clear();
}

void WorkItemGroup::AddWorker() {
  ++workers_;
  pool_.Queue([self = shared_from_this()] { self->Work(); }, priority_);
}

// One item at a time: between two of them the pool may have something more urgent.
void WorkItemGroup::Work() {
  if (const auto work = TakeNext()) Safely("a work item", work);
  if (IsLastToLeave() && OnIdle) OnIdle(*this);
}

std::function<void()> WorkItemGroup::TakeNext() {
  std::lock_guard lock(mutex_);
  if (waiting_.empty()) return nullptr;
  auto next = std::move(waiting_.front());
  waiting_.pop_front();
  return next;
}

bool WorkItemGroup::IsLastToLeave() {
  std::lock_guard lock(mutex_);
  --workers_;
  if (waiting_.empty()) return workers_ == 0;
  AddWorker();
  return false;
}
