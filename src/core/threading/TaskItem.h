#pragma once
#include <concepts>
#include <memory>
#include <source_location>
#include <string>
#include <type_traits>
#include <utility>

#include "base/Signal.h"
#include "engine/loop/Routine.h"

class DispatchQueue;

// A wait for the dispatcher only, which would pass over the length of Seconds().
struct ContinueAfterSeconds : Wait {
  explicit ContinueAfterSeconds(float seconds) : Wait{Kind::Countdown, seconds} {}
};

// A piece of work on its way to the main thread. Made from an action, a routine, or a function that returns a routine.
struct TaskItem {
  TaskItem(Routine task, std::source_location at = std::source_location::current()) : Task(std::move(task)), madeAt(at) {}
  template <std::invocable Work>
  TaskItem(Work work, std::source_location at = std::source_location::current()) : TaskItem(CreateFromAction(std::move(work)), at) {}

  // The work is kept until its last step.
  template <class Work>
  static Routine CreateFromAction(Work work) {
    if constexpr (std::same_as<std::invoke_result_t<Work&>, Routine>) {
      co_await work();
    } else {
      work();
      co_return;
    }
  }

  std::string CallStack() const;  // who enqueued it

  Signal<> Completed;
  Signal<const std::exception&> Failed;
  int Frame = -1;  // of its last turn
  int FirstFrame = 0;     // before it nobody behind this item gets a turn either
  bool Outlives = false;  // the queue: given back when that closes
  bool Started = false, Processing = false, Finished = false, Removed = false;
  float WaitSeconds = 0;
  int YieldSliceCount = 0;
  Routine Task;
  std::source_location madeAt;
};

// What enqueueing returns: names the item for its removal.
struct TaskNode {
  DispatchQueue* Queue = nullptr;
  std::shared_ptr<TaskItem> Node;
};
