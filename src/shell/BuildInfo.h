#pragma once
#include <filesystem>
#include <string>

#include "base/Fields.h"
#include "base/OrderedMap.h"
#include "base/SharedPlace.h"
#include "platform/PlatformSettings.h"
#include "shell/GameSettings.h"
#include "shell/TimeProvider.h"
#include "shell/TransactionLog.h"

// Where content comes from, and which game server is called.
enum class LoadLocation { ACP = 0, FIREBASE_TEST = 1, FIREBASE = 2, AWS_DEV = 4, AWS_STAGE = 8, AWS_PRODUCTION = 16 };

enum class PlatfromType { None, Android, iOS, Amazon };  // the store that a build is for

// What the support mail is filled with.
struct EmailInfo {
  std::string IssueAddress, GeneralAddress, FallbackAddress, GreetingName, PromptText, SubjectSuffix;
  bool IncludeDiagnostics = true;
  struct Fields : FieldList<&EmailInfo::IssueAddress, &EmailInfo::GeneralAddress, &EmailInfo::FallbackAddress, &EmailInfo::GreetingName,
                            &EmailInfo::PromptText, &EmailInfo::SubjectSuffix, &EmailInfo::IncludeDiagnostics> {};
};

// The addresses behind the locations. Each ends with "/".
struct Endpoints {
  std::string FIREBASE_STORAGE_PATH, FIREBASE_DATABASE_PATH, ACP_STORAGE_PATH, AWS_STORAGE_PATH;
  std::string ACP_CONTEST_SERVER_PATH, AWS_DEV_CONTEST_SERVER_PATH, AWS_STAGE_CONTEST_SERVER_PATH, AWS_PRODUCTION_CONTEST_SERVER_PATH;
  std::string AWS_UPLOAD_CS_FILE_PATH, TIME_URL, PJ_API_PATH, USER_CONTENT_PATH;
  struct Fields : FieldList<&Endpoints::FIREBASE_STORAGE_PATH, &Endpoints::FIREBASE_DATABASE_PATH, &Endpoints::ACP_STORAGE_PATH,
                            &Endpoints::AWS_STORAGE_PATH, &Endpoints::ACP_CONTEST_SERVER_PATH, &Endpoints::AWS_DEV_CONTEST_SERVER_PATH,
                            &Endpoints::AWS_STAGE_CONTEST_SERVER_PATH, &Endpoints::AWS_PRODUCTION_CONTEST_SERVER_PATH,
                            &Endpoints::AWS_UPLOAD_CS_FILE_PATH, &Endpoints::TIME_URL,
                            &Endpoints::PJ_API_PATH, &Endpoints::USER_CONTENT_PATH> {};
};

// The settings of a build. They are read from files; keys and passwords stand there and nowhere in the code.
class BuildInfo {
 public:
  std::string ApplicationVersion = "1.0.0", ApplicationName, DisplayName, PackageName;
  int BundleVersionCode = 1;
  std::string StorePage;  // where the player gets a newer version
  std::string PolljoyAppId, AppsFlyerId, IronSourceKey, GoogleWebClientId;
  std::string TokenUserName, TokenPassword;  // of the "signin" request
  ::EmailInfo EmailInfo;
  ::LoadLocation LoadLocation = ::LoadLocation::ACP, ContestServerLocation = ::LoadLocation::ACP;
  ::Endpoints Endpoints;
  OrderedMap<std::string, std::string> PrivacyPages;  // of those whose services the game uses, by their links in the privacy text
  PlatformSettings OutsideServices;
  ::PrimaryTimeProvider PrimaryTimeProvider = ::PrimaryTimeProvider::NETWORK_OR_LOCAL;
  ::PlatfromType PlatfromType = ::PlatfromType::None;
  ::GameSettings GameSettings;
  bool IsDevelopmentEnvironment = false;  // a developer's machine, where what needs a phone or a store is passed over
  bool DebugMode = false, CheatMode = false, UseDevelopmentAppDb = false;  // GameManager's flags at the start
  struct Fields : FieldList<&BuildInfo::ApplicationVersion, &BuildInfo::ApplicationName, &BuildInfo::DisplayName, &BuildInfo::PackageName,
                            &BuildInfo::BundleVersionCode, &BuildInfo::StorePage, &BuildInfo::PolljoyAppId, &BuildInfo::AppsFlyerId, &BuildInfo::IronSourceKey,
                            &BuildInfo::GoogleWebClientId,
                            &BuildInfo::TokenUserName, &BuildInfo::TokenPassword, &BuildInfo::EmailInfo, &BuildInfo::LoadLocation,
                            &BuildInfo::ContestServerLocation, &BuildInfo::Endpoints, &BuildInfo::PrivacyPages, &BuildInfo::OutsideServices,
                            &BuildInfo::PrimaryTimeProvider, &BuildInfo::PlatfromType, &BuildInfo::GameSettings,
                            &BuildInfo::IsDevelopmentEnvironment, &BuildInfo::DebugMode, &BuildInfo::CheatMode,
                            &BuildInfo::UseDevelopmentAppDb> {};

  std::string ApplicationFullName() const { return ApplicationName + "-" + ApplicationVersion; }

  // From the game's settings file. Its addresses may begin with "{server}", for the server that runs on this machine:
  // that one leaves its address, and what to sign in with, in a file of its own.
  static BuildInfo Load(const std::filesystem::path& settings, const std::filesystem::path& localServer);

  using TransactionLog = ::TransactionLog;
  inline static SharedPlace<TransactionLog> DebugLog, TimeLog, PurchaseLog, OldPurchaseLog, ProfileLog, DbLog;
  static void ClearLogs();
  static void BackupOldLog();
};
