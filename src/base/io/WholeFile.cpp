#include "base/io/WholeFile.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <fstream>
#include <system_error>
#include <utility>

namespace {

// The file that is written beside the one to replace. Gone again unless it took that one's place.
class FileBeside {
 public:
  FileBeside(const std::filesystem::path& target, mode_t mode) : target_(target), beside_(NameBeside(target)) {
    handle_ = ::open(beside_.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode);
    if (handle_ < 0) Fail();
  }
  ~FileBeside() {
    if (handle_ >= 0) ::close(handle_);
    if (!isPlaced_) ::unlink(beside_.c_str());
  }

  void Write(std::string_view content) {
    while (!content.empty()) {
      const ssize_t written = ::write(handle_, content.data(), content.size());
      if (written < 0 && errno != EINTR) Fail();
      content.remove_prefix(std::size_t(std::max<ssize_t>(written, 0)));
    }
  }
  void Place() {
    if (::close(std::exchange(handle_, -1)) != 0) Fail();
    std::filesystem::rename(beside_, target_);
    isPlaced_ = true;
  }

 private:
  static std::filesystem::path NameBeside(std::filesystem::path target) {
    static std::atomic<int> count = 0;
    return target += "." + std::to_string(::getpid()) + "-" + std::to_string(++count) + ".new";
  }
  [[noreturn]] void Fail() const { throw std::system_error(errno, std::generic_category(), target_.string()); }

  const std::filesystem::path target_, beside_;
  int handle_ = -1;
  bool isPlaced_ = false;
};

}  // namespace

std::optional<std::string> ReadWholeFile(const std::filesystem::path& file) {
  std::error_code error;
  if (!std::filesystem::is_regular_file(file, error)) return std::nullopt;
  std::ifstream stream(file, std::ios::binary | std::ios::ate);
  std::string content(std::size_t(std::max<std::streamoff>(stream.tellg(), 0)), '\0');
  if (!stream.seekg(0) || !stream.read(content.data(), std::streamsize(content.size()))) return std::nullopt;
  return content;
}

void WriteWholeFile(const std::filesystem::path& file, std::string_view content, FileAccess readers) {
  if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
  FileBeside beside(file, readers == FileAccess::OwnerOnly ? 0600 : 0644);
  beside.Write(content);
  beside.Place();
}

std::optional<std::filesystem::path> PathInside(const std::filesystem::path& folder, std::string_view name) {
  std::string clean(name);
  std::replace(clean.begin(), clean.end(), '\\', '/');
  const auto inner = std::filesystem::path(clean).relative_path().lexically_normal();
  if (inner.empty() || inner == "." || *inner.begin() == ".." || clean.find('\0') != std::string::npos) return std::nullopt;
  return folder / inner;
}
