#include "platform/Platform.h"

#include <cstdio>
#include <random>
#include <stdexcept>

#include "base/Log.h"
#include "engine/files/Content.h"
#include "engine/files/Folders.h"
#include "engine/files/KeyValueStore.h"
#include "platform/Desktop.h"
#include "platform/FileRemoteConfig.h"
#include "platform/FolderCloudFiles.h"
#include "platform/LocalReports.h"

namespace {

PlatformSettings chosen;

template <class Service>
struct Choice {
  std::string_view name;
  std::shared_ptr<Service> (*make)();
};

std::filesystem::path Own(std::string_view name) { return Folders::Instance().PersistentData / name; }

TimedNotifications::Dismiss ShowInLog(const TimedNotifications::Notice& notice) {
  LogInfo("notification: " + notice.title + ": " + notice.body);
  return {};
}
TimedNotifications::Dismiss ShowOnDesktopOrInLog(const TimedNotifications::Notice& notice) {
  try {
    return ShowOnDesktop(notice);
  } catch (const std::exception&) {
    return ShowInLog(notice);
  }
}

constexpr Choice<RemoteConfig> RemoteConfigs[] = {
    {"file", []() -> std::shared_ptr<RemoteConfig> { return std::make_shared<FileRemoteConfig>(ContentFile("remote_config.json")); }}};
constexpr Choice<CloudFiles> CloudFilePlaces[] = {
    {"folder", []() -> std::shared_ptr<CloudFiles> { return std::make_shared<FolderCloudFiles>(Folders::Instance().ProjectData / "downloads"); }}};
constexpr Choice<Analytics> AnalyticsKinds[] = {
    {"log", []() -> std::shared_ptr<Analytics> { return std::make_shared<LocalAnalytics>(Own("services/analytics.log")); }}};
constexpr Choice<Attribution> Attributions[] = {
    {"log", []() -> std::shared_ptr<Attribution> { return std::make_shared<LocalAttribution>(Own("services/attribution.log")); }}};
constexpr Choice<CrashReports> CrashReportKinds[] = {
    {"log", []() -> std::shared_ptr<CrashReports> { return std::make_shared<LocalCrashReports>(Own("services/crash reports.log")); }}};
constexpr Choice<Notifications> NotificationKinds[] = {
    {"desktop", []() -> std::shared_ptr<Notifications> { return std::make_shared<TimedNotifications>(ShowOnDesktopOrInLog); }},
    {"log", []() -> std::shared_ptr<Notifications> { return std::make_shared<TimedNotifications>(ShowInLog); }}};

template <class Service, std::size_t count>
std::shared_ptr<Service> Pick(const Choice<Service> (&choices)[count], const std::string& name) {
  for (const auto& choice : choices)
    if (choice.name == name) return choice.make();
  throw std::invalid_argument("no outside service is called " + name);
}

}  // namespace

Platform::Platform(const PlatformSettings& settings)
    : RemoteConfig(Pick(RemoteConfigs, settings.RemoteConfig)),
      CloudFiles(Pick(CloudFilePlaces, settings.CloudFiles)),
      Analytics(Pick(AnalyticsKinds, settings.Analytics)),
      Attribution(Pick(Attributions, settings.Attribution)),
      CrashReports(Pick(CrashReportKinds, settings.CrashReports)),
      Notifications(Pick(NotificationKinds, settings.Notifications)) {}

Platform& Platform::Instance() {
  static Platform& platform = *new Platform(chosen);  // never freed: workers report to it until the program ends
  return platform;
}

void Platform::Use(const PlatformSettings& settings) {
  chosen = settings;
  Instance();
}

std::string InstallationId() {
  KeyValueStore& store = KeyValueStore::Instance();
  if (!store.Has("InstallationId")) {
    std::random_device random;
    char id[33];
    std::snprintf(id, sizeof id, "%08x%08x%08x%08x", random(), random(), random(), random());
    store.Set("InstallationId", id);
    store.Save();
  }
  return store.Get("InstallationId");
}
