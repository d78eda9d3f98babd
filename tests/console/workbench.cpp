#include <map>
#include <thread>

#include "console/DebugView.h"
#include "shell/GameManager.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"

// What belongs to one file alone has no name in a stack.
[[gnu::noinline]] bool LoseAHat() { return LogError("the hat box is empty"), true; }

namespace {

struct DeveloperBuild {
  DeveloperBuild() { GameManager::DebugMode = true; }
  ~DeveloperBuild() { GameManager::DebugMode = false; }
};
struct Workbench : DeveloperBuild, RunningGame {
  DebugViewModel& model() { return screens().GetView<DebugView>()->ViewModel(); }
  // By the beginning of its name. It may throw, as a button's listener may.
  void Press(std::string_view name, const std::string& input = "") {
    for (const auto& command : *model().DebugButtonInfoList())
      if (command->Text.starts_with(name)) return command->Action(button, input);
    FAIL() << name;
  }
  Button& button = engine.Scene().AddChild("pressed").Add<Button>();
};

TEST_F(Workbench, HasAllCommandsInTheirOrder) {
  const auto& commands = *model().DebugButtonInfoList();
  ASSERT_EQ(commands.size(), 59u);
  const std::pair<int, std::string> some[] = {{1, "sync user data"}, {8, "cheat finiah album (album id)"}, {20, "add Endless Treasure"},
                                              {33, "Show reward"}, {46, "Toggle All feature Lock: True"}, {59, "Reset SpinWheel Data"}};
  for (const auto& [number, name] : some) EXPECT_EQ(commands[std::size_t(number - 1)]->Text, name);
}

TEST_F(Workbench, OutlivesCommandsThatComeTooEarly) {
  ServiceManager::Clear();
  for (const char* name : {"sync user data", "Level up", "SetCurrencyToZero", "Change Total", "Reset Total", "Fake newsletter",
                           "Reset SpinWheel"})
    EXPECT_THROW(Press(name, "1"), BrokenPromise) << name;
}

// The players' build.
TEST_F(RunningGame, HasNoWorkbench) { EXPECT_FALSE(screens().GetView<DebugView>()); }

TEST_F(Workbench, HearsAllThreadsOnceAndInOrder) {
  constexpr int Threads = 8, Lines = 250;
  std::vector<std::thread> threads;
  for (int thread = 0; thread < Threads; ++thread)
    threads.emplace_back([thread] { for (int i = 0; i < Lines; ++i) LogWarning(Format("{0}:{1}.", thread, i)); });
  for (auto& thread : threads) thread.join();
  Run(2);
  std::map<int, int> next;
  for (const auto& row : model().Logs())
    for (int thread = 0; thread < Threads; ++thread)
      if (row->Text == Format("<color=#FFEB04FF>{0}:{1}.</color>", thread, next[thread])) ++next[thread];
  for (int thread = 0; thread < Threads; ++thread) EXPECT_EQ(next[thread], Lines);
}

TEST_F(Workbench, ShowsAnErrorInRedWithItsPlace) {
  ASSERT_TRUE(LoseAHat());
  engine.Step(0);
  const auto& row = *model().Logs().back();
  EXPECT_EQ(row.Text, "<color=#FF0000FF>the hat box is empty</color>");
  EXPECT_NE(row.Detail.find("LoseAHat()"), std::string::npos) << row.Detail;
}

TEST_F(Workbench, StopsAndClearsTheLog) {
  Press("Stop Log");
  LogError("unheard");
  Press("Stop Log");
  LogError("heard");
  engine.Step(0);
  EXPECT_EQ(model().Logs().back()->Text, "<color=#FF0000FF>heard</color>");
  for (const auto& row : model().Logs()) EXPECT_EQ(row->Text.find("unheard"), std::string::npos);
  Press("Clear Log");
  EXPECT_TRUE(model().Logs().empty());
}

TEST_F(Workbench, TakesNumbersOnlyWhereOneIsAskedFor) {
  int given = 0;
  model().AddNumberButton("test", [&](int number) { given = number; });
  Press("test", " +12 ");
  EXPECT_EQ(given, 12);
  EXPECT_THROW(Press("test", "a dozen"), std::invalid_argument);
  model().AskFor([&](int number) { given = number; });
  model().OnInputApplyCallback("7.9");
  EXPECT_EQ(given, 7);
  EXPECT_FALSE(model().OnInputApplyCallback);
}

}  // namespace
