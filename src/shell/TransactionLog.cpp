#include "shell/TransactionLog.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "base/DateTime.h"
#include "base/Log.h"

namespace {

// A log that has outgrown its cap by this much, by whatever way, starts anew.
constexpr int ToleratedLines = 50;

std::vector<std::string> ReadLines(const std::string& path) {
  std::vector<std::string> lines;
  std::ifstream file(path);
  for (std::string line; std::getline(file, line);) lines.push_back(std::move(line));
  return lines;
}

std::ofstream OpenToWrite(const std::string& path, std::ios::openmode mode) {
  std::ofstream file(path, mode);
  file.exceptions(std::ios::failbit | std::ios::badbit);
  return file;
}

}  // namespace

TransactionLog::TransactionLog(std::string name, std::string path, int maxLine)
    : LogFileName(std::move(name)), LogFilePath(std::move(path)), maxLine_(maxLine) { Init(std::vector<std::string>()); }

void TransactionLog::Init(std::vector<std::string> dataFormat) {
  std::lock_guard lock(mutex_);
  dataFormat_ = std::move(dataFormat);
  Safely("opening a transaction log", [this] {
    std::filesystem::create_directories(std::filesystem::path(LogFilePath).parent_path());
    Scan();
  });
}

void TransactionLog::Init(int maxLine) {
  maxLine_ = maxLine;
  Init(std::vector<std::string>());
}

void TransactionLog::Scan() {
  if (!std::filesystem::exists(LogFilePath)) OpenToWrite(LogFilePath, std::ios::out);
  lines_ = TotalLines();
  if (lines_ < maxLine_ + ToleratedLines) return;
  OpenToWrite(LogFilePath, std::ios::out | std::ios::trunc);
  lines_ = 0;
}

int TransactionLog::TotalLines() const { return int(ReadLines(LogFilePath).size()); }

std::string TransactionLog::Header() const {
  std::string header;
  for (const std::string& column : dataFormat_) header += (header.empty() ? "" : ",") + column;
  return header;
}

void TransactionLog::LogToTransactionFile(std::string_view message, bool withDate) {
  std::lock_guard lock(mutex_);
  Safely("writing a transaction log", [&] {
    if (!std::filesystem::exists(LogFilePath)) lines_ = 0;
    std::ofstream file = OpenToWrite(LogFilePath, std::ios::app);
    if (lines_ == 0 && !dataFormat_.empty()) file << Header() << '\n', ++lines_;
    if (withDate) file << DateTime::Now().ToString("yy-MM-dd HH:mm:ss") << ',';
    file << message << '\n';
    file.close();
    if (++lines_ > maxLine_) Trim();
  });
}

void TransactionLog::Trim() {
  const std::vector<std::string> lines = ReadLines(LogFilePath);
  const bool headed = !dataFormat_.empty() && !lines.empty() && lines.front() == Header();
  const std::size_t kept = std::min(std::size_t(maxLine_), lines.size() - headed);
  std::string text = headed ? lines.front() + '\n' : "";
  for (std::size_t i = lines.size() - kept; i < lines.size(); ++i) text += lines[i] + '\n';
  // In its place: a new file in place of the old one would hold up whoever logs until the disk has it.
  OpenToWrite(LogFilePath, std::ios::in | std::ios::out) << text << std::flush;
  std::filesystem::resize_file(LogFilePath, text.size());
  lines_ = int(kept) + headed;
}
