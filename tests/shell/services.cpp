#include <gtest/gtest.h>

#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "core/diagnostics/SystemInfo.h"
#include "engine/files/Content.h"
#include "engine/files/Folders.h"
#include "engine/loop/Engine.h"
#include "engine/loop/TaskPool.h"
#include "platform/FileRemoteConfig.h"
#include "platform/Platform.h"
#include "player/UserDataService.h"
#include "shell/AppsFlyerService.h"
#include "shell/BuildManager.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/MainScene.h"
#include "shell/MobileNotificationService.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shell/TimeManager.h"
#include "tests/TemporaryFolder.h"
#include "ui/UIViewController.h"

namespace {

// Notes what would leave the device.
struct Listener : Analytics, Attribution, CrashReports, Notifications {
  std::string log;
  void SetUserId(const std::string& id) override { log += "player " + id + "; "; }
  void SetUserId(std::string_view) override {}
  void SetCustomKey(std::string_view, std::string_view) override {}
  void Log(std::string_view breadcrumb) override { log.append(breadcrumb) += "; "; }
  void LogException(std::string_view text) override { log.append("exception: ").append(text) += "; "; }
  void Start(const std::string& key, const std::string&) override { log += "key " + key + "; "; }
  void LogEvent(const std::string& name, const EventParameters& parameters) override { log += name + ToJson(parameters) + "; "; }
  void Schedule(std::string title, std::string body, DateTime when) override {
    log += title + ": " + body + " in " + ToText(int(std::lround((when - DateTime::Now()).TotalMinutes()))) + " minutes; ";
  }
  void CancelPending() override { log += "none; "; }
  void DismissShown() override {}
};

class Services : public testing::Test {
 protected:
  Services() {
    Folders::Instance().PersistentData = folder;
    Platform::Instance().Analytics = analytics;
    Platform::Instance().Attribution = attribution;
    Platform::Instance().Notifications = notifications;
    UIViewController::Clear();
    ServiceManager::Clear();
    BuildMainScene();
  }

  std::shared_ptr<Listener> analytics = std::make_shared<Listener>(), attribution = std::make_shared<Listener>(),
                            notifications = std::make_shared<Listener>();
  TemporaryFolder folder;
  Engine engine;
};

}  // namespace

TEST_F(Services, AreMadeOnceAndAnewAfterARestart) {
  const auto first = Service<StatisticsService>().Get();
  EXPECT_EQ(Service<StatisticsService>().Get(), first);
  EXPECT_FALSE(Service<UserDataService>());
  ServiceManager::Clear();
  EXPECT_NE(Service<StatisticsService>().Get(), first);
}

TEST_F(Services, WorkersMayAskDuringARestart) {
  std::atomic<bool> isOver = false;
  std::thread worker([&] {
    while (!isOver) (void)Service<UserDataService>().Get();
  });
  for (int i = 0; i < 50; ++i) {
    ServiceManager::Clear();
    Service<UserDataService>() = std::make_shared<UserDataService>();
  }
  isOver = true;
  worker.join();
  EXPECT_TRUE(Service<UserDataService>());
}

TEST_F(Services, EveryRemoteSettingHasALocalValue) {
  const auto config = Service<FirebaseRemoteConfigService>().Get();
  using Tag = FirebaseRemoteConfigService::Tag;
  EXPECT_EQ(config->GetConfigStringValueByTag(Tag::INITIAL_COINS), "");
  std::string answers;
  const auto fetch = [&] {
    config->Init([&](auto status) { answers += ToText(status) + " "; });
    TaskPool::Shared().Drain();
    engine.Step(0);
  };
  fetch();
  for (int tag = 0; tag <= int(Tag::Iap_Ads_Watch_Max); ++tag)
    EXPECT_NE(config->GetConfigStringValueByTag(Tag(tag)), "") << FirebaseRemoteConfigService::GetMapperValueByTag(Tag(tag));
  EXPECT_EQ(config->GetConfigValueByTag(Tag::MAX_TICKET).LongValue(), 20);
  EXPECT_TRUE(config->GetConfigValueByTag(Tag::SHOW_DEAL_ITEMS).BooleanValue());

  const auto kept = std::exchange(Platform::Instance().RemoteConfig, std::make_shared<FileRemoteConfig>(folder / "missing.json"));
  fetch();
  Platform::Instance().RemoteConfig = kept;
  EXPECT_EQ(answers, "Success Failure ");
  EXPECT_EQ(config->GetConfigValueByTag(Tag::MAX_TICKET).LongValue(), 20);
}

// What belongs to one file alone has no name in a stack.
[[gnu::noinline]] bool FailTwice() { return LogError("an error"), LogException("a step", std::runtime_error("no reason")), true; }

TEST_F(Services, TheMakersHearOfErrorsAndTheirPlace) {
  const auto reports = std::make_shared<Listener>();
  const auto kept = std::exchange(Platform::Instance().CrashReports, reports);
  engine.Step(0);
  LogWarning("a warning");
  ASSERT_TRUE(FailTwice());
  Platform::Instance().CrashReports = kept;
  EXPECT_TRUE(reports->log.starts_with("an error\nFailTwice()\n")) << reports->log;
  const std::size_t second = reports->log.find("; exception: Exception Location:\r\n   FailTwice()\r\n");
  ASSERT_NE(second, std::string::npos) << reports->log;
  for (const std::string& told : {std::string("Message: a step failed: no reason\r\n"), SystemInfo::Description()})
    EXPECT_NE(reports->log.find(told, second), std::string::npos) << told;
}

