#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class PackageFiles;

// Copies files that came with the game into the folder that it writes to, many at a time.
class FileCopyJob {
 public:
  using Paths = std::vector<std::string>;

  static FileCopyJob& Instance();

  bool DirectoryExists(std::string_view path) const;  // in the package
  bool FileExists(std::string_view path) const;

  // Copies the package folder getFilesPath. Files whose path contains a text of the ignore list are left out and count as
  // done. So does a file that fails; it is logged, and nothing is left of it.
  void CopyDirectory(const std::string& sourcePath, const std::string& destinationPath, const std::string& getFilesPath,
                     const Paths& ignoreList, std::function<void(float done, float count)> onProgress,
                     std::function<void()> onComplete) const;
  // The same for a folder of the file system.
  void CopyFilesFromDirectory(const std::string& source, const std::string& destination, const Paths& ignoreList,
                              std::function<void(int done, int count)> onProgress, std::function<void()> onComplete) const;

  // At once; throws what fails. A package file loses its first folder on the way: "InitialBundle/Images/a.png" becomes
  // "Images/a.png" below the destination.
  void CopyFile(const std::string& file, const std::string& sourcePath, const std::string& destinationPath, bool fromAssetFolder) const;
  void CopyFileAsync(const std::string& file, const std::string& sourcePath, const std::string& destinationPath,
                     std::function<void()> onComplete, bool fromAssetFolder) const;

 private:
  struct FolderCopy;
  FileCopyJob();
  ~FileCopyJob();
  void CopyAll(const Paths& files, const Paths& ignoreList, const std::string& sourcePath, const std::string& destinationPath,
               bool fromAssetFolder, std::shared_ptr<FolderCopy> copy) const;

  const std::unique_ptr<PackageFiles> package_;
};
