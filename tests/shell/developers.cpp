#include <gtest/gtest.h>

#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "data/DbLogExtensions.h"
#include "data/sqlite/SQLiteConnection.h"
#include "engine/files/Folders.h"
#include "shell/BuildManager.h"
#include "shell/GameManager.h"
#include "shell/ProjectPath.h"
#include "support/PerformanceOverlay.h"
#include "tests/TemporaryFolder.h"
#include "tests/ui/RunningGame.h"

// What belongs to one file alone has no name in a stack.
[[gnu::noinline]] bool LoseAGlove() { return LogWarning("one glove is left"), true; }

namespace {

struct Build {
  Build(bool isForDevelopers, const char* settings) {
    Folders::Instance().PersistentData = folder;
    BuildInfo build;
    EXPECT_TRUE(JsonText(Format(R"({"GameSettings":{0}})", settings)).Root().Read(build));
    build.DebugMode = isForDevelopers;
    BuildManager::SetInfo(build);
  }
  ~Build() { BuildManager::SetInfo({}), BuildInfo::ClearLogs(), DbLogExtensions::Enabled = false; }
  std::string Log(const char* name) const { return ReadWholeFile(folder / name).value_or(""); }
  TemporaryFolder folder;
};
struct Players : Build, RunningGame {
  Players() : Build(false, "{}") {}
};
struct Developers : Build, RunningGame {
  Developers() : Build(true, R"({"NetworkTimeOut":7,"DisableOnlineChallenge":true})") {}
};

void AskTheDatabase() {
  SQLite::SQLiteConnection tables(":memory:");
  DbLogExtensions::ExecuteScalarLogged<int>(tables, "select ?", "Wardrobe.Count", 5);
}

}  // namespace

TEST_F(Players, HaveNeitherLogsNorFigures) {
  AskTheDatabase();
  ASSERT_TRUE(LoseAGlove());
  for (const char* name : {"DebugLog.dk", "DbLog.dk"}) EXPECT_FALSE(std::filesystem::exists(folder / name)) << name;
  EXPECT_FALSE(engine.Find<PerformanceOverlay>());
  EXPECT_EQ(GameManager::Instance()->NetworkTimeOut, 18);
}

TEST_F(Developers, ReadWhereEachLineComesFrom) {
  ASSERT_TRUE(LoseAGlove());
  const std::string log = Log("DebugLog.dk");
  EXPECT_NE(log.find("Warning,one glove is left\nLoseAGlove()\n"), log.npos) << log;
  AskTheDatabase();
  EXPECT_NE(Log("DbLog.dk").find("[DB],Wardrobe.Count,"), std::string::npos);
  EXPECT_EQ(GameManager::Instance()->NetworkTimeOut, 7);
  EXPECT_TRUE(GameManager::Instance()->DisableOnlineChallenge);
}

TEST_F(Developers, SeeThePaceUntilTheyHideIt) {
  const auto overlay = engine.Find<PerformanceOverlay>();
  ASSERT_TRUE(overlay);
  Run(1.1f);
  EXPECT_NE(overlay->Pace->Value.find(" fps, longest 50 ms, "), std::string::npos) << overlay->Pace->Value;
  GameManager::Instance()->ShowDebugUI = false;
  engine.Step(0);
  EXPECT_FALSE(overlay->Plate->ActiveSelf());
}
