#pragma once
#include <set>

#include "TableImporter.h"
#include "base/Format.h"
#include "data/db/Category.h"
#include "data/db/ColorTag.h"
#include "data/db/GeneralConfig.h"

// Rows that other tables refer to by name: each needs one of its own.
template <class Row>
class NamedImporter : public TableImporter<Row> {
 public:
  using TableImporter<Row>::TableImporter;

 protected:
  void Complete(Row& row) override {
    const std::string name = row.DisplayName.value_or("");
    if (name.empty() || !names_.insert(name).second) this->Fail("DisplayName", Format("the name \"{0}\" is empty or taken", name));
  }

 private:
  std::set<std::string> names_;
};

// "FF8000" becomes three numbers from 0 to 1.
class ColorTagImporter : public NamedImporter<Tovani::KIV::DB::ColorTag> {
 public:
  using NamedImporter::NamedImporter;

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

 protected:
  void Begin() override;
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
