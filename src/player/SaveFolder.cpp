#include "player/SaveFolder.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <string>
#include <utility>

#include "shell/ProjectPath.h"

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
