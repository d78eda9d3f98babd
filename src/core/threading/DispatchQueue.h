#pragma once
#include <deque>
#include <mutex>
#include <vector>

#include "core/threading/TaskItem.h"

// Work that waits for the main thread, first come, first served. Any thread adds and removes, the main thread runs it.
// The lock is held only while the lists change, so a step may wait for a thread that enqueues.
class DispatchQueue {
 public:
  Signal<const std::exception&> DispatchFailed;

  TaskNode Enqueue(std::shared_ptr<TaskItem> item);
  bool Remove(const TaskNode& node);  // one that runs is dropped after its current step
  std::vector<std::shared_ptr<TaskItem>> Close();  // hands over what is left, and drops what comes later
  int ActiveCount() const;
  std::string DumpTaskStacks() const;  // a line for each, with the place that it comes from

  // Gives the first item its turn. False when nothing ran.
  bool Run(int frame, bool oneTurnPerFrame);
  // Puts back those whose wait is over; they run from the next pass on.
  void ResetWaitStatus(int frame, float seconds);

 private:
  using Items = std::deque<std::shared_ptr<TaskItem>>;

  std::shared_ptr<TaskItem> TakeNext(int frame, bool oneTurnPerFrame);
  bool GoesOn(const std::shared_ptr<TaskItem>& item, int slicesLeft);
  bool Finish(TaskItem& item);
  void Drop(TaskItem& item, const std::exception& error);

  mutable std::mutex mutex_;
  Items tasks_, waiting_;
  bool closed_ = false;
};
