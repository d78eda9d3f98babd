#include "engine/files/Content.h"

#include <stdexcept>
#include <string>

namespace fs = std::filesystem;

namespace {

fs::path FindContentFolder() {
  std::error_code unreadable;
  const fs::path program = fs::read_symlink("/proc/self/exe", unreadable);
  for (fs::path folder = program.parent_path(); folder.has_relative_path(); folder = folder.parent_path())
    if (fs::exists(folder / "content" / "theme.json")) return folder / "content";
  return "content";
}

}  // namespace

fs::path ContentFile(std::string_view name) {
  static const fs::path folder = FindContentFolder();
  return folder / name;
}

fs::path FontFile(std::string_view name) {
  const fs::path own = ContentFile("fonts") / name;
  if (fs::exists(own)) return own;
  for (const fs::path root : {"/usr/share/fonts", "/usr/local/share/fonts"}) {
    std::error_code unreadable;
    for (const auto& entry : fs::recursive_directory_iterator(root, fs::directory_options::skip_permission_denied, unreadable))
      if (entry.path().filename() == name) return entry.path();
  }
  throw std::runtime_error("the font " + std::string(name) + " is not installed");
}
