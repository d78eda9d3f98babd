#pragma once
#include <functional>
#include <map>

#include "CsvFile.h"
#include "base/DateTime.h"
#include "base/NameOf.h"
#include "base/Parse.h"

// How the cells of one table are read, where it differs from the others.
struct CsvRules {
  // With a guard a bad row costs only itself, and is said as prefix, the cell of the column, suffix. Else it ends the build.
  struct RowGuard {
    std::string Prefix, Column, Suffix;
    bool NeedsColumn = false;  // a bad cell in the column ends the build all the same
  };
  std::optional<RowGuard> Guard;
  bool WholeNumbersOnly = false;               // else 12.9 is taken as 12
  bool OnlyRead = false;                       // for what later tables need to know; nothing is stored
  std::map<std::string, std::string> Headers;  // member to header, where the names differ; an empty one is never read
};

// Turns a table into rows of the database that is being built.
class CsvImporter {
 public:
  explicit CsvImporter(const std::string& csvFilename, CsvRules rules = {});
  virtual ~CsvImporter() = default;
  virtual void Import() = 0;

  static std::string CsvFilePath(const std::string& csvFilename);

  // Empty is 0. With asWarning a bad text is 0 too, and said in the log.
  static int ParseInt(std::string_view text, bool asWarning = false);
  static float ParseFloat(std::string_view text, bool asWarning = false);
  static DateTime StringToDateTime(std::string_view text);  // the earliest date when empty
  static bool IsNull(const std::optional<std::string>& cell);  // spreadsheet errors count as nothing

  // A cell as a member of the type takes it: nothing is 0, false, the earliest date, an empty text.
  template <class T> static T GetRecordValue(const std::optional<std::string>& cell);

 protected:
  // Runs once for each row that is marked for import. What it throws is said with its place.
  void ForEachRow(const std::function<void()>& import);

  // The present row's cells.
  std::optional<std::string> Text(std::string_view header) const;
  template <class T> T Value(std::string_view header) const { return Value<T>(header, Text(header)); }
  template <class T> T Value(std::string_view header, const std::optional<std::string>& cell) const;  // the cell, prepared
  [[noreturn]] void Fail(std::string_view header, std::string_view what) const { throw CsvError(file_, *row_, header, what); }

  std::string HeaderOf(const std::string& member) const;
  bool Has(std::string_view header) const { return file_.Column(header).has_value(); }
  int Line() const { return row_->Line; }
  const CsvRules& Rules() const { return rules_; }
  const CsvFile& File() const { return file_; }

 private:
  void Report(const CsvError& error) const;
  void SayFormulaError(std::string_view header, const std::optional<std::string>& cell) const;

  CsvFile file_;
  CsvRules rules_;
  const CsvRow* row_ = nullptr;
};

template <class T>
T CsvImporter::Value(std::string_view header, const std::optional<std::string>& cell) const {
  SayFormulaError(header, cell);
  try {
    if constexpr (std::is_same_v<T, int>)
      if (rules_.WholeNumbersOnly) return ParseInt(cell.value_or(""));
    if constexpr (std::is_enum_v<T>) {  // by name or number
      const auto number = ::ParseInt(cell.value_or(""));
      return Parse<T>(number ? NameOf(T(*number)) : cell.value_or("")).value();
    } else return GetRecordValue<T>(cell);
  } catch (const std::exception& error) {
    Fail(header, error.what());
  }
}
