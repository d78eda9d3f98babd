#include "shell/TransactionLog.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "base/DateTime.h"
#include "base/Log.h"
#include "base/io/WholeFile.h"

namespace {

// A log that has outgrown its cap by this much, by whatever way, starts anew.
constexpr int ToleratedRows = 50;

constexpr std::string_view TimeForm = "yy-MM-dd HH:mm:ss";

bool BeginsRow(std::string_view line) {
  const auto fits = [](char form, char sign) { return std::isalpha(form) ? sign >= '0' && sign <= '9' : sign == form; };
  return line.size() > TimeForm.size() && std::ranges::equal(TimeForm, line.substr(0, TimeForm.size()), fits);
}

// Where they begin. One may have several lines, such as an error with its stack.
std::vector<std::size_t> RowsIn(std::string_view text) {
  std::vector<std::size_t> rows;
  for (std::size_t line = 0; line < text.size(); line = std::min(text.find('\n', line), text.size() - 1) + 1)
    if (rows.empty() || BeginsRow(text.substr(line, TimeForm.size() + 1))) rows.push_back(line);
  return rows;
}

std::ofstream OpenToWrite(const std::string& path, std::ios::openmode mode) {
  std::ofstream file(path, mode);
  file.exceptions(std::ios::failbit | std::ios::badbit);
  return file;
}

}  // namespace

TransactionLog::TransactionLog(std::string name, std::string path, int maxRows)
    : LogFileName(std::move(name)), LogFilePath(std::move(path)), maxRows_(maxRows) { Init(std::vector<std::string>()); }

void TransactionLog::Init(std::vector<std::string> dataFormat) {
  std::lock_guard lock(mutex_);
  dataFormat_ = std::move(dataFormat);
  Safely("opening a transaction log", [this] {
    std::filesystem::create_directories(std::filesystem::path(LogFilePath).parent_path());
    Scan();
  });
}

void TransactionLog::Init(int maxRows) {
  maxRows_ = maxRows;
  Init(std::vector<std::string>());
}

void TransactionLog::Scan() {
  if (!std::filesystem::exists(LogFilePath)) OpenToWrite(LogFilePath, std::ios::out);
  rows_ = TotalLines();
  if (rows_ < maxRows_ + ToleratedRows) return;
  OpenToWrite(LogFilePath, std::ios::out | std::ios::trunc);
  rows_ = 0;
}

int TransactionLog::TotalLines() const { return int(RowsIn(ReadWholeFile(LogFilePath).value_or("")).size()); }

std::string TransactionLog::Header() const {
  std::string header;
  for (const std::string& column : dataFormat_) header += (header.empty() ? "" : ",") + column;
  return header;
}

void TransactionLog::LogToTransactionFile(std::string_view message) {
  std::lock_guard lock(mutex_);
  Safely("writing a transaction log", [&] {
    if (!std::filesystem::exists(LogFilePath)) rows_ = 0;
    std::ofstream file = OpenToWrite(LogFilePath, std::ios::app);
    if (rows_ == 0 && !dataFormat_.empty()) file << Header() << '\n', ++rows_;
    file << DateTime::Now().ToString(TimeForm) << ',' << message << '\n';
    file.close();
    if (++rows_ > maxRows_) Trim();
  });
}

void TransactionLog::Trim() {
  std::string text = ReadWholeFile(LogFilePath).value_or("");
  const auto rows = RowsIn(text);
  const bool isHeaded = !dataFormat_.empty() && text.starts_with(Header() + '\n');
  const std::size_t first = isHeaded, kept = std::min(std::size_t(maxRows_), rows.size() - first);
  if (kept > 0) text.erase(rows[first], rows[rows.size() - kept] - rows[first]);
  // In its place: a new file in place of the old one would hold up whoever logs until the disk has it.
  OpenToWrite(LogFilePath, std::ios::in | std::ios::out) << text << std::flush;
  std::filesystem::resize_file(LogFilePath, text.size());
  rows_ = int(first + kept);
}
