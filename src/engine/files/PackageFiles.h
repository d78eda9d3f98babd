#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// Reads the files that came with the game, by paths relative to their root with "/". Many workers may read at once.
class PackageFiles {
 public:
  explicit PackageFiles(std::filesystem::path root) : root_(std::move(root)) {}

  std::filesystem::path Find(std::string_view path) const;  // empty for one that leads out of the root
  bool FileExists(std::string_view path) const;
  bool FolderExists(std::string_view path) const;

  // Both throw when there is no such thing.
  std::vector<std::string> FilesBelow(std::string_view folder) const;  // in alphabetical order; "" is the root
  std::string Read(std::string_view path) const;

 private:
  const std::filesystem::path root_;
};
