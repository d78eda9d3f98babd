#include "CsvFile.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Utf8.h"
#include "base/io/WholeFile.h"

namespace {

constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";

// Takes a text apart line by line. Quoted fields may hold commas, line breaks and doubled quotes.
class Lines {
 public:
  Lines(const CsvFile& file, std::string_view text) : file_(file), text_(text) {}

  bool Next(CsvRow& row) {
    if (at_ >= text_.size()) return false;
    row = {line_, {}};
    do row.Cells.push_back(Field());
    while (Skip(','));
    Skip('\r');
    if (Skip('\n') || at_ < text_.size()) ++line_;
    return true;
  }

 private:
  bool Skip(char c) {
    const bool here = at_ < text_.size() && text_[at_] == c;
    at_ += here;
    return here;
  }

  std::optional<std::string> Field() {
    while (Skip(' ')) {}
    if (Skip('"')) return Quoted();
    const std::size_t end = std::min(text_.find_first_of(",\r\n", at_), text_.size());
    const std::string_view field = text_.substr(std::exchange(at_, end), end - at_);
    return field.empty() ? std::nullopt : std::optional<std::string>(field);
  }

  std::string Quoted() {
    const CsvRow row{line_, {}};
    std::string value;
    for (char c;; value += c) {
      if (at_ == text_.size()) throw CsvError(file_, row, "", "a quote is never closed");
      c = text_[at_++];
      if (c == '"' && !Skip('"')) break;
      line_ += c == '\n';
    }
    while (Skip(' ')) {}
    if (at_ < text_.size() && text_.find_first_of(",\r\n", at_) != at_) throw CsvError(file_, row, "", "text behind a quoted cell");
    return value;
  }

  const CsvFile& file_;
  std::string_view text_;
  std::size_t at_ = 0;
  int line_ = 1;
};

bool IsBlank(const CsvRow& row) { return row.Cells.size() == 1 && !row.Cells.front(); }

}  // namespace

CsvFile::CsvFile(const std::filesystem::path& path) : name_(path.filename()) {
  const auto text = ReadWholeFile(path);
  if (!text) throw std::runtime_error("There is no table " + path.string());
  Read(*text);
}

CsvFile CsvFile::FromText(std::string name, std::string_view text) {
  CsvFile file;
  file.name_ = std::move(name);
  file.Read(text);
  return file;
}

void CsvFile::Read(std::string_view text) {
  if (text.starts_with(ByteOrderMark)) text.remove_prefix(ByteOrderMark.size());
  RefuseOtherEncodings(text);
  Lines lines(*this, text);
  for (CsvRow row; lines.Next(row);) {
    if (IsBlank(row)) continue;
    if (!headers_.empty()) rows_.push_back(std::move(row));
    else for (const auto& cell : row.Cells) headers_.push_back(cell.value_or(""));
  }
  if (headers_.empty()) throw std::runtime_error(name_ + " is empty");
  if (headers_.size() == 1 && headers_[0].find_first_of(";\t") != std::string::npos)
    throw std::runtime_error(name_ + ": cells must be separated by commas");
  if (!text.ends_with('\n') && !rows_.empty() && rows_.back().Cells.size() < headers_.size())
    throw CsvError(*this, rows_.back(), "", "the table ends in the middle of a line");
}

void CsvFile::RefuseOtherEncodings(std::string_view text) const {
  for (int line = 1; !text.empty(); ++line) {
    const std::string_view letters = text.substr(0, text.find('\n'));
    if (ToUtf8(ToLetters(letters)) != letters) throw CsvError(*this, {line, {}}, "", "this is no UTF-8 text");
    text.remove_prefix(std::min(letters.size() + 1, text.size()));
  }
}

std::optional<std::size_t> CsvFile::Column(std::string_view header) const {
  const auto found = std::find(headers_.begin(), headers_.end(), header);
  return header.empty() || found == headers_.end() ? std::nullopt : std::optional(std::size_t(found - headers_.begin()));
}

CsvError::CsvError(const CsvFile& file, const CsvRow& row, std::string_view column, std::string_view what)
    : std::runtime_error(Format(column.empty() ? "{0}, line {1}: {3}" : "{0}, line {1}, column {2}: {3}", file.Name(), row.Line, column,
                                what)),
      Column(column) {}
