#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <future>
#include <sstream>

#include "core/diagnostics/FileLogger.h"
#include "core/diagnostics/TimeoutDetector.h"
#include "engine/files/Folders.h"
#include "tests/TemporaryFolder.h"

using testing::HasSubstr;

TEST(FileLogger, WritesOnlyWhenEnabledAndSomewhere) {
  const TemporaryFolder folder;
  const auto file = folder / "logs/startup.log";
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
}

TEST(TimeoutDetector, ReportsOnlyWhenForced) {
  using std::chrono::milliseconds;
  for (const auto& [force, patience] : {std::pair(false, milliseconds(20)), {true, milliseconds(60'000)}}) {
    std::promise<void> reported;
    const auto watchdog = TimeoutDetector::Start("step", [] { return std::string("a test"); }, 1, false,
                                                 [&] { reported.set_value(); }, force);
    EXPECT_EQ(reported.get_future().wait_for(patience) == std::future_status::ready, force);
  }
}

TEST(TimedLock, GivesUpInsteadOfHanging) {
  std::timed_mutex mutex;
  const auto lockElsewhere = [&] { return std::async(std::launch::async, [&] { TimedLock(mutex, std::chrono::milliseconds(1)); }); };
  {
    const TimedLock lock(mutex);
    EXPECT_THROW(lockElsewhere().get(), LockTimeoutException);
  }
  EXPECT_NO_THROW(lockElsewhere().get());
}
