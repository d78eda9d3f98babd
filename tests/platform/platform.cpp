#include <gtest/gtest.h>

#include <future>
#include <thread>

#include "base/Format.h"
#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "engine/loop/Engine.h"
#include "engine/loop/TaskPool.h"
#include "platform/Address.h"
#include "platform/FileRemoteConfig.h"
#include "platform/FolderCloudFiles.h"
#include "platform/HouseStore.h"
#include "platform/LocalReports.h"
#include "platform/Platform.h"
#include "platform/TimedNotifications.h"
#include "tests/TemporaryFolder.h"

namespace {

struct PlatformTest : testing::Test {
  void RunTasks() {
    TaskPool::Shared().Drain();
    engine.Step(0);
  }
  TemporaryFolder folder;
  Engine engine;
};

// A store that sells hats to whoever plays.
struct Hatter : PlatformTest {
  ~Hatter() override { HouseStore::AsksIn({}, DateTime::Now); }
  void Open(const char* ledger) {
    const auto buy = [this](const HouseStore::Sale& sale, const auto& answer) { purse = sale.Purse, answer(true); };
    HouseStore::AsksIn(buy, clock, [this] { return player; });
    WriteWholeFile(folder / "prices.json", ToJson(std::vector<HouseStore::Price>{{"hat", 1}}));
    store = std::make_unique<HouseStore>(folder / "prices.json", folder / ledger, 10);
    store->Post = [](const auto& answer) { answer(); };
    store->Start({"hat"}, {.Started = [this](const auto&) { heard += "open "; },
                           .Bought = [this](const auto&) { heard += "bought "; },
                           .BuyFailed = [this](const auto&, const auto& reason) { heard += reason; }});
  }

  std::unique_ptr<HouseStore> store;
  HouseStore::Clock clock = DateTime::Now;
  std::string player = "ann", heard;
  double purse = 0;
};

}  // namespace

TEST_F(PlatformTest, ReadsRemoteSettingsFromAFile) {
  FileRemoteConfig config(folder / "config.json");
  RemoteConfig::Fetched fetched;
  const auto fetch = [&] {
    config.Fetch([&](const RemoteConfig::Fetched& answer) { fetched = answer; });
    RunTasks();
  };
  fetch();
  EXPECT_NE(fetched.error, "");
  WriteWholeFile(folder / "config.json", "[1, 2]");
  fetch();
  EXPECT_NE(fetched.error, "");
  WriteWholeFile(folder / "config.json", R"({"text": "a \"b\"", "number": 1.5, "switch": true, "object": {"2": 80, "1.5": 40}})");
  fetch();
  EXPECT_EQ(fetched.error, "");
  EXPECT_EQ(ToJson(fetched.values), R"({"text":"a \"b\"","number":"1.5","switch":"true","object":"{\"2\":80,\"1.5\":40}"})");
}

TEST_F(PlatformTest, RaisesTheVersionsOfWhatIsNewEachSeason) {
  WriteWholeFile(folder / "config.json", R"({"book": 7, "wheel": 1, "cards": 1, "seasons": [
      {"first": "2026-12-01", "months": 2, "versions": ["book", "lost"]},
      {"first": "2026-12-01", "days": [1, 11], "versions": ["cards"]}]})");
  const struct { DateTime day; int book, cards; } cases[] = {
      {DateTime::Of(2026, 5, 1), 7, 1}, {DateTime::Of(2026, 12, 11), 7, 2}, {DateTime::Of(2027, 1, 31, 23, 59, 59), 7, 4},
      {DateTime::Of(2027, 2, 1), 8, 5}, {DateTime::Of(2028, 11, 30), 18, 48}};
  for (const auto& test : cases) {
    const auto values = FileRemoteConfig::Read(folder / "config.json", test.day).values;
    EXPECT_EQ(ToJson(values), Format(R"({"book":"{0}","wheel":"1","cards":"{1}"})", test.book, test.cards));
  }
}

TEST_F(PlatformTest, HasSettingsOfTheirOwnForSomeDaysOfAMonth) {
  WriteWholeFile(folder / "config.json", R"({"wheel": 2, "days": {"6": {"wheel": 1}, "16": {"wheel": 3}}})");
  const std::pair<int, std::string> days[] = {{1, "2"}, {6, "1"}, {16, "3"}, {26, "2"}};
  for (const auto& [day, wheel] : days)
    EXPECT_EQ(FileRemoteConfig::Read(folder / "config.json", DateTime::Of(2027, 1, day)).values["wheel"], wheel);
}

TEST_F(PlatformTest, PublishesWholeFilesOfAFolder) {
  WriteWholeFile(folder / "secret", "a secret");
  WriteWholeFile(folder / "cloud/appdb/1/app.db", "content");
  FolderCloudFiles files(folder / "cloud");
  const auto download = [&](const std::string& name) {
    std::string answer;
    files.Download(name, folder / "save/app.db", [&](auto received, auto total) { answer += Format("{0}/{1}", received, total); },
                   [&](const std::string& error) { answer += error.empty() ? " done" : " failed"; });
    RunTasks();
    return answer;
  };
  EXPECT_EQ(download("appdb/1/app.db"), "7/7 done");
  EXPECT_EQ(download("appdb/2/app.db"), " failed");
  EXPECT_EQ(download("../secret"), " failed");
  EXPECT_EQ(ReadWholeFile(folder / "save/app.db"), "content");
}

