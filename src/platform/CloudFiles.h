#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>

// Files that the makers publish and every player may download.
class CloudFiles {
 public:
  using OnProgress = std::function<void(std::int64_t received, std::int64_t total)>;
  using OnDone = std::function<void(const std::string& error)>;  // empty when the file is there

  virtual ~CloudFiles() = default;
  // Answers on the main thread, never inside the call. After a failure the local file is what it was.
  virtual void Download(const std::string& name, const std::filesystem::path& localFile, OnProgress onProgress,
                        OnDone onDone) = 0;
};
