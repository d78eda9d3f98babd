#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "core/diagnostics/FileLogger.h"
#include "core/diagnostics/TimeoutDetector.h"
#include "engine/files/Folders.h"

using testing::HasSubstr;

TEST(FileLogger, WritesOnlyWhenEnabledAndSomewhere) {
  const auto folder = std::filesystem::temp_directory_path() / "core_tests_log";
  const auto file = folder / "logs/startup.log";
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder);
  Folders::Instance().PersistentData = folder;
  FileLogger::Log("lost");
  EXPECT_FALSE(std::filesystem::exists(file));

  FileLogger::Enabled = true;
  FileLogger::Init(FileLogger::LogRoot::CustomPath, "/proc/nowhere", "startup.log");
  FileLogger::LogException(std::runtime_error("broken"), "first step");
  FileLogger::Enabled = false;
  std::stringstream text;
  text << std::ifstream(file).rdbuf();
  EXPECT_THAT(text.str(), HasSubstr("===== Logger Init (fallback): "));
  EXPECT_THAT(text.str(), HasSubstr("Z [EXCEPTION] first step\nbroken\n"));
  std::filesystem::remove_all(folder);
}

TEST(TimeoutDetector, ReportsOnlyWhenForced) {
  std::atomic<int> reports = 0;
  const auto watch = [&](bool force) {
    const auto watchdog = TimeoutDetector::Start("step", [] { return std::string("a test"); }, 1, false, [&] { ++reports; }, force);
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
  };
  watch(false);
  EXPECT_EQ(reports, 0);
  watch(true);
  EXPECT_EQ(reports, 1);
}
