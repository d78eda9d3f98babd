#include "server/OpenFile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

OpenFile::OpenFile(const std::filesystem::path& file) {
  OpenFile open;
  open.handle_ = ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
  struct stat facts {};
  if (!open || ::fstat(open.handle_, &facts) != 0 || !S_ISREG(facts.st_mode)) return;
  open.Size = std::uint64_t(facts.st_size);
  *this = std::move(open);
}

OpenFile& OpenFile::operator=(OpenFile&& other) noexcept {
  const int handle = other.Release();
  Close();
  handle_ = handle;
  Size = other.Size;
  return *this;
}

void OpenFile::Close() {
  if (const int handle = Release(); handle >= 0) ::close(handle);
}

std::string OpenFile::Content() const {
  std::string content(std::size_t(Size), '\0');
  const ssize_t read = ::pread(handle_, content.data(), content.size(), 0);
  content.resize(std::size_t(std::max<ssize_t>(read, 0)));
  return content;
}
