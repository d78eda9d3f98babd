#include "core/threading/TaskLoader.h"

#include <algorithm>
#include <set>

#include "base/Contains.h"
#include "base/Format.h"
#include "core/diagnostics/DebugLog.h"
#include "core/threading/UIThreadDispatcher.h"
#include "engine/loop/TaskPool.h"
#include "engine/loop/Tween.h"
#include "engine/ui/Image.h"

struct TaskLoader::State {
  struct Task : LoadObject {
    bool started = false;
  };

  TaskThread thread;
  Ref<Image> bar;
  OrderedMap<std::string, Task> tasks;
  std::vector<std::string> finished;
  Signal<const std::string&> taskFinished;
  std::function<void()> onFinishAllTasks;
  Decimal finishPercentage, total, current;
  bool printLog = false, isStopped = false;

  bool IsFinished(const std::string& key) const { return Contains(finished, key); }

  // One that names a task twice never is.
  bool IsReady(const Task& task) const {
    const std::set<std::string> keys(task.DependOnKey.begin(), task.DependOnKey.end());
    const auto done = std::ranges::count_if(keys, [this](const auto& key) { return IsFinished(key); });
    return !task.started && std::size_t(done) == task.DependOnKey.size();
  }

  template <class Name>
  std::string Unfinished(std::string_view separator, Name name) const {
    std::string text;
    for (const auto& [key, task] : tasks)
      if (!IsFinished(key)) text.append(text.empty() ? "" : separator).append(name(key, task));
    return text;
  }
  std::string UnfinishedKeys(std::string_view separator) const {
    return Unfinished(separator, [](const std::string& key, const Task&) { return key; });
  }
};

TaskLoader::TaskLoader(Ref<Image> progressBar, TaskThread thread)
    : state_(std::make_shared<State>(State{thread, std::move(progressBar)})) {}

void TaskLoader::Add(std::string key, LoadObject task) const {
  state_->total += task.Value;
  state_->tasks.Add(std::move(key), {std::move(task)});
}

void TaskLoader::Add(const OrderedMap<std::string, LoadObject>& tasks) const {
  for (const auto& [key, task] : tasks) Add(key, task);
}

void TaskLoader::SetFakeProgressPercent(Decimal percent) const {
  state_->total += state_->total * (Decimal(3) / 2 + percent);
  state_->finishPercentage += percent;
}

void TaskLoader::Start(std::function<void()> onFinishAllTasks, bool printLog) const {
  state_->onFinishAllTasks = std::move(onFinishAllTasks);
  state_->printLog = printLog;
  if (state_->tasks.IsEmpty()) return OnProgressUpdated();
  std::vector<std::string> first;
  for (const auto& [key, task] : state_->tasks)
    if (task.DependOnKey.empty()) first.push_back(key);
  for (const std::string& key : first) Execute(key);
}

// A task may finish others, and the whole loader, before this returns.
void TaskLoader::Execute(const std::string& key) const {
  auto* task = state_->tasks.Find(key);
  if (!task || std::exchange(task->started, true)) return;
  const auto run = [loader = *this, todo = task->Todo, key] { Safely("the load task " + key, [&] { todo(loader); }); };
  if (state_->thread == TaskThread::Main) UIThreadDispatcher::Instance().InvokeOrEnqueueOnMainThread(run);
  else TaskPool::Shared().Run(run);
}

void TaskLoader::FinishTask(std::string key) const {
  UIThreadDispatcher::Instance().InvokeOrEnqueueOnMainThread([loader = *this, key = std::move(key)] { loader.OnFinished(key); });
}

void TaskLoader::OnFinished(const std::string& key) const {
  State& state = *state_;
  if (state.isStopped || state.IsFinished(key)) return;
  state.finished.push_back(key);
  state.taskFinished.Emit(key);
  if (const auto* task = state.tasks.Find(key)) {
    if (state.total != 0) state.finishPercentage += task->Value / state.total;
    state.current += task->Value;
    ShowProgress();
    std::vector<std::string> next;
    for (const auto& [name, waiting] : state.tasks)
      if (std::ranges::count(waiting.DependOnKey, key) && state.IsReady(waiting)) next.push_back(name);
    for (const std::string& name : next) Execute(name);
  }
  if (state.printLog) DebugLog::Log(Format("Finished: {0}, In Progress: {1}", key, state.UnfinishedKeys(",")));
}

void TaskLoader::Stop() const {
  state_->isStopped = true;
  state_->tasks.Clear();
  state_->onFinishAllTasks = nullptr;
}

// The end of the last movement ends the loading, so that the player sees a full bar.
void TaskLoader::ShowProgress() const {
  const Ref<Image> bar = state_->bar;
  if (!bar) return OnProgressUpdated();
  Tween::To(bar.Get(), [bar] { return bar->FillAmount; }, [bar](float amount) { bar->FillAmount = amount; },
            state_->finishPercentage.ToFloat(), 1)
      .SetId("StartLoaderSlider")
      .OnComplete([loader = *this] { loader.OnProgressUpdated(); });
}

void TaskLoader::OnProgressUpdated() const {
  State& state = *state_;
  if (state.finished.size() != state.tasks.Size()) return;
  if (state.printLog) DebugLog::LogWarning("Finish all task");
  if (const auto callback = std::exchange(state.onFinishAllTasks, nullptr)) callback();
  state.tasks.Clear();
  state.finishPercentage = state.total = state.current = 0;
}

Signal<const std::string&>& TaskLoader::TaskFinished() const { return state_->taskFinished; }
Decimal TaskLoader::FinishPercentage() const { return state_->finishPercentage; }
Decimal TaskLoader::TotalProgress() const { return state_->total; }
Decimal TaskLoader::CurrentProgress() const { return state_->current; }
std::string TaskLoader::GetUnfinishTaskKey() const { return state_->UnfinishedKeys("_"); }
std::string TaskLoader::GetUnfinishTaskIds() const {
  return state_->Unfinished("_", [](const std::string&, const State::Task& task) { return ToText(task.Id); });
}
