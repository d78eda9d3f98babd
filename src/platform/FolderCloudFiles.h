#pragma once
#include "platform/CloudFiles.h"

// Publishes what lies in a folder of this machine.
class FolderCloudFiles : public CloudFiles {
 public:
  explicit FolderCloudFiles(std::filesystem::path folder) : folder_(std::move(folder)) {}
  void Download(const std::string& name, const std::filesystem::path& localFile, OnProgress onProgress, OnDone onDone) override;

 private:
  const std::filesystem::path folder_;
};
