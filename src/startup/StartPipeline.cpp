#include "startup/StartPipeline.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Log.h"
#include "core/threading/EngineTaskPipeline.h"
#include "shell/GameManager.h"

namespace {

constexpr float SecondsBetweenReports = 5;

}  // namespace

StartPipeline::StartPipeline(const OrderedMap<std::string, LoadObject>& tasks, Listener listener, bool isVerbose)
    : listener_(std::move(listener)), isVerbose_(isVerbose) {
  for (const auto& [name, task] : tasks) tasks_.Add(name, {task, {task.DependOnKey.begin(), task.DependOnKey.end()}});
  reports_.TaskFinished().Connect<&StartPipeline::OnFinished>(this);
}

void StartPipeline::Start() {
  if (!CanBegin()) return LogError("Modern loader deadlock: no root tasks (cycle or all tasks depend on missing keys)");
  GameManager::Instance()->Delay(SecondsBetweenReports, Weakly(this, [this] { ReportPendingTasks(); }));
  BeginReadyTasks();
}

void StartPipeline::Stop() {
  stop_.request_stop();
  reports_.Stop();
  listener_ = {};
}

bool StartPipeline::CanBegin() const {
  for (const auto& [name, task] : tasks_)
    for (const std::string& other : task.WaitsFor)
      if (!tasks_.Contains(other)) LogError(Format("Modern loader missing dependency key: task={0} dependsOn={1}", name, other));
  return tasks_.IsEmpty() || std::ranges::any_of(tasks_, [](const auto& entry) { return entry.second.WaitsFor.empty(); });
}

// A task may be done before its turn here ends. The others that wait for it have begun by then, and the game, too.
void StartPipeline::BeginReadyTasks() {
  for (auto& [name, task] : tasks_)
    if (!stop_.stop_requested() && task.WaitsFor.empty() && !std::exchange(task.IsStarted, true)) Begin(name, task);
  if (doneCount_ < tasks_.Size()) return;
  if (tasks_.IsEmpty() && listener_.onProgress) listener_.onProgress(1);
  if (const auto onDone = std::exchange(listener_.onDone, nullptr)) onDone();
}

// One that fails stays pending, and with it all that wait for it.
void StartPipeline::Begin(const std::string& name, Task& task) {
  if (isVerbose_) LogInfo("Modern loader scheduling: " + name);
  task.Start = std::chrono::steady_clock::now();
  const auto run = [name, work = task.Work.Todo, reports = reports_] {
    try {
      work(reports);
    } catch (const std::exception& error) {
      LogException("Modern loader task threw before FinishTask: " + name, error);
    }
  };
  EngineTaskPipeline::CreateDefault().RunFunctionOnEngineThreadAsync(run, stop_.get_token());
}

void StartPipeline::OnFinished(const std::string& name) {
  Task* task = tasks_.Find(name);
  if (!task) return LogWarning("Modern loader got FinishTask for unknown id: " + name);
  const std::chrono::duration<double> time = std::chrono::steady_clock::now() - task->Start;
  if (isVerbose_) LogInfo(Format("Modern loader task time: {0} = {1}s", name, time.count()));
  task->IsDone = true;
  ++doneCount_;
  for (auto& [other, waiting] : tasks_) waiting.WaitsFor.erase(name);
  if (listener_.onProgress) listener_.onProgress(float(doneCount_) / float(tasks_.Size()));
  BeginReadyTasks();
}

void StartPipeline::ReportPendingTasks() {
  if (stop_.stop_requested() || doneCount_ == tasks_.Size()) return;
  LogWarning("Modern loader pending tasks: " + GetUnfinishTaskKey(","));
  GameManager::Instance()->Delay(SecondsBetweenReports, Weakly(this, [this] { ReportPendingTasks(); }));
}

template <class Describe>
std::string StartPipeline::Unfinished(std::string_view separator, Describe describe) const {
  std::string text;
  for (const auto& [name, task] : tasks_)
    if (!task.IsDone) text.append(text.empty() ? "" : separator).append(describe(name, task));
  return text;
}

std::string StartPipeline::GetUnfinishTaskKey(std::string_view separator) const {
  return Unfinished(separator, [](const std::string& name, const Task&) { return name; });
}

std::string StartPipeline::GetUnfinishTaskIds() const {
  return Unfinished("_", [](const std::string&, const Task& task) { return ToText(task.Work.Id); });
}
