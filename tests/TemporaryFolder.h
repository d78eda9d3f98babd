#pragma once
#include <stdlib.h>

#include <filesystem>
#include <string>

// An empty folder that is gone with this object. What still writes into it makes it anew: that is gone with the program.
class TemporaryFolder {
 public:
  TemporaryFolder() : path_(New(OfProgram())) {}
  TemporaryFolder(const TemporaryFolder&) = delete;
  ~TemporaryFolder() { Remove(path_); }
  operator const std::filesystem::path&() const { return path_; }
  std::filesystem::path operator/(const std::filesystem::path& name) const { return path_ / name; }

 private:
  static std::filesystem::path New(const std::filesystem::path& in) {
    std::string name = in / "atelier-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("no temporary folder");
    return name;
  }
  static void Remove(const std::filesystem::path& folder) {
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
  }
  static const std::filesystem::path& OfProgram() {
    static const struct All {
      const std::filesystem::path path = New(std::filesystem::temp_directory_path());
      ~All() { Remove(path); }
    } all;
    return all.path;
  }

  const std::filesystem::path path_;
};
