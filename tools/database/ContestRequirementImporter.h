#pragma once
#include "TableImporter.h"
#include "data/stored/ContestRequirement.h"

// What contests ask for, as the game server has to tell it. The table names brands, categories, colours and styles instead
// of giving their ids. Nothing is stored: the game has no such table.
class ContestRequirementImporter : public TableImporter<Tovani::KIV::DB::ContestRequirement> {
 public:
  struct Vocabulary { std::map<std::string, int> Brands, MetaCategories, Categories, Colors, Features; };

  ContestRequirementImporter(const std::string& csvFilename, Vocabulary ids)
      : TableImporter(csvFilename, {.OnlyRead = true, .Headers = {{"RequireIndex", "requireIndex"}}}), ids_(std::move(ids)) {}

 protected:
  void Complete(Tovani::KIV::DB::ContestRequirement& requirement) override;

 private:
  int IdIn(const std::map<std::string, int>& ids, std::string_view header) const;

  const Vocabulary ids_;
};