TEST_F(Services, EventsSayWhoThePlayerIs) {
  const auto statistics = Service<StatisticsService>().Get();
  statistics->LogEvent("a");
  int coins = 5;
  statistics->SetUserParameters("7", [&] { return EventParameters{{"coinAmount", ToText(coins)}, {"Amount", "the player's"}}; });
  coins = 6;
  statistics->LogEvent("b", {{"x", ""}});
  EXPECT_EQ(analytics->log, R"(a{}; player 7; b{"coinAmount":"6","Amount":"the player's","x":""}; )");
  EXPECT_NE(attribution->log.find(R"(b{"coinAmount":"6")"), std::string::npos);

  analytics->log.clear();
  statistics->LogItemAcquired({.ProductName = "Hat", .ItemId = "3", .Amount = 2}, {{"Amount", "4"}, {"productName", "?"}});
  EXPECT_EQ(statistics->EventName(), "ItemAcquired");
  EXPECT_EQ(*statistics->EventParameter().Find("Amount") + *statistics->EventParameter().Find("productName"), "4Hat");
  statistics->LogCurrencySpent({.ItemId = "3", .Amount = 2}, {{"Balance", "7"}});
  EXPECT_TRUE(analytics->log.ends_with("ItemSpent{}; "));
  EXPECT_EQ(*statistics->EventParameter().Find("Amount") + *statistics->EventParameter().Find("Balance"), "27");
  EXPECT_EQ(statistics->EventParameter().Find("coinAmount"), nullptr);
  statistics->LogIapSuccessEvent({.Price = 2.5f, .ItemId = "gems"});
  EXPECT_TRUE(analytics->log.ends_with("IAP_SUCCESS{}; "));
  EXPECT_EQ(*statistics->EventParameter().Find("price"), "2.5");
}

TEST_F(Services, RevenueHasNoIdleZeros) {
  struct Case { double revenue; const char* text; };
  for (const auto& [revenue, text] : {Case{2, "2"}, {10, "10"}, {0, "0"}, {2.99, "2.99"}, {1.234567, "1.23457"}}) {
    const auto service = Service<AppsFlyerService>().Get();
    attribution->log.clear();
    service->LogTransaction("USD", revenue, "gems");
    const std::string wanted = R"({"af_currency":"USD","af_revenue":"{0}","af_quantity":"1","af_content_id":"gems"})";
    EXPECT_EQ(attribution->log, "af_purchase" + Format(wanted, text) + "; ");
  }
}

// Whatever the time zone, and though the game's clock runs otherwise than the device's.
TEST_F(Services, RemindsOfContestsTenMinutesLater) {
  using enum ContestReminder::Kind;
  const auto player = std::make_shared<UserDataService>();
  player->UserData = std::make_shared<UserData>();
  player->UserData->Settings = {{"NOTIFICATION_VOTE_CHALLENGE", "true"}};
  Service<UserDataService>() = player;
  for (const char* zone : {"UTC0", "WEST11", "EAST-13"}) {
    setenv("TZ", zone, 1);
    tzset();
    TimeManager::Instance()->AddCurrentTimeTemp(5);
    const DateTime now = TimeManager::Instance()->CurrentTime();
    Service<MobileNotificationService>()->Reminders = [&] {
      const DateTime soon = now.AddHours(1);
      return std::vector<ContestReminder>{{Voting, "Over", now.AddHours(-1)}, {Voting, "Gala", soon}, {Result, "Gala", soon}};
    };
    notifications->log.clear();
    Service<MobileNotificationService>()->ReScheduleAllNotification();
    EXPECT_EQ(notifications->log, "none; Quenvillard: NotificationVoting in 71 minutes; ") << zone;
  }
  unsetenv("TZ");
  tzset();
}

TEST_F(Services, TheBuildFindsTheServerOfThisMachine) {
  WriteWholeFile(folder / "server.json", R"({"url": "http://127.0.0.1:4711/", "username": "ann", "password": "secret"})");
  const BuildInfo build = BuildInfo::Load(ContentFile("build.json"), folder / "server.json");
  EXPECT_EQ(build.Endpoints.TIME_URL, "http://127.0.0.1:4711/game/time");
  EXPECT_EQ(build.TokenUserName + build.TokenPassword, "annsecret");
  EXPECT_EQ(build.LoadLocation, LoadLocation::ACP);
  EXPECT_EQ(build.EmailInfo.GreetingName, "Support Team");

  EXPECT_FALSE(build.DebugMode || build.CheatMode || build.UseDevelopmentAppDb || build.IsDevelopmentEnvironment);

  const auto settings = R"({"DebugMode": true, "PrimaryTimeProvider": "LOCAL_TIME_ONLY", "TokenUserName": "bob",
                            "TokenPassword": "own", "Endpoints": {"TIME_URL": "https://time.example/"}})";
  WriteWholeFile(folder / "build.json", settings);
  const BuildInfo other = BuildInfo::Load(folder / "build.json", folder / "server.json");
  EXPECT_EQ(other.TokenUserName + other.TokenPassword + other.Endpoints.TIME_URL, "bobownhttps://time.example/");
  BuildManager::SetInfo(other);
  EXPECT_TRUE(GameManager::DebugMode);
  TimeManager::Instance()->Owner().Destroy();
  EXPECT_EQ(engine.Scene().AddChild("Clock").Add<TimeManager>().PrimaryTimeProvider, PrimaryTimeProvider::LOCAL_TIME_ONLY);
  BuildManager::SetInfo({});
}
