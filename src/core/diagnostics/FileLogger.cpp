#include "core/diagnostics/FileLogger.h"

#include <filesystem>
#include <fstream>

#include "base/Format.h"
#include "base/Log.h"
#include "engine/files/Folders.h"

void FileLogger::Init(LogRoot root, std::string_view customDirectory, std::string_view fileName) {
  std::lock_guard lock(mutex_);
  if (!Enabled || !path_.empty()) return;
  const std::string save = Folders::Instance().PersistentData.string();
  std::string folder = root == LogRoot::CustomPath ? std::string(customDirectory) : root == LogRoot::CurrentDirectory ? "." : save;
  if (folder.empty()) folder = save;
  Open(folder, fileName, "Logger Init") || Open(save, fileName, "Logger Init (fallback)");
}

bool FileLogger::Open(const std::string& folder, std::string_view fileName, std::string_view header) {
  const auto logs = std::filesystem::path(folder) / "logs";
  std::error_code ignored;
  std::filesystem::create_directories(logs, ignored);
  path_ = (logs / fileName).string();
  if (Append(Format("\n\n===== {0}: {1} =====\n", header, DateTime::Now().ToIso()))) return true;
  path_.clear();
  return false;
}

void FileLogger::Write(std::string_view level, std::string_view message, const std::exception* error) {
  if (!Enabled) return;
  Init("startup.log");
  std::lock_guard lock(mutex_);
  Append(Format("{0} [{1}] {2}{3}\n", DateTime::Now().ToIso(), level, message, error ? "\n" + FullText(*error) : ""));
}

// Nobody hears of an error here: this is the log.
bool FileLogger::Append(std::string_view text) { return bool(std::ofstream(path_, std::ios::app) << text << std::flush); }
