#include "CsvImporter.h"

#include <cstdio>

#include "base/Format.h"
#include "base/Log.h"
#include "base/NameOf.h"
#include "base/Parse.h"
#include "shell/ProjectPath.h"

namespace {

// What a spreadsheet writes where a formula has failed; empty when there is none in the cell.
std::string_view FormulaError(std::string_view cell) {
  for (const std::string_view error : {"#N/A", "#REF!"})
    if (cell.find(error) != cell.npos) return error;
  return {};
}

// "3/9/2026 17:05": spreadsheets like to write dates so, the month first.
std::optional<DateTime> ReadSpreadsheetDate(std::string_view text) {
  const std::string date(Trimmed(text));
  int month = 0, day = 0, year = 0, hour = 0, minute = 0, second = 0, end = 0;
  std::sscanf(date.c_str(), "%d/%d/%d%n %d:%d%n:%d%n", &month, &day, &year, &end, &hour, &minute, &end, &second, &end);
  if (end == 0 || std::size_t(end) != date.size() || year < 1000) return std::nullopt;
  return DateTime::Of(year, month, day, hour, minute, second);
}

}  // namespace

CsvImporter::CsvImporter(const std::string& csvFilename, CsvRules rules) : file_(CsvFilePath(csvFilename)), rules_(std::move(rules)) {
  if (!Has("Import")) throw std::runtime_error(file_.Name() + " has no column Import");
}

std::string CsvImporter::CsvFilePath(const std::string& csvFilename) {
  const std::string path = ProjectPath::CSVPath() + csvFilename;
  LogInfo("Reading Path " + path);
  return path;
}

// Cells

int CsvImporter::ParseInt(std::string_view text, bool asWarning) {
  if (text.empty()) return 0;
  std::string digits(text);
  std::erase(digits, ',');  // thousands
  if (const auto value = ::ParseInt(digits)) return *value;
  const std::string message = Format("ParseInt failed: {0}", text);
  if (!asWarning) throw std::invalid_argument(message);
  LogWarning(message);
  return 0;
}

float CsvImporter::ParseFloat(std::string_view text, bool asWarning) {
  if (const auto value = ParseDoubleWithCommas(text)) return float(*value);
  const std::string message = Format("ParseFloat failed: {0}", text);
  if (!asWarning) throw std::invalid_argument(message);
  LogWarning(message);
  return 0;
}

DateTime CsvImporter::StringToDateTime(std::string_view text) {
  if (text.empty()) return DateTime::Min();
  if (const auto date = DateTime::Parse(text)) return *date;
  if (const auto date = ReadSpreadsheetDate(text)) return *date;
  throw std::invalid_argument(Format("{0} is no date", text));
}

bool CsvImporter::IsNull(const std::optional<std::string>& cell) {
  if (!cell || cell->empty()) return true;
  const std::string_view error = FormulaError(*cell);
  if (!error.empty()) LogWarning(Format("you may want to check there is {0} in the balancing", error));
  return !error.empty();
}

template <> int CsvImporter::GetRecordValue(const std::optional<std::string>& cell) {
  return IsNull(cell) ? 0 : ParseInt(std::string_view(*cell).substr(0, cell->find('.')));
}
template <> bool CsvImporter::GetRecordValue(const std::optional<std::string>& cell) { return !IsNull(cell) && ParseInt(*cell) > 0; }
template <> float CsvImporter::GetRecordValue(const std::optional<std::string>& cell) { return ParseFloat(cell.value_or("")); }
template <> DateTime CsvImporter::GetRecordValue(const std::optional<std::string>& cell) {
  return IsNull(cell) ? DateTime::Min() : StringToDateTime(*cell);
}
template <> std::string CsvImporter::GetRecordValue(const std::optional<std::string>& cell) { return IsNull(cell) ? "" : *cell; }
template <> std::optional<std::string> CsvImporter::GetRecordValue(const std::optional<std::string>& cell) { return cell; }

std::optional<std::string> CsvImporter::Text(std::string_view header) const {
  const auto column = file_.Column(header);
  return column && *column < row_->Cells.size() ? row_->Cells[*column] : std::nullopt;
}

void CsvImporter::SayFormulaError(std::string_view header, const std::optional<std::string>& cell) const {
  if (cell && !FormulaError(*cell).empty()) LogWarning(CsvError(file_, *row_, header, *cell).what());
}

std::string CsvImporter::HeaderOf(const std::string& member) const {
  const auto found = rules_.Headers.find(member);
  return found == rules_.Headers.end() ? member : found->second;
}

// Rows

void CsvImporter::ForEachRow(const std::function<void()>& import) {
  std::string failures;  // all of them are said before they end the build
  const auto fail = [&](const CsvError& error) {
    if (rules_.Guard && !(rules_.Guard->NeedsColumn && error.Column == rules_.Guard->Column)) Report(error);
    else failures += (failures.empty() ? "" : "\n") + std::string(error.what());
  };
  for (const CsvRow& row : file_.Rows()) {
    row_ = &row;
    if (!names::EqualIgnoringCase(Text("Import").value_or(""), "Y")) continue;
    try {
      import();
    } catch (const CsvError& error) {
      fail(error);
    } catch (const std::exception& error) {
      fail(CsvError(file_, row, "", error.what()));
    }
  }
  if (!failures.empty()) throw std::runtime_error(failures);
}

void CsvImporter::Report(const CsvError& error) const {
  const CsvRules::RowGuard& guard = *rules_.Guard;
  if (!guard.Prefix.empty()) LogError(guard.Prefix + Text(guard.Column).value_or("") + guard.Suffix);
  LogError(error.what());
}
