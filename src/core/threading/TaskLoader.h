#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Decimal.h"
#include "base/OrderedMap.h"
#include "base/Signal.h"

class Image;
class TaskLoader;

enum class TaskThread { Main, Side };

// One task of a loader: what is to be done, how much it weighs, and which tasks have to finish before.
struct LoadObject {
  LoadObject(int id, std::function<void(const TaskLoader&)> toDo, Decimal value, std::vector<std::string> dependOnKey = {})
      : Todo(std::move(toDo)), Value(value), DependOnKey(std::move(dependOnKey)), Id(id) {}

  std::function<void(const TaskLoader&)> Todo;
  Decimal Value;
  std::vector<std::string> DependOnKey;
  int Id;  // for reports
};

// Runs named tasks, each as soon as those that it depends on have finished, and shows the finished share on a bar.
// This is a handle: a task that ends late keeps a copy and calls FinishTask on it, whoever else is still there.
class TaskLoader {
 public:
  explicit TaskLoader(TaskThread thread) : TaskLoader(nullptr, thread) {}
  TaskLoader(Ref<Image> progressBar, TaskThread thread);

  void Add(std::string key, LoadObject task) const;
  void Add(const OrderedMap<std::string, LoadObject>& tasks) const;  // for a view that follows its model's tasks
  void SetFakeProgressPercent(Decimal percent) const;  // a head start for the bar
  void Start(std::function<void()> onFinishAllTasks, bool printLog = false) const;
  void FinishTask(std::string key) const;  // by the task itself, from any thread
  void Stop() const;  // starts nothing more, and hears of nothing

  Signal<const std::string&>& TaskFinished() const;
  Decimal FinishPercentage() const;  // 0 to 1, more with a head start
  Decimal TotalProgress() const;
  Decimal CurrentProgress() const;
  std::string GetUnfinishTaskKey() const;  // "GetTime_UserLogIn"
  std::string GetUnfinishTaskIds() const;  // "1_5"

 private:
  struct State;
  void Execute(const std::string& key) const;
  void OnFinished(const std::string& key) const;
  void ShowProgress() const;
  void OnProgressUpdated() const;

  std::shared_ptr<State> state_;
};
