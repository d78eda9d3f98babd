#pragma once
#include <atomic>
#include <functional>
#include <source_location>
#include <span>

#include "core/threading/DispatchQueue.h"
#include "engine/loop/MainThread.h"

// Brings work from any thread to the main one, in order and within a time budget for each frame. What is given to
// MainThread::Post stands in the same queue.
class UIThreadDispatcher {
 public:
  // The dispatcher lives as long as the runner in the scene. References to an old one stay valid: it drops what it is given.
  static UIThreadDispatcher& Instance();
  static bool Instantiated() { return instance_; }
  static UIThreadDispatcher& Instantiate();
  static void Reset();

  static bool IsMainThread() { return MainThread::IsHere(); }

  // At once when called on the main thread, else with the next frame.
  void InvokeOrEnqueueOnMainThread(std::function<void()> action, std::source_location at = std::source_location::current());
  // Never inside the call. Takes an action, a routine, or a function that returns one.
  TaskNode EnqueueOnMainThread(TaskItem item) { return Enqueue(main_, std::move(item)); }
  TaskNode ExecuteOnMainThread(TaskItem item) { return Enqueue(super_, std::move(item)); }  // before all the others

  bool RemoveTaskFromMainThread(const TaskNode& node) { return node.Queue && node.Queue->Remove(node); }
  bool RemoveTasksFromMainThread(std::span<const TaskNode> nodes);

  int GetActiveCount() const { return GetMainQueueActiveCount() + GetSuperQueueActiveCount(); }
  int GetMainQueueActiveCount() const { return main_.ActiveCount(); }
  int GetSuperQueueActiveCount() const { return super_.ActiveCount(); }
  std::string DumpActiveTaskStack() const;  // what waits, and who put it there: a line for each

  bool Run();      // one pass, by the runner in each frame; true when the budget ended it
  void RunOnce();  // one turn for each queue, whatever the budget

  bool UseDispatchThreshold = true;
  float DispatchThreshold = 0.05f;  // seconds of each frame
  int CurrentFrame = 0;
  float ElapsedSecondsSinceLastFrame = 0;
  std::atomic<int> YieldSliceCount = 0;  // steps that an item may make in one turn
  Signal<const std::exception&> ExceptionCatchedWhileRun;

 private:
  UIThreadDispatcher();
  TaskNode Enqueue(DispatchQueue& queue, TaskItem item);
  void TakePosted(MainThread::Work work, std::source_location at);
  bool RunQueues();
  void ResetWaits();

  inline static std::atomic<UIThreadDispatcher*> instance_ = nullptr;
  DispatchQueue super_, main_;
  Connection failures_[2];
};
