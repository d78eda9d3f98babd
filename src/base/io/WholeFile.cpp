#include "base/io/WholeFile.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <fstream>
#include <system_error>
#include <utility>

#include "base/Log.h"

namespace {

// What is written first and takes the place of the old file at the end. Until then it has no name, so that nothing is left
// of it when the game is killed.
class FileBeside {
 public:
  FileBeside(const std::filesystem::path& target, mode_t mode) : target_(target), beside_(NameBeside(target)) {
    const auto folder = target.has_parent_path() ? target.parent_path() : ".";
    handle_ = ::open(folder.c_str(), O_WRONLY | O_TMPFILE | O_CLOEXEC, mode);
    if (handle_ < 0) handle_ = ::open(beside_.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode), isNamed_ = handle_ >= 0;
    if (handle_ < 0) Fail();
  }
  ~FileBeside() {
    if (handle_ >= 0) ::close(handle_);
    if (isNamed_) ::unlink(beside_.c_str());
  }

  void Write(std::string_view content) {
    while (!content.empty()) {
      const ssize_t written = ::write(handle_, content.data(), content.size());
      if (written < 0 && errno != EINTR) Fail();
      content.remove_prefix(std::size_t(std::max<ssize_t>(written, 0)));
    }
  }
  void Sync() {
    if (::fdatasync(handle_) != 0) Fail();
  }
  void Place() {
    if (!isNamed_) GiveName();
    if (::close(std::exchange(handle_, -1)) != 0) Fail();
    std::filesystem::rename(beside_, target_);
    isNamed_ = false;
  }

 private:
  // Short, since the target's own name may already be as long as names can be.
  static std::filesystem::path NameBeside(const std::filesystem::path& target) {
    static std::atomic<int> count = 0;
    return target.parent_path() / (".new-" + std::to_string(::getpid()) + "-" + std::to_string(++count));
  }
  void GiveName() {
    const std::string unnamed = "/proc/self/fd/" + std::to_string(handle_);
    if (::linkat(AT_FDCWD, unnamed.c_str(), AT_FDCWD, beside_.c_str(), AT_SYMLINK_FOLLOW) != 0) Fail();
    isNamed_ = true;
  }
  [[noreturn]] void Fail() const { throw std::system_error(errno, std::generic_category(), target_.string()); }

  const std::filesystem::path target_, beside_;
  int handle_ = -1;
  bool isNamed_ = false;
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

static void Write(const std::filesystem::path& file, std::string_view content, FileAccess readers, bool isSynced) {
  if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
  FileBeside beside(file, readers == FileAccess::OwnerOnly ? 0600 : 0644);
  beside.Write(content);
  if (isSynced) beside.Sync();
  beside.Place();
}

void WriteWholeFile(const std::filesystem::path& file, std::string_view content, FileAccess readers) {
  Write(file, content, readers, true);
}
void WriteOneOfMany(const std::filesystem::path& file, std::string_view content) { Write(file, content, FileAccess::Everybody, false); }

void PutAside(const std::filesystem::path& file) {
  LogWarning(file.string() + " is damaged and was put aside");
  std::error_code ignored;
  std::filesystem::rename(file, file.string() + ".damaged", ignored);
}

void SyncFiles(const std::filesystem::path& folder) {
  const int handle = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (handle < 0) return;
  ::syncfs(handle);
  ::close(handle);
}

void TakeDate(const std::filesystem::path& copy, const std::filesystem::path& original) {
  std::error_code unknown;
  const auto date = std::filesystem::last_write_time(original, unknown);
  if (!unknown) std::filesystem::last_write_time(copy, date, unknown);
}

std::optional<std::filesystem::path> PathInside(const std::filesystem::path& folder, std::string_view name) {
  std::string clean(name);
  std::replace(clean.begin(), clean.end(), '\\', '/');
  const auto inner = std::filesystem::path(clean).relative_path().lexically_normal();
  if (inner.empty() || inner == "." || *inner.begin() == ".." || clean.find('\0') != std::string::npos) return std::nullopt;
  return folder / inner;
}
