#pragma once
#include <filesystem>

#include "base/DateTime.h"
#include "platform/RemoteConfig.h"

// Reads the settings from a JSON file, anew at every fetch. Its makers may be away: the versions of what is new each season rise by
// themselves, and some days of a month have settings of their own.
class FileRemoteConfig : public RemoteConfig {
 public:
  explicit FileRemoteConfig(std::filesystem::path file) : file_(std::move(file)) {}
  void Fetch(std::function<void(Fetched)> onFetched) override;
  static Fetched Read(const std::filesystem::path& file, DateTime now = DateTime::Now());

 private:
  const std::filesystem::path file_;
};
