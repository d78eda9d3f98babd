#pragma once
#include <memory>
#include <string>

#include "platform/Accounts.h"
#include "platform/Analytics.h"
#include "platform/AppStore.h"
#include "platform/AppleSignIn.h"
#include "platform/Attribution.h"
#include "platform/CloudFiles.h"
#include "platform/CrashReports.h"
#include "platform/FacebookSignIn.h"
#include "platform/GoogleSignIn.h"
#include "platform/Notifications.h"
#include "platform/PlatformSettings.h"
#include "platform/PushMessages.h"
#include "platform/RemoteConfig.h"
#include "platform/RewardedFilms.h"
#include "platform/Secrets.h"

// The outside services of this run. They outlive every restart of the game.
class Platform {
 public:
  static Platform& Instance();
  static void Use(const PlatformSettings& settings);  // before anything asks for a service; throws for an unknown name

  std::shared_ptr<::RemoteConfig> RemoteConfig;
  std::shared_ptr<::CloudFiles> CloudFiles;
  std::shared_ptr<::Analytics> Analytics;
  std::shared_ptr<::Attribution> Attribution;
  std::shared_ptr<::CrashReports> CrashReports;
  std::shared_ptr<::Notifications> Notifications;
  std::shared_ptr<::RewardedFilms> RewardedFilms;
  std::shared_ptr<::AppStore> AppStore;
  std::shared_ptr<::Accounts> Accounts;
  std::shared_ptr<::Secrets> Secrets;
  std::shared_ptr<GoogleSignIn> Google;
  std::shared_ptr<FacebookSignIn> Facebook;
  std::shared_ptr<AppleSignIn> Apple;
  std::shared_ptr<::PushMessages> PushMessages;

 private:
  explicit Platform(const PlatformSettings& settings);
};

std::string InstallationId();  // of this copy of the game; made up at the first question
