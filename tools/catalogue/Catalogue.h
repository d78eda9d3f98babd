#pragma once
#include <filesystem>
#include <set>

#include "Sheet.h"
#include "data/AppDataService.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "platform/RemoteConfig.h"

namespace Tovani::KIV::DB {
class Contest;
class ContestRequirement;
namespace Stored { class ContestLook; }
}

// Everything that the game and its server know of clothes, people and challenges: the databases that the build has made from
// the tables, and the tables that the game never sees.
class Catalogue {
 public:
  template <class Row> using Rows = std::vector<std::shared_ptr<Row>>;

  Catalogue(const std::filesystem::path& content, const std::filesystem::path& databases);

  const std::filesystem::path Content;  // what people edit

  // What the game reads: the settings from afar, a table of the catalogue, and one of the English texts.
  const RemoteConfig::Values Settings;
  const std::shared_ptr<AppDataService> Game;
  template <class Row> Rows<Row> All() const { return Game->Connection->Table<Row>().ToList(); }
  template <class Row> Rows<Row> AllTexts() const { return texts_->Table<Row>().ToList(); }
  template <class Row> std::set<int> Ids() const { return IdsOf(All<Row>()); }

  // What the server reads.
  Rows<Tovani::KIV::DB::Contest> Contests;
  Rows<Tovani::KIV::DB::ContestRequirement> ContestRequirements;
  Rows<Tovani::KIV::DB::Stored::ContestLook> ContestLooks;

  Sheet Balancing(std::string_view table) const;
  std::vector<std::string> Tables(std::string_view kind) const;  // the files of "Balancing" or "Localization"

  template <class Row>
  static int IdOf(const Row& row) { return int(std::get<std::int64_t>(SQLite::MappingOf<Row>().PrimaryKey().Read(row))); }
  template <class Row>
  static std::set<int> IdsOf(const Rows<Row>& rows) {
    std::set<int> ids;
    for (const auto& row : rows) ids.insert(IdOf(*row));
    return ids;
  }

 private:
  std::shared_ptr<SQLite::ISQLiteConnection> texts_;
};
