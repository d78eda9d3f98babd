#pragma once
#include <filesystem>

#include "platform/PushMessages.h"

// Delivers what stands in a file: [{"Id": "spring", "Topic": "news", "Data": {"TYPE": "NEWSLETTER", ...}}]. All of it with each run.
class FilePushMessages : public PushMessages {
 public:
  explicit FilePushMessages(std::filesystem::path file) : file_(std::move(file)) {}
  void Subscribe(const std::string& topic, Received received) override;

 private:
  const std::filesystem::path file_;
};
