#include "platform/LocalLog.h"

#include "base/DateTime.h"

LocalLog::LocalLog(const std::filesystem::path& file) {
  std::error_code ignored;
  std::filesystem::create_directories(file.parent_path(), ignored);
  const bool isLong = std::filesystem::file_size(file, ignored) > LargestAtStart && !ignored;
  file_.open(file, isLong ? std::ios::trunc : std::ios::app);
}

void LocalLog::Write(std::string_view entry) {
  std::lock_guard lock(mutex_);
  file_ << DateTime::Now().ToString() << ' ' << entry << std::endl;
}
