#pragma once
#include <string_view>

// Collects what the makers need to understand a crash. Any thread may tell it something.
class CrashReports {
 public:
  virtual ~CrashReports() = default;
  virtual void SetUserId(std::string_view id) = 0;
  virtual void SetCustomKey(std::string_view key, std::string_view value) = 0;
  virtual void Log(std::string_view breadcrumb) = 0;
  virtual void LogException(std::string_view text) = 0;  // one that the game survived
};
