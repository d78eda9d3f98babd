#pragma once
#include <string>

#include "base/Fields.h"

// How this game signs in to its own server.
struct GameServerLogin {
  std::string Url, UserName, Password;
};

// Which outside services a build uses, by their names in Platform.cpp.
struct PlatformSettings {
  std::string RemoteConfig = "file", CloudFiles = "folder", Analytics = "log", Attribution = "log", CrashReports = "log",
              Notifications = "desktop", RewardedFilms = "house", AppStore = "house", Accounts = "server", Secrets = "desktop",
              Google = "none", Facebook = "none", Apple = "none", PushMessages = "file";
  int PlayMoneyAWeek = 10;  // dollars in the purse of the house's own store; what is left over stays
  GameServerLogin GameServer;  // from the build's own settings
  struct Fields : FieldList<&PlatformSettings::RemoteConfig, &PlatformSettings::CloudFiles, &PlatformSettings::Analytics,
                            &PlatformSettings::Attribution, &PlatformSettings::CrashReports, &PlatformSettings::Notifications,
                            &PlatformSettings::RewardedFilms, &PlatformSettings::AppStore,
                            &PlatformSettings::PlayMoneyAWeek, &PlatformSettings::Accounts, &PlatformSettings::Secrets,
                            &PlatformSettings::Google, &PlatformSettings::Facebook, &PlatformSettings::Apple,
                            &PlatformSettings::PushMessages> {};
};
