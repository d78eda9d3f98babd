#pragma once
#include "TableImporter.h"
#include "base/Format.h"
#include "data/db/Category.h"
#include "data/db/ColorTag.h"
#include "data/db/GeneralConfig.h"

// "FF8000" becomes three numbers from 0 to 1.
class ColorTagImporter : public TableImporter<Tovani::KIV::DB::ColorTag> {
 public:
  using TableImporter::TableImporter;

 protected:
  void Complete(Tovani::KIV::DB::ColorTag& color) override;
};

// Names its meta category instead of giving the id.
class CategoryImporter : public TableImporter<Tovani::KIV::DB::Category> {
 public:
  CategoryImporter(const std::string& csvFilename, std::map<std::string, int> metaCategories)
      : TableImporter(csvFilename, {.WholeNumbersOnly = true}), metaCategories_(std::move(metaCategories)) {}

 protected:
  void Complete(Tovani::KIV::DB::Category& category) override;

 private:
  const std::map<std::string, int> metaCategories_;
};

// Begins with a row of its own that tells one build from another.
class GeneralConfigImporter : public TableImporter<Tovani::KIV::DB::GeneralConfig> {
 public:
  using TableImporter::TableImporter;
  void Import() override;
};

// Popups and inbox messages are asked for as "Popup_Welcome"; their tables say "Welcome".
template <class Row>
class TaggedImporter : public TableImporter<Row> {
 public:
  TaggedImporter(const std::string& csvFilename, std::string mark, CsvRules rules)
      : TableImporter<Row>(csvFilename, std::move(rules)), mark_(std::move(mark)) {}

 protected:
  void Complete(Row& row) override { row.Tag = mark_ + row.Tag.value_or(""); }

 private:
  const std::string mark_;
};
