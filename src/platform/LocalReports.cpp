#include "platform/LocalReports.h"

#include "base/Json.h"

void LocalAnalytics::LogEvent(const std::string& name, const EventParameters& parameters) {
  log_.Write(name + " " + ToJson(parameters));
}
void LocalAttribution::LogEvent(const std::string& name, const EventParameters& parameters) {
  log_.Write(name + " " + ToJson(parameters));
}

void LocalCrashReports::SetCustomKey(std::string_view key, std::string_view value) {
  {
    std::lock_guard lock(mutex_);
    if (std::exchange(keys_[std::string(key)], value) == value) return;
  }
  log_.Write(std::string(key) + " = " + std::string(value));
}
