#include "base/io/FileStream.h"

#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

FileStream::FileStream(const std::filesystem::path& path, FileMode mode)
    : path_(path), mode_(mode), file_(std::fopen(path.c_str(), mode == FileMode::Read ? "rbe" : "w+be")) {
  struct stat status;
  if (!file_) Fail();
  if (::fstat(::fileno(file_.get()), &status) == 0 && S_ISREG(status.st_mode)) return;
  errno = EISDIR;
  Fail();
}

void FileStream::Fail() const { throw std::system_error(errno, std::generic_category(), path_.string()); }

std::int64_t FileStream::Length() const {
  struct stat status;
  if (last_ == Last::Write) std::fflush(file_.get());
  if (::fstat(::fileno(file_.get()), &status) != 0) Fail();
  return status.st_size;
}

// Between reading and writing, the C library wants a seek.
void FileStream::TurnTo(Last next) {
  if (last_ != next && last_ != Last::Seek) Seek(position_);
  last_ = next;
}

std::size_t FileStream::Read(std::span<std::uint8_t> into) {
  TurnTo(Last::Read);
  const std::size_t count = std::fread(into.data(), 1, into.size(), file_.get());
  if (count < into.size() && std::ferror(file_.get())) Fail();
  position_ += std::int64_t(count);
  return count;
}

std::int64_t FileStream::Seek(std::int64_t offset, SeekOrigin origin) {
  const std::int64_t target = Target(offset, origin);
  if (::fseeko(file_.get(), target, SEEK_SET) != 0) Fail();
  last_ = Last::Seek;
  return position_ = target;
}

void FileStream::Write(std::span<const std::uint8_t> data) {
  if (!CanWrite()) return Stream::Write(data);
  TurnTo(Last::Write);
  if (std::fwrite(data.data(), 1, data.size(), file_.get()) != data.size()) Fail();
  position_ += std::int64_t(data.size());
}

void FileStream::SetLength(std::int64_t length) {
  if (!CanWrite()) return Stream::SetLength(length);
  Flush();
  if (::ftruncate(::fileno(file_.get()), length) != 0) Fail();
}

void FileStream::Flush() {
  if (last_ == Last::Write && std::fflush(file_.get()) != 0) Fail();
}
