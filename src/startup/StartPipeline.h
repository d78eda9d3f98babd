#pragma once
#include <chrono>
#include <set>
#include <stop_token>

#include "core/threading/TaskLoader.h"

// Runs the tasks of a start without waiting for anything: each of them begins once, as soon as all that it depends on is done.
// They begin on the main thread, where records and services belong; what blocks they give to a worker themselves.
class StartPipeline : public Mortal {
 public:
  struct Listener {
    std::function<void(float)> onProgress;  // how many of all tasks are done, from 0 to 1
    std::function<void()> onDone;
  };

  StartPipeline(const OrderedMap<std::string, LoadObject>& tasks, Listener listener, bool isVerbose = false);
  ~StartPipeline() override { Stop(); }

  void Start();
  void Stop();  // without a word: begins nothing more, and hears of nothing

  std::string GetUnfinishTaskKey(std::string_view separator = "_") const;
  std::string GetUnfinishTaskIds() const;

 private:
  struct Task {
    LoadObject Work;
    std::set<std::string> WaitsFor;
    bool IsStarted = false, IsDone = false;
    std::chrono::steady_clock::time_point Start;
  };

  bool CanBegin() const;
  void BeginReadyTasks();
  void Begin(const std::string& name, Task& task);
  void OnFinished(const std::string& name);
  void ReportPendingTasks();  // and again after a while
  template <class Describe> std::string Unfinished(std::string_view separator, Describe describe) const;

  OrderedMap<std::string, Task> tasks_;
  Listener listener_;
  const bool isVerbose_;
  const TaskLoader reports_{TaskThread::Main};  // has no tasks of its own: they tell it when they are done
  std::stop_source stop_;
  std::size_t doneCount_ = 0;
};
