#include "core/threading/DispatchQueue.h"

#include <algorithm>
#include <stdexcept>

#include "base/Format.h"
#include "core/diagnostics/TimeoutDetector.h"

namespace {

bool Step(TaskItem& item) {
  const auto watchdog = TimeoutDetector::Start("UIDispatcher", [&item] { return item.CallStack(); }, 2500);
  return item.Task.Step();
}

bool IsWaitOver(TaskItem& item, int frame, float seconds) {
  const Wait& wait = item.Task.Waiting();
  switch (wait.kind) {
    case Wait::Kind::Flag: return wait.flag->load();
    case Wait::Kind::Countdown: return (item.WaitSeconds -= seconds) <= 0;
    default: return item.Frame != frame;
  }
}

}  // namespace

std::string TaskItem::CallStack() const {
  return Format("Generated from: {0} at line {1}", madeAt.function_name(), madeAt.line());
}

TaskNode DispatchQueue::Enqueue(std::shared_ptr<TaskItem> item) {
  std::lock_guard lock(mutex_);
  if (closed_) return {};
  item->Started = item->Processing = item->Finished = item->Removed = false;
  tasks_.push_back(item);
  return {this, std::move(item)};
}

bool DispatchQueue::Remove(const TaskNode& node) {
  if (!node.Node) return false;
  std::lock_guard lock(mutex_);
  node.Node->Removed = true;
  if (node.Node->Processing || node.Node->Finished) return true;
  return std::erase(tasks_, node.Node) + std::erase(waiting_, node.Node) > 0;
}

std::vector<std::shared_ptr<TaskItem>> DispatchQueue::Close() {
  std::lock_guard lock(mutex_);
  closed_ = true;
  std::vector<std::shared_ptr<TaskItem>> left(tasks_.begin(), tasks_.end());
  left.insert(left.end(), waiting_.begin(), waiting_.end());
  tasks_.clear();
  waiting_.clear();
  return left;
}

int DispatchQueue::ActiveCount() const {
  std::lock_guard lock(mutex_);
  return int(tasks_.size() + waiting_.size());
}

std::string DispatchQueue::DumpTaskStacks() const {
  std::lock_guard lock(mutex_);
  std::string text;
  const auto add = [&text](std::string_view name, const Items& items) {
    for (std::size_t i = 0; i < items.size(); ++i) text += Format("{0}[{1}]: {2}\n", name, i, items[i]->CallStack());
  };
  add("TaskQueue", tasks_);
  add("WaitQueue", waiting_);
  return text;
}

bool DispatchQueue::Run(int frame, bool oneTurnPerFrame) {
  const auto item = TakeNext(frame, oneTurnPerFrame);
  if (!item) return false;
  try {
    int steps = 1;
    for (; Step(*item); ++steps)
      if (!GoesOn(item, item->YieldSliceCount - steps)) return true;
    const bool wanted = Finish(*item);
    if (wanted) item->Completed.Emit();
    return wanted || steps > 1;  // an item that removed itself at once ends the queue's pass
  } catch (const std::exception& error) {
    Drop(*item, error);
  } catch (...) {
    Drop(*item, std::runtime_error("unknown error"));
  }
  return true;
}

void DispatchQueue::Drop(TaskItem& item, const std::exception& error) {
  Finish(item);
  DispatchFailed.Emit(error);
  item.Failed.Emit(error);
}

std::shared_ptr<TaskItem> DispatchQueue::TakeNext(int frame, bool oneTurnPerFrame) {
  std::lock_guard lock(mutex_);
  if (tasks_.empty() || tasks_.front()->FirstFrame > frame || (oneTurnPerFrame && tasks_.front()->Frame == frame)) return nullptr;
  auto item = std::move(tasks_.front());
  tasks_.pop_front();
  item->Started = item->Processing = true;
  item->Frame = frame;
  return item;
}

// After a step that isn't the last one: again at once, or back into a list.
bool DispatchQueue::GoesOn(const std::shared_ptr<TaskItem>& item, int slicesLeft) {
  std::lock_guard lock(mutex_);
  const Wait& wait = item->Task.Waiting();
  const bool canStep = wait.kind == Wait::Kind::NextFrame;
  if (canStep && slicesLeft > 0 && !item->Removed) return true;
  item->Processing = false;
  item->WaitSeconds = wait.seconds;
  item->Finished = item->Removed || closed_;
  if (!item->Finished) (canStep ? tasks_ : waiting_).push_back(item);
  return false;
}

// False for an item that was removed meanwhile.
bool DispatchQueue::Finish(TaskItem& item) {
  std::lock_guard lock(mutex_);
  item.Processing = false;
  item.Finished = true;
  return !item.Removed;
}

void DispatchQueue::ResetWaitStatus(int frame, float seconds) {
  std::lock_guard lock(mutex_);
  const auto ready = std::stable_partition(waiting_.begin(), waiting_.end(),
                                           [&](const auto& item) { return !IsWaitOver(*item, frame, seconds); });
  std::move(ready, waiting_.end(), std::back_inserter(tasks_));
  waiting_.erase(ready, waiting_.end());
}
