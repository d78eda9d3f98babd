#pragma once
#include <filesystem>

#include "data/localization/LanguageInfo.h"

namespace SQLite { class ISQLiteConnection; }

// Makes the databases that the game downloads and its server reads, from the tables that people edit. Each build goes into a new
// file, in one transaction; only a finished one takes the old file's place. What goes wrong is thrown.
class DatabaseManager {
 public:
  static void CreateAppDb(const std::filesystem::path& path);
  static void CreateLocalizationDb(const std::filesystem::path& path, const Tovani::KIV::Localization::LanguageInfo& info);

  // A table as INSERT statements of up to 500 rows, each value a text. Empty when the table is.
  static std::string exportQuery(std::string_view table, SQLite::ISQLiteConnection& connection);

  // Watches that log their time, each under its tag. One that was never started says nothing.
  static void StartProfile(const std::string& tag);  // from zero, also again
  static void LogProfile(const std::string& tag, std::string_view checkPointName);
  static void EndProfile(const std::string& tag);

  // What the game server runs its contests by, in one language.
  static void CreateContestDb(const std::filesystem::path& path, const std::filesystem::path& appDb,
                              const Tovani::KIV::Localization::LanguageInfo& info);
};
