#pragma once
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// One line of a table. A cell that was left empty has no value; one written as "" is an empty text.
struct CsvRow {
  int Line = 0;
  std::vector<std::optional<std::string>> Cells;
};

// A table as a spreadsheet exports it: comma-separated, the first line names the columns, blank lines don't count.
class CsvFile {
 public:
  explicit CsvFile(const std::filesystem::path& path);  // throws when there is no such file, or it is no such table
  static CsvFile FromText(std::string name, std::string_view text);

  std::optional<std::size_t> Column(std::string_view header) const;  // one without a name is never found
  const std::string& Name() const { return name_; }
  const std::vector<std::string>& Headers() const { return headers_; }
  const std::vector<CsvRow>& Rows() const { return rows_; }

 private:
  CsvFile() = default;
  void Read(std::string_view text);
  void RefuseOtherEncodings(std::string_view text) const;

  std::string name_;
  std::vector<std::string> headers_;
  std::vector<CsvRow> rows_;
};

// A cell that can't be used, or a row that can't be stored. Says where it stands.
class CsvError : public std::runtime_error {
 public:
  CsvError(const CsvFile& file, const CsvRow& row, std::string_view column, std::string_view what);

  const std::string Column;  // empty when it's the whole row
};
