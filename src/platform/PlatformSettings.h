#pragma once
#include <string>

#include "base/Fields.h"

// Which outside services a build uses, by their names in Platform.cpp.
struct PlatformSettings {
  std::string RemoteConfig = "file", CloudFiles = "folder", Analytics = "log", Attribution = "log", CrashReports = "log",
              Notifications = "desktop", RewardedFilms = "house";
  struct Fields : FieldList<&PlatformSettings::RemoteConfig, &PlatformSettings::CloudFiles, &PlatformSettings::Analytics,
                            &PlatformSettings::Attribution, &PlatformSettings::CrashReports, &PlatformSettings::Notifications,
                            &PlatformSettings::RewardedFilms> {};
};
