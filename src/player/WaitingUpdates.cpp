#include "player/WaitingUpdates.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "base/Log.h"
#include "base/io/WholeFile.h"

namespace {

// One update in each line. The last one may be cut short, if the game ended while it was written: then nothing of it happened.
std::vector<std::string> LinesOf(const std::string& file) {
  const std::string text = ReadWholeFile(file).value_or("");
  std::vector<std::string> lines;
  for (std::size_t begin = 0, end; (end = text.find('\n', begin)) != text.npos; begin = end + 1)
    lines.push_back(text.substr(begin, end - begin));
  return lines;
}

void Shorten(const std::string& file, std::size_t size) {
  std::error_code ignored;
  std::filesystem::resize_file(file, size, ignored);
}

// Below 0 while another game has the file.
int Lock(const std::string& file) {
  const int handle = ::open(file.c_str(), O_RDWR | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
  if (handle < 0 || ::flock(handle, LOCK_EX | LOCK_NB) == 0) return handle;
  ::close(handle);
  return -1;
}

}  // namespace

WaitingUpdates::WaitingUpdates(const std::string& file) : file_(file) {
  int games = 0;
  while ((handle_ = Lock(file_)) < 0 && std::filesystem::exists(file_)) file_ = file + std::to_string(++games);
  Shorten(file_, ReadWholeFile(file_).value_or("").rfind('\n') + 1);
  for (std::string other; std::filesystem::exists(other = file + std::to_string(++games));) TakeOver(other);
}

WaitingUpdates::~WaitingUpdates() {
  if (handle_ >= 0) ::close(handle_);
}

void WaitingUpdates::TakeOver(const std::string& file) {
  const int handle = Lock(file);
  if (handle < 0) return;
  if (std::ranges::all_of(LinesOf(file), [this](const std::string& update) { return Add(update); })) Shorten(file, 0);
  ::close(handle);
}

std::vector<std::string> WaitingUpdates::All() const { return LinesOf(file_); }

bool WaitingUpdates::Add(const std::string& update) {
  unwritten_ += update + '\n';
  const off_t before = ::lseek(handle_, 0, SEEK_END);
  if (::write(handle_, unwritten_.data(), unwritten_.size()) == ssize_t(unwritten_.size())) return unwritten_.clear(), true;
  LogError("The player's changes can't be kept in " + file_);
  if (before >= 0) Shorten(file_, std::size_t(before));  // no half line before the next one
  return false;
}

void WaitingUpdates::Clear() { unwritten_.clear(), Shorten(file_, 0); }
