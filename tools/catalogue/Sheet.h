#pragma once
#include <set>

#include "tools/database/CsvImporter.h"

// A table as its editors see it, for the columns and the tables that the game's databases don't hold.
class Sheet : public CsvImporter {
 public:
  explicit Sheet(const std::string& csvFilename) : CsvImporter(csvFilename) {}
  void Import() override {}

  const std::vector<std::string>& Headers() const { return File().Headers(); }
  const std::string& IdHeader() const { return Headers().at(1); }  // the first one says whether a row counts
  using CsvImporter::ForEachRow;
  std::set<std::string> Ids() {
    std::set<std::string> ids;
    ForEachRow([&] { ids.insert(Id()); });
    return ids;
  }

  // Of the present row.
  std::string operator[](std::string_view header) const { return Text(header).value_or(""); }
  int Number(std::string_view header) const { return Value<int>(header); }
  DateTime Time(std::string_view header) const { return Value<DateTime>(header); }
  std::string Id() const { return (*this)[IdHeader()]; }
};
