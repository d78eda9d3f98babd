#pragma once
#include <map>
#include <mutex>

#include "platform/Analytics.h"
#include "platform/Attribution.h"
#include "platform/CrashReports.h"
#include "platform/LocalLog.h"

// The services that only listen, as files that a developer can read.

class LocalAnalytics : public Analytics {
 public:
  explicit LocalAnalytics(const std::filesystem::path& file) : log_(file) {}
  void SetUserId(const std::string& id) override { log_.Write("player " + id); }
  void LogEvent(const std::string& name, const EventParameters& parameters) override;

 private:
  LocalLog log_;
};

class LocalAttribution : public Attribution {
 public:
  explicit LocalAttribution(const std::filesystem::path& file) : log_(file) {}
  void Start(const std::string&, const std::string&) override { log_.Write("started"); }
  void LogEvent(const std::string& name, const EventParameters& parameters) override;

 private:
  LocalLog log_;
};

class LocalCrashReports : public CrashReports {
 public:
  explicit LocalCrashReports(const std::filesystem::path& file) : log_(file) {}
  void SetUserId(std::string_view id) override { log_.Write("player " + std::string(id)); }
  void SetCustomKey(std::string_view key, std::string_view value) override;
  void Log(std::string_view breadcrumb) override { log_.Write(breadcrumb); }
  void LogException(std::string_view text) override { log_.Write("exception: " + std::string(text)); }

 private:
  LocalLog log_;
  std::mutex mutex_;
  std::map<std::string, std::string> keys_;  // each is written when it changes
};
