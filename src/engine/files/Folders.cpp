#include "engine/files/Folders.h"

#include <cstdlib>

namespace {

std::filesystem::path UserData() {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data == '/') return data;
  const char* home = std::getenv("HOME");
  return std::filesystem::path(home && *home ? home : "/tmp") / ".local/share";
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
