#include <ctime>
#include <map>
#include <thread>

#include "console/DebugView.h"
#include "engine/graphics/Painter.h"
#include "engine/ui/Ui.h"
#include "shell/GameManager.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"

// What belongs to one file alone has no name in a stack.
[[gnu::noinline]] bool LoseAHat(std::string_view words) { return LogError(words), true; }

namespace {

#ifdef __SANITIZE_ADDRESS__
constexpr double LongestFrame = 170;  // milliseconds
#else
constexpr double LongestFrame = 17;
#endif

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
  // Of the processor, with all that there is to draw.
  double MillisecondsOfAFrame() {
    const auto now = [] {
      timespec time{};
      clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
      return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
    };
    const double start = now();
    engine.Step(0.016f);
    Painter painter;
    engine.Ui().Draw(painter);
    return now() - start;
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

TEST_F(Workbench, HearsAllThreadsOnceAndInOrderWhileTheGameGoesOn) {
  constexpr int Threads = 8, Lines = 1250;
  screens().GetView<DebugView>()->ShowBtn->Click();
  Run(1);
  const std::size_t all = model().Logs().size() + Threads * Lines;
  std::vector<std::thread> threads;
  for (int thread = 0; thread < Threads; ++thread)
    threads.emplace_back([thread] { for (int i = 0; i < Lines; ++i) LoseAHat(Format("hat {0}:{1}", thread, i)); });
  double longest = 0;
  EXPECT_TRUE(RunUntil([&] {
    longest = std::max(longest, MillisecondsOfAFrame());
    return model().Logs().size() == all;
  }));
  for (auto& thread : threads) thread.join();

  std::map<char, int> next;  // by thread
  for (const auto& row : model().Logs()) {
    const auto place = row->Text.find("hat ");
    if (place == std::string::npos) continue;
    const char thread = row->Text[place + 4];
    ASSERT_EQ(row->Text, Format("<color=#FF0000FF>hat {0}:{1}</color>", thread, next[thread]++));
    ASSERT_NE(row->Detail.find("LoseAHat("), std::string::npos) << row->Detail;
  }
  for (const auto& [thread, count] : next) EXPECT_EQ(count, Lines) << thread;
  EXPECT_LT(longest, LongestFrame);
}

TEST_F(Workbench, LeavesOutWhatItLogsItself) {
  model().Follow<&DebugViewModel::Logs>(model(), [] { LogWarning("a line is shown"); });
  LogError("heard");
  for (int frame = 0; frame < 5; ++frame) engine.Step(0);
  EXPECT_EQ(model().Logs().back()->Text, "<color=#FF0000FF>heard</color>");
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
