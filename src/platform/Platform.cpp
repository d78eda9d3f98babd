#include "platform/Platform.h"

#include <functional>
#include <stdexcept>

#include "base/Log.h"
#include "base/RandomId.h"
#include "engine/files/Content.h"
#include "engine/files/Folders.h"
#include "engine/files/KeyValueStore.h"
#include "platform/Desktop.h"
#include "platform/FilePushMessages.h"
#include "platform/FileRemoteConfig.h"
#include "platform/FolderCloudFiles.h"
#include "platform/HouseFilms.h"
#include "platform/HouseStore.h"
#include "platform/LocalReports.h"
#include "platform/NoSignIn.h"
#include "platform/ServerAccounts.h"

namespace {

PlatformSettings chosen;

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

template <class Service>
using Choices = std::initializer_list<std::pair<std::string_view, std::function<std::shared_ptr<Service>()>>>;

template <class Service>
void Pick(std::shared_ptr<Service>& place, const std::string& wanted, std::type_identity_t<Choices<Service>> choices) {
  for (const auto& [name, make] : choices)
    if (name == wanted) place = make();
  if (!place) throw std::invalid_argument("no outside service is called " + wanted);
}

}  // namespace

Platform::Platform(const PlatformSettings& settings) {
  const auto remoteConfig = ContentFile("remote_config.json");
  const auto published = ContentFile("../downloads");  // what the game's server hands out, too
  const auto logs = Folders::Instance().PersistentData / "services";
  Pick(RemoteConfig, settings.RemoteConfig, {{"file", [&] { return std::make_shared<FileRemoteConfig>(remoteConfig); }}});
  Pick(CloudFiles, settings.CloudFiles, {{"folder", [&] { return std::make_shared<FolderCloudFiles>(published); }}});
  Pick(Analytics, settings.Analytics, {{"log", [&] { return std::make_shared<LocalAnalytics>(logs / "analytics.log"); }}});
  Pick(Attribution, settings.Attribution,
       {{"log", [&] { return std::make_shared<LocalAttribution>(logs / "attribution.log"); }}});
  Pick(CrashReports, settings.CrashReports, {{"log", [&] { return std::make_shared<LocalCrashReports>(logs / "crashes.log"); }}});
  Pick(Notifications, settings.Notifications,
       {{"desktop", [] { return std::make_shared<TimedNotifications>(ShowOnDesktopOrInLog); }},
        {"log", [] { return std::make_shared<TimedNotifications>(ShowInLog); }}});
  Pick(RewardedFilms, settings.RewardedFilms, {{"house", [] { return std::make_shared<HouseFilms>(); }}});
  Pick(AppStore, settings.AppStore, {{"house", [&] {
    return std::make_shared<HouseStore>(ContentFile("prices.json"), logs / "purchases.json", settings.PlayMoneyAWeek);
  }}});
  Pick(Accounts, settings.Accounts, {{"server", [&] { return std::make_shared<ServerAccounts>(settings.GameServer); }}});
  Pick(Secrets, settings.Secrets,
       {{"desktop", [] { return std::make_shared<::Secrets>(KeepOnDesktop()); }},
        {"memory", [] { return std::make_shared<::Secrets>(); }}});
  Pick(Google, settings.Google, {{"none", [] { return std::make_shared<NoGoogleSignIn>(); }}});
  Pick(Facebook, settings.Facebook, {{"none", [] { return std::make_shared<NoFacebookSignIn>(); }}});
  Pick(Apple, settings.Apple, {{"none", [] { return std::make_shared<NoAppleSignIn>(); }}});
  Pick(PushMessages, settings.PushMessages, {{"file", [&] { return std::make_shared<FilePushMessages>(published / "messages.json"); }}});
}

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
    store.Set("InstallationId", RandomId());
    store.Save();
  }
  return store.Get("InstallationId");
}
