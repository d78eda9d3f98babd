#pragma once
#include <string>

namespace Tovani::Data {

// A path split into its parts. Slashes and backslashes both separate them.
struct PathInfo {
  enum class PathType { File, Directory };

  PathInfo() = default;
  explicit PathInfo(const std::string& path);
  std::string Combine(const std::string& name) const { return Directory + name; }  // a neighbour of the file

  std::string FullPath;
  std::string FileNameWithExt;
  std::string FileNameNoExt;
  std::string Directory;  // with the separator at its end
  std::string Extension;  // in lower case; the whole name when it has no point
  PathType Type = PathType::Directory;
};

}  // namespace Tovani::Data
