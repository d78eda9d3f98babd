#include "engine/files/PackageFiles.h"

#include <algorithm>
#include <stdexcept>

#include "base/io/WholeFile.h"

std::filesystem::path PackageFiles::Find(std::string_view path) const {
  return path.empty() ? root_ : PathInside(root_, path).value_or(std::filesystem::path());
}

bool PackageFiles::FileExists(std::string_view path) const {
  std::error_code ignored;
  return std::filesystem::is_regular_file(Find(path), ignored);
}

bool PackageFiles::FolderExists(std::string_view path) const {
  std::error_code ignored;
  return std::filesystem::is_directory(Find(path), ignored);
}

std::vector<std::string> PackageFiles::FilesBelow(std::string_view folder) const {
  std::vector<std::string> files;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(Find(folder)))
    if (entry.is_regular_file()) files.push_back(entry.path().lexically_relative(root_).generic_string());
  std::sort(files.begin(), files.end());
  return files;
}

std::string PackageFiles::Read(std::string_view path) const {
  if (auto content = ReadWholeFile(Find(path))) return std::move(*content);
  throw std::runtime_error("the package holds no file " + std::string(path));
}
