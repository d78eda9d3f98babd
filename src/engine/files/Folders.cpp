#include "engine/files/Folders.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>

namespace {

// Services start programs without HOME. A folder that everybody shares is no place for a player's record.
std::filesystem::path Home() {
  if (const char* home = std::getenv("HOME"); home && *home) return home;
  const passwd* user = getpwuid(getuid());
  return user && user->pw_dir ? user->pw_dir : "/nonexistent";
}

std::filesystem::path UserData() {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data == '/') return data;
  return Home() / ".local/share";
}

std::filesystem::path ProgramFolder() {
  std::error_code unknown;
  const auto program = std::filesystem::read_symlink("/proc/self/exe", unknown);
  return unknown ? std::filesystem::current_path() : program.parent_path();
}

}  // namespace

Folders& Folders::Instance() {
  static Folders folders{UserData() / "atelier", ProgramFolder() / "assets", ProgramFolder()};
  return folders;
}

bool Folders::CanKeepFiles() const {
  std::error_code refused;
  std::filesystem::create_directories(PersistentData, refused);
  return !refused && access(PersistentData.c_str(), W_OK | X_OK) == 0;
}
