#include "player/SaveFolder.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <utility>

#include "data/GlobalNamingText.h"
#include "shell/ProjectPath.h"

// Reserved as a file is, since not only the disk has an end: there are quotas, too.
bool HasRoom() {
  constexpr off_t LargestFile = 8 << 20;
  const std::string file = ProjectPath::SAVE_PATH() + "room";
  const int handle = ::open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (handle < 0) return errno != ENOSPC;
  const bool fits = ::posix_fallocate(handle, 0, LargestFile) == 0;
  ::close(handle);
  ::unlink(file.c_str());
  return fits;
}

Reason OrNoRoom(Reason reason) {
  if (HasRoom()) return reason;
  const auto texts = GlobalNamingText::InUse();
  constexpr auto why = "The disk is full, and the game needs some of it for its files. Please make room, then try again.";
  return {texts->Read("NoRoom", "No room left"), texts->Read("NoRoomText", why)};
}

// A folder in which no file can be made belongs to nobody.
bool ClaimSaveFolder() {
  static std::string claimed;
  static int handle = -1;
  const std::string file = ProjectPath::SAVE_PATH() + "open";
  if (claimed == file) return true;
  const int opened = ::open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (opened >= 0 && ::flock(opened, LOCK_EX | LOCK_NB) != 0) return ::close(opened), false;
  if (const int before = std::exchange(handle, opened); before >= 0) ::close(before);
  claimed = file;
  return true;
}
