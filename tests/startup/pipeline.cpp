#include <gmock/gmock.h>

#include "base/Log.h"
#include "engine/loop/Engine.h"
#include "shell/MainScene.h"
#include "startup/StartPipeline.h"
#include "tests/NewRegistry.h"
#include "ui/UIViewController.h"

using testing::ElementsAre;

// Time, then two tasks side by side, and one that needs both.
class Pipeline : public testing::Test {
 protected:
  Pipeline() {
    UIViewController::Clear();
    BuildMainScene();
    for (const auto& [name, after] : std::initializer_list<std::pair<std::string, std::vector<std::string>>>{
             {"Dance", {"Dress", "Shoes"}}, {"Time", {}}, {"Dress", {"Time"}}, {"Shoes", {"Time"}}})
      tasks.Add(name, Task(name, after));
  }

  LoadObject Task(const std::string& name, std::vector<std::string> after = {}) {
    const auto run = [this, name](const TaskLoader& reports) {
      begun.push_back(name);
      if (name == broken) throw std::runtime_error("torn");
      if (endAtOnce) reports.FinishTask(name);
      tell = [reports](const std::string& done) { reports.FinishTask(done); };
    };
    return LoadObject(int(name.size()), run, 1, std::move(after));
  }

  StartPipeline::Listener Listener() {
    return {[this](float done) { progress.push_back(done); }, [this] { ++games; }};
  }

  const NewRegistry registry;
  Engine engine;
  OrderedMap<std::string, LoadObject> tasks;
  std::vector<std::string> begun, log;
  std::vector<float> progress;
  std::function<void(const std::string&)> tell;
  std::string broken;
  bool endAtOnce = false;
  int games = 0;
  const LogHook hook{[this](LogType, std::string_view text) { log.emplace_back(text); }};
};

TEST_F(Pipeline, BeginsEachTaskOnceAfterAllThatItNeeds) {
  StartPipeline start(tasks, Listener());
  start.Start();
  EXPECT_THAT(begun, ElementsAre("Time"));
  tell("Time");
  tell("Time");
  tell("Hat");  // nobody knows it
  EXPECT_THAT(begun, ElementsAre("Time", "Dress", "Shoes"));
  tell("Shoes");
  EXPECT_EQ(start.GetUnfinishTaskKey(), "Dance_Dress");
  EXPECT_EQ(start.GetUnfinishTaskIds(), "5_5");
  tell("Dress");
  EXPECT_EQ(games, 0);
  tell("Dance");
  EXPECT_EQ(games, 1);
  EXPECT_THAT(progress, ElementsAre(.25f, .5f, .75f, 1));
}

TEST_F(Pipeline, RunsTasksThatEndAtOnce) {
  endAtOnce = true;
  StartPipeline start(tasks, Listener());
  start.Start();
  EXPECT_THAT(begun, ElementsAre("Time", "Dress", "Shoes", "Dance"));
  EXPECT_EQ(games, 1);
}

TEST_F(Pipeline, WaitsForWhatFailsAndSaysSo) {
  endAtOnce = true;
  broken = "Dress";
  StartPipeline start(tasks, Listener());
  start.Start();
  EXPECT_THAT(begun, ElementsAre("Time", "Dress", "Shoes"));
  engine.Step(6);
  engine.Step(6);
  EXPECT_THAT(log, testing::Contains("Modern loader task threw before FinishTask: Dress failed: torn"));
  EXPECT_EQ(std::ranges::count(log, "Modern loader pending tasks: Dance,Dress"), 2);
  EXPECT_EQ(games, 0);
}

TEST_F(Pipeline, ThatIsStoppedIsSilent) {
  StartPipeline start(tasks, Listener());
  start.Start();
  start.Stop();
  log.clear();
  tell("Time");
  engine.Step(6);
  EXPECT_THAT(begun, ElementsAre("Time"));
  EXPECT_TRUE(progress.empty());
  EXPECT_THAT(log, testing::Not(testing::Contains(testing::HasSubstr("Modern loader"))));
}
