#include "core/threading/UIThreadDispatcher.h"

#include <chrono>
#include <stdexcept>
#include <vector>

#include "base/Log.h"

UIThreadDispatcher::UIThreadDispatcher() {
  const auto report = [this](const std::exception& error) {
    LogException("a step on the main thread", error);
    ExceptionCatchedWhileRun.Emit(error);
  };
  failures_[0] = super_.DispatchFailed.Connect(report);
  failures_[1] = main_.DispatchFailed.Connect(report);
}

UIThreadDispatcher& UIThreadDispatcher::Instance() {
  if (UIThreadDispatcher* instance = instance_) return *instance;
  throw std::logic_error("UIThreadDispatcher is not instantiated");
}

UIThreadDispatcher& UIThreadDispatcher::Instantiate() {
  static auto& all = *new std::vector<UIThreadDispatcher*>;  // never freed: a worker may still hold an old one
  Reset();
  UIThreadDispatcher* made = instance_ = all.emplace_back(new UIThreadDispatcher);
  MainThread::PostThrough([made](MainThread::Work work, std::source_location at) { made->TakePosted(std::move(work), at); });
  return *made;
}

void UIThreadDispatcher::Reset() {
  UIThreadDispatcher* old = instance_.exchange(nullptr);
  if (!old) return;
  old->super_.Close();
  std::vector<std::shared_ptr<TaskItem>> left;  // freed at the end, without a lock: what they captured may post again
  MainThread::TakeBack([&] {
    left = old->main_.Close();
    std::vector<MainThread::Work> posted;
    for (const auto& item : left)
      if (item->Outlives) posted.push_back([item] { item->Task.Step(); });
    return posted;
  });
}

// What the main thread posts, it wants to happen in another frame than this one.
void UIThreadDispatcher::TakePosted(MainThread::Work work, std::source_location at) {
  auto item = std::make_shared<TaskItem>(std::move(work), at);
  item->Outlives = true;
  if (IsMainThread()) item->FirstFrame = CurrentFrame + 1;
  main_.Enqueue(std::move(item));
}

void UIThreadDispatcher::InvokeOrEnqueueOnMainThread(std::function<void()> action, std::source_location at) {
  if (IsMainThread()) action();
  else Enqueue(main_, TaskItem(std::move(action), at));
}

TaskNode UIThreadDispatcher::Enqueue(DispatchQueue& queue, TaskItem item) {
  item.YieldSliceCount = YieldSliceCount;
  return queue.Enqueue(std::make_shared<TaskItem>(std::move(item)));
}

bool UIThreadDispatcher::RemoveTasksFromMainThread(std::span<const TaskNode> nodes) {
  bool any = false;
  for (const TaskNode& node : nodes) any |= RemoveTaskFromMainThread(node);
  return any;
}

std::string UIThreadDispatcher::DumpActiveTaskStack() const { return super_.DumpTaskStacks() + main_.DumpTaskStacks(); }

bool UIThreadDispatcher::Run() {
  const bool ran = RunQueues();
  ResetWaits();
  return ran;
}

bool UIThreadDispatcher::RunQueues() {
  const auto start = std::chrono::steady_clock::now();
  const auto isOverBudget = [&] {
    return UseDispatchThreshold && std::chrono::duration<float>(std::chrono::steady_clock::now() - start).count() > DispatchThreshold;
  };
  for (DispatchQueue* queue : {&super_, &main_})
    while (queue->Run(CurrentFrame, !UseDispatchThreshold))
      if (isOverBudget()) return true;
  return false;
}

void UIThreadDispatcher::RunOnce() {
  for (DispatchQueue* queue : {&super_, &main_}) queue->Run(CurrentFrame, !UseDispatchThreshold);
  ResetWaits();
}

void UIThreadDispatcher::ResetWaits() {
  for (DispatchQueue* queue : {&super_, &main_}) queue->ResetWaitStatus(CurrentFrame, ElapsedSecondsSinceLastFrame);
}
