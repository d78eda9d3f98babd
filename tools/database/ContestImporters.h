#pragma once
#include "TableImporter.h"
#include "data/stored/ContestLook.h"
#include "data/stored/ContestRequirement.h"

// What contests ask for. The table names brands, categories, colours and styles instead of giving their ids.
class ContestRequirementImporter : public TableImporter<Tovani::KIV::DB::ContestRequirement> {
 public:
  ContestRequirementImporter(const std::string& csvFilename, SQLite::ISQLiteConnection& game);  // the game's database has the names

 protected:
  void Complete(Tovani::KIV::DB::ContestRequirement& requirement) override;

 private:
  using Ids = std::map<std::string, int>;
  int IdIn(const Ids& ids, std::string_view header) const;

  const Ids brands_, metaCategories_, categories_, colors_, features_;
};

// One column for what she wears, two for how she stands and looks.
class ContestLookImporter : public TableImporter<Tovani::KIV::DB::Stored::ContestLook> {
 public:
  using TableImporter::TableImporter;

 protected:
  void Complete(Tovani::KIV::DB::Stored::ContestLook& look) override;
};
