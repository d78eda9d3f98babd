#include "Catalogue.h"

#include <algorithm>

#include "base/Format.h"
#include "data/AppDataService.h"
#include "data/db/AllRows.h"
#include "data/sqlite/SQLiteConnection.h"
#include "engine/files/Folders.h"
#include "platform/FileRemoteConfig.h"
#include "tools/database/ContestImporters.h"

namespace DB = Tovani::KIV::DB;

namespace {

std::string TableFile(std::string_view table) { return Format("KIV Balancing - {0}.csv", table); }

}  // namespace

Catalogue::Catalogue(const std::filesystem::path& content, const std::filesystem::path& databases)
    : Content(content),
      Settings(FileRemoteConfig::Read(content / "remote_config.json").values),
      Game(std::make_shared<AppDataService>(databases / "app.db")) {
  Folders::Instance().ProjectData = content / "tables";
  texts_ = std::make_shared<SQLite::SQLiteConnection>((databases / "en/language.db").string());

  TableImporter<DB::Contest> contests(TableFile("Contest"), {.OnlyRead = true});
  contests.Import();
  Contests = std::move(contests.Imported);
  ContestRequirementImporter requirements(TableFile("ContestRequirement"), *Game->Connection);
  requirements.Import();
  ContestRequirements = std::move(requirements.Imported);
  ContestLookImporter looks(TableFile("ContestLook"), {.OnlyRead = true});
  looks.Import();
  ContestLooks = std::move(looks.Imported);
}

Sheet Catalogue::Balancing(std::string_view table) const { return Sheet(TableFile(table)); }

std::vector<std::string> Catalogue::Tables(std::string_view kind) const {
  std::vector<std::string> files;
  for (const auto& file : std::filesystem::directory_iterator(Content / "tables"))
    if (const std::string name = file.path().filename(); name.starts_with(Format("KIV {0} - ", kind))) files.push_back(name);
  std::ranges::sort(files);
  return files;
}