TEST_F(PlatformTest, NotesReportsInReadableFiles) {
  LocalAnalytics(folder / "logs/analytics.log").LogEvent("networkFail", {{"StatusCode", "500"}});
  LocalCrashReports(folder / "logs/analytics.log").SetCustomKey("level", "3");
  const std::string log = ReadWholeFile(folder / "logs/analytics.log").value_or("");
  EXPECT_EQ(log.find(" networkFail {\"StatusCode\":\"500\"}\n"), 19u);
  EXPECT_NE(log.find(" level = 3\n"), std::string::npos);
  LocalLog(folder / "logs").Write("a folder takes nothing, and nobody minds");
}

// While the first one is being shown, others are planned and become due, however long that takes.
TEST_F(PlatformTest, ShowsNotificationsWhenTheyAreDue) {
  std::promise<void> planned;
  std::mutex mutex;
  std::condition_variable changed;
  std::string log;
  const auto note = [&](const std::string& text) {
    std::lock_guard lock(mutex);
    log += text;
    changed.notify_all();
  };
  const auto logged = [&](const std::string& text) {
    std::unique_lock lock(mutex);
    return changed.wait_for(lock, std::chrono::seconds(20), [&] { return log == text; });
  };
  TimedNotifications notifications([&, isPlanned = planned.get_future().share()](const TimedNotifications::Notice& notice) {
    note(notice.title);
    isPlanned.wait();
    return [&, title = notice.title] { note("-" + title); };
  });
  notifications.Schedule("open ", "", DateTime::Now());
  EXPECT_TRUE(logged("open ")) << log;
  const DateTime soon = DateTime::Now().AddSeconds(0.05);
  notifications.Schedule("never ", "", soon);
  notifications.CancelPending();
  notifications.Schedule("second ", "", soon.AddSeconds(0.05));
  notifications.Schedule("later ", "", soon.AddHours(1));
  notifications.Schedule("first ", "", soon);
  planned.set_value();
  EXPECT_TRUE(logged("open first second ")) << log;
  notifications.Schedule("last ", "", soon);
  EXPECT_TRUE(logged("open first second last ")) << log;  // one at a time: the others are on the screen now
  notifications.DismissShown();
  TaskPool::Shared().Drain();
  for (const char* dismissed : {"-open ", "-first ", "-second "}) EXPECT_NE(log.find(dismissed), log.npos) << log;
}

TEST_F(Hatter, RefusesAPurchaseThatItCannotNote) {
  WriteWholeFile(folder / "till", "a file where the ledger's folder should be");
  Open("till/ledger.json");
  store->Buy("hat");
  EXPECT_EQ(heard, "open Unknown");
}

TEST_F(Hatter, KeepsWhatWasPaidForUntilItsBuyerPlaysAgain) {
  Open("ledger.json");
  store->Buy("hat");
  player = "bob";
  Open("ledger.json");
  EXPECT_EQ(heard, "open bought open ");
  player = "ann";
  Open("ledger.json");
  EXPECT_EQ(heard, "open bought open open bought ");
}

// It gets some money each week, and not for the years by which the machine's clock was wrong on some evening.
TEST_F(Hatter, FillsThePurseByTheRightClock) {
  double left = 10;
  for (const DateTime day : {DateTime::Of(2040, 1, 1), DateTime::Of(2027, 6, 1), DateTime::Of(2009, 1, 1), DateTime::Of(2027, 6, 2)}) {
    clock = [day] { return day; };
    Open("ledger.json");
    store->Buy("hat");
    EXPECT_EQ(purse, left--) << day.ToString();
  }
}

TEST_F(PlatformTest, TheStoreKeepsADamagedLedger) {
  WriteWholeFile(folder / "ledger.json", "half of it");
  EXPECT_TRUE(HouseStore(folder / "prices.json", folder / "ledger.json", 10).Read().Purchases.empty());
  EXPECT_EQ(ReadWholeFile(folder / "ledger.json.damaged"), "half of it");
}

TEST_F(PlatformTest, ServicesAreChosenByName) {
  EXPECT_THROW(Platform::Use({.Analytics = "a service that nobody knows"}), std::invalid_argument);
  Platform::Use({.Notifications = "log"});
  EXPECT_TRUE(Platform::Instance().Notifications);
}

TEST_F(PlatformTest, OpensPagesAndMailsButStartsNoPrograms) {
  const std::string path = std::getenv("PATH");
  WriteWholeFile(folder / "xdg-open", "#!/bin/sh\necho \"$# $1\" >> '" + (folder / "opened").string() + "'\n");
  std::filesystem::permissions(folder / "xdg-open", std::filesystem::perms::owner_all);
  setenv("PATH", (std::filesystem::path(folder).string() + ":" + path).c_str(), 1);
  EXPECT_TRUE(OpenAddress("https://example.com/?a=1&b='$(date)'"));
  for (const char* address : {"file:///etc/passwd", "/bin/sh", "javascript:alert(1)", "https://a\n--help", "https", "", "-h"})
    EXPECT_FALSE(OpenAddress(address)) << address;
  setenv("PATH", path.c_str(), 1);
  for (int i = 0; i < 500 && ReadWholeFile(folder / "opened").value_or("").empty(); ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  EXPECT_EQ(ReadWholeFile(folder / "opened"), "1 https://example.com/?a=1&b='$(date)'\n");
}
