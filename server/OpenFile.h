#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <utility>

// A file that is sent straight from the disk.
class OpenFile {
 public:
  OpenFile() = default;
  explicit OpenFile(const std::filesystem::path& file);  // none when it can't be read
  OpenFile(OpenFile&& other) noexcept : Size(other.Size), handle_(other.Release()) {}
  OpenFile& operator=(OpenFile&& other) noexcept;
  ~OpenFile() { Close(); }
  explicit operator bool() const { return handle_ >= 0; }

  std::uint64_t Size = 0;
  int Release() { return std::exchange(handle_, -1); }
  std::string Content() const;

 private:
  void Close();
  int handle_ = -1;
};
