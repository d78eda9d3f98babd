#pragma once
#include <initializer_list>
#include <string>
#include <string_view>

#include "shell/BuildInfo.h"

// Where the game's files and its servers are. Every folder and address ends with "/".
class ProjectPath {
 public:
  static constexpr std::string_view LANGUAGE_DB = "language.db", APP_DB = "app.db", USER_PREFS = "userPref.db";

  static std::string SAVE_PATH();           // what the game writes
  static std::string GetSavePath() { return SAVE_PATH(); }
  static std::string GENERATED_PATH();      // made when it is missing
  static std::string StreamingAssetPath();  // what came with the game
  static std::string InitialBundlePath() { return PathCombine(StreamingAssetPath(), {"InitialBundle"}); }
  static std::string CSVPath();             // the balancing tables, for the offline builder

  // Empty where the build's location has none.
  static std::string STORAGE_PATH();
  static std::string CONTEST_SERVER_PATH();
  static bool IsTestLocation(LoadLocation location) { return location != LoadLocation::FIREBASE && location != LoadLocation::AWS_PRODUCTION; }
  static bool IsAWS(LoadLocation location);

  // Joins as the platform does, so an absolute part starts anew. Backslashes become "/".
  static std::string PathCombine(std::string_view basePath, std::initializer_list<std::string_view> parts);
  static void CreateFolders(std::initializer_list<std::string_view> folders);  // what can't be made is logged
};
