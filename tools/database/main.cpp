#include <cstdio>

#include "DatabaseManager.h"
#include "base/Log.h"
#include "data/LocalizationService.h"
#include "engine/files/Folders.h"

using Tovani::KIV::Localization::LocalizationService;

// The game's database, and beside it those of each language: the game's texts, and the contests for its server.
static void BuildAll(const std::filesystem::path& output) {
  DatabaseManager::CreateAppDb(output / "app.db");
  for (const auto& language : LocalizationService::SupportLanguages()) {
    DatabaseManager::CreateLocalizationDb(output / language.Tag / "language.db", language);
    DatabaseManager::CreateContestDb(output / language.Tag / "contests.db", output / "app.db", language);
  }
}

int main(int count, char** arguments) {
  if (count != 3) return std::fputs("build_databases TABLES OUTPUT\n", stderr), 2;
  SetLogVolume(LogVolume::Warnings);
  Folders::Instance().ProjectData = arguments[1];
  try {
    BuildAll(arguments[2]);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
