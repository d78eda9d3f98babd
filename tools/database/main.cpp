#include <cstdio>

#include "DatabaseManager.h"
#include "InitialBundleImporter.h"
#include "LanguageImporter.h"
#include "base/Log.h"
#include "base/NameOf.h"
#include "data/LocalizationService.h"
#include "data/sqlite/SQLiteConnection.h"
#include "engine/files/Folders.h"
#include "support/stage/SimpleTestSuite.h"

using Arguments = std::vector<std::string>;
using LanguageInfo = Tovani::KIV::Localization::LanguageInfo;
using Tovani::KIV::Localization::LocalizationService;

static constexpr const char* Usage =
    "build_databases [--timed] TABLES OUTPUT [Portuguese]   with one more language than the game offers; says how long each takes\n"
    "build_databases --bundle TABLES DATABASE MADE BUNDLE   adds to the files beside the program what a table names\n"
    "build_databases --sql DATABASE TABLE                   says one table as INSERT statements\n"
    "build_databases --show DATABASE...                     tells what is in each table\n";

static std::vector<LanguageInfo> Languages(const Arguments& more) {
  std::vector<LanguageInfo> languages = LocalizationService::SupportLanguages();
  for (const std::string& name : more) {
    const auto language = Parse<SystemLanguage>(name);
    if (!language || LanguageSuffix(*language) == "en") throw std::invalid_argument("no table has texts in " + name);
    languages.push_back({*language, std::string(LanguageSuffix(*language)), name});
  }
  return languages;
}

// The game's database, and beside it those of each language: the game's texts, and the contests for its server.
static void BuildAll(const std::filesystem::path& output, const Arguments& more) {
  const auto languages = Languages(more);
  DatabaseManager::StartProfile("All databases");
  DatabaseManager::CreateAppDb(output / "app.db");
  DatabaseManager::LogProfile("All databases", "app.db");
  for (const auto& language : languages) {
    DatabaseManager::CreateLocalizationDb(output / language.Tag / "language.db", language);
    DatabaseManager::CreateContestDb(output / language.Tag / "contests.db", output / "app.db", language);
    DatabaseManager::LogProfile("All databases", language.Tag);
  }
  DatabaseManager::EndProfile("All databases");
}

static void Export(const std::string& database, const std::string& table) {
  SQLite::SQLiteConnection file(database, SQLite::ReadWrite);
  std::fputs(DatabaseManager::exportQuery(table, file).c_str(), stdout);
}

int main(int count, char** given) {
  Arguments arguments(given + 1, given + count);
  const bool isTimed = std::erase(arguments, "--timed") > 0;
  if (arguments.size() < 2) return std::fputs(Usage, stderr), 2;
  if (arguments[0] == "--show") return SimpleTestSuite::OpenAndCloseAllDatabases({arguments.begin() + 1, arguments.end()}), 0;
  if (!isTimed) SetLogVolume(LogVolume::Warnings);
  try {
    if (arguments[0] == "--sql" && count == 4) return Export(arguments[1], arguments[2]), 0;
    const bool isBundle = arguments[0] == "--bundle" && count == 6;
    Folders::Instance().ProjectData = arguments[isBundle ? 1 : 0];
    if (isBundle) CopyInitialBundle(arguments[2], arguments[3], arguments[4]);
    else BuildAll(arguments[1], {arguments.begin() + 2, arguments.end()});
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
