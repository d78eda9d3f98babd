#include <gmock/gmock.h>

#include "core/threading/TaskLoader.h"
#include "core/threading/UIThreadDispatcherRunner.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Image.h"

using testing::ElementsAre;

class Loading : public testing::Test {
 protected:
  Loading() { engine.Scene().AddChild("Dispatcher").Add<UIThreadDispatcherRunner>(); }

  LoadObject Task(std::string key, int id, int weight, std::vector<std::string> after = {}) {
    const auto run = [this, key](const TaskLoader& loader) {
      started.push_back(key);
      if (endsAtOnce) loader.FinishTask(key);
    };
    return LoadObject(id, run, weight, std::move(after));
  }
  void Fill(const TaskLoader& loader) {
    loader.Add({{"A", Task("A", 1, 1)}, {"B", Task("B", 2, 1, {"A"})}});
    loader.Add("C", Task("C", 3, 2, {"A", "B"}));
  }
  void Start(const TaskLoader& loader) {
    loader.Start([this] { ++completed; });
  }

  Engine engine;
  std::vector<std::string> started;
  int completed = 0;
  bool endsAtOnce = false;
};

TEST_F(Loading, RunsEachTaskAfterThoseItNeeds) {
  TaskLoader loader(TaskThread::Main);
  Fill(loader);
  Start(loader);
  EXPECT_THAT(started, ElementsAre("A"));

  loader.FinishTask("A");
  loader.FinishTask("A");
  EXPECT_THAT(started, ElementsAre("A", "B"));
  EXPECT_EQ(loader.FinishPercentage().ToString(), "0.25");
  EXPECT_EQ(loader.GetUnfinishTaskIds(), "2_3");
  EXPECT_EQ(loader.GetUnfinishTaskKey(), "B_C");

  loader.FinishTask("B");
  EXPECT_THAT(started, ElementsAre("A", "B", "C"));
  EXPECT_EQ(completed, 0);
  loader.FinishTask("C");
  loader.FinishTask("later");
  EXPECT_EQ(completed, 1);
}

TEST_F(Loading, TasksThatEndAtOnceRunOnce) {
  endsAtOnce = true;
  TaskLoader loader(TaskThread::Main);
  Fill(loader);
  Start(loader);
  EXPECT_THAT(started, ElementsAre("A", "B", "C"));
  EXPECT_EQ(completed, 1);
}

TEST_F(Loading, WithoutTasksItIsDone) {
  Start(TaskLoader(TaskThread::Main));
  EXPECT_EQ(completed, 1);
}

TEST_F(Loading, TheBarFillsBeforeTheEnd) {
  auto& bar = engine.Scene().AddChild("Bar").Add<Image>();
  bar.FillAmount = 0;
  TaskLoader loader(&bar, TaskThread::Main);
  loader.SetFakeProgressPercent(Decimal(1) / 2);
  loader.Add("A", Task("A", 1, 1));
  Start(loader);
  loader.FinishTask("A");
  engine.Step(0.9f);
  EXPECT_EQ(completed, 0);
  engine.Step(0.2f);
  EXPECT_EQ(completed, 1);
  EXPECT_FLOAT_EQ(bar.FillAmount, 1.5f);
}

TEST_F(Loading, SideTasksFinishFromTheirThreads) {
  TaskLoader loader(TaskThread::Side);
  for (int i = 0; i < 16; ++i) {
    const std::string key = std::to_string(i);
    const auto run = [key](const TaskLoader& running) { running.FinishTask(key); };
    loader.Add(key, LoadObject(i, run, 1));
  }
  Start(loader);
  for (int i = 0; i < 5000 && completed == 0; ++i) {
    engine.Step(0);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_EQ(completed, 1);
}
