#pragma once
#include <filesystem>

#include "platform/RemoteConfig.h"

// Reads the settings from a JSON file, anew at every fetch.
class FileRemoteConfig : public RemoteConfig {
 public:
  explicit FileRemoteConfig(std::filesystem::path file) : file_(std::move(file)) {}
  void Fetch(std::function<void(Fetched)> onFetched) override;
  static Fetched Read(const std::filesystem::path& file);

 private:
  const std::filesystem::path file_;
};
