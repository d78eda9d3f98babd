#include "core/io/FileCopyJob.h"

#include <algorithm>
#include <filesystem>
#include <mutex>
#include <stdexcept>

#include "base/Log.h"
#include "base/io/WholeFile.h"
#include "core/diagnostics/DebugLog.h"
#include "core/io/CallersThread.h"
#include "engine/files/Folders.h"
#include "engine/files/PackageFiles.h"
#include "engine/loop/TaskPool.h"

// How far the copy of a folder has come. Its callbacks run one at a time.
struct FileCopyJob::FolderCopy : std::enable_shared_from_this<FolderCopy> {
  FolderCopy(std::string folder, std::size_t count, std::function<void(int, int)> onProgress, std::function<void()> onFinished)
      : folder(std::move(folder)), count(int(count)), onProgress(std::move(onProgress)), onFinished(std::move(onFinished)) {}

  std::string folder;  // where to
  int count;
  std::function<void(int, int)> onProgress;
  std::function<void()> onFinished;
  int done = 0;
  std::mutex mutex;

  void CountOne() {
    std::lock_guard lock(mutex);
    ++done;
    if (onProgress) Safely("showing how far a copy is", [this] { onProgress(done, count); });  // the end is told all the same
    if (done == count) FinishWhenStored();
  }
  // The disk may take longer than a frame.
  void FinishWhenStored() {
    TaskPool::Shared().Run([self = shared_from_this(), caller = CallersThread()] {
      SyncFiles(self->folder);
      caller.Run([self] { self->Finish(); });
    });
  }
  void Finish() {
    DebugLog::Log("<color=red>Finish copy</color>");
    if (onFinished) onFinished();
  }
};

namespace {

std::string WithoutRoot(const std::string& path, const std::string& root) {
  return path.starts_with(root) ? path.substr(root.size()) : path;
}

std::string WithoutFirstFolder(const std::string& path) { return path.substr(path.find('/', 1) + 1); }

}  // namespace

FileCopyJob::FileCopyJob() : package_(std::make_unique<PackageFiles>(Folders::Instance().StreamingAssets)) {}
FileCopyJob::~FileCopyJob() = default;

FileCopyJob& FileCopyJob::Instance() {
  static FileCopyJob job;
  return job;
}

bool FileCopyJob::DirectoryExists(std::string_view path) const { return package_->FolderExists(path); }
bool FileCopyJob::FileExists(std::string_view path) const { return package_->FileExists(path); }

void FileCopyJob::CopyDirectory(const std::string& sourcePath, const std::string& destinationPath, const std::string& getFilesPath,
                                const Paths& ignoreList, std::function<void(float, float)> onProgress,
                                std::function<void()> onComplete) const {
  Safely("copying " + getFilesPath, [&] {
    const Paths files = package_->FilesBelow(getFilesPath);
    CopyAll(files, ignoreList, sourcePath, destinationPath, true,
            std::make_shared<FolderCopy>(destinationPath, files.size(), std::move(onProgress), std::move(onComplete)));
  });
}

void FileCopyJob::CopyFilesFromDirectory(const std::string& source, const std::string& destination, const Paths& ignoreList,
                                         std::function<void(int, int)> onProgress, std::function<void()> onComplete) const {
  Safely("copying " + source, [&] {
    Paths files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(source))
      if (entry.is_regular_file()) files.push_back(entry.path().string());
    CopyAll(files, ignoreList, source, destination, false,
            std::make_shared<FolderCopy>(destination, files.size(), std::move(onProgress), std::move(onComplete)));
  });
}

void FileCopyJob::CopyAll(const Paths& files, const Paths& ignoreList, const std::string& sourcePath, const std::string& destinationPath,
                          bool fromAssetFolder, std::shared_ptr<FolderCopy> copy) const {
  if (files.empty()) return copy->Finish();
  for (const std::string& file : files) {
    const bool isIgnored = std::ranges::any_of(ignoreList, [&](const auto& part) { return file.find(part) != std::string::npos; });
    if (isIgnored) copy->CountOne();
    else CopyFileAsync(file, sourcePath, destinationPath, [copy] { copy->CountOne(); }, fromAssetFolder);
  }
}

void FileCopyJob::CopyFileAsync(const std::string& file, const std::string& sourcePath, const std::string& destinationPath,
                                std::function<void()> onComplete, bool fromAssetFolder) const {
  TaskPool::Shared().Run([=, this, caller = CallersThread()] {
    try {
      CopyFile(file, sourcePath, destinationPath, fromAssetFolder);
    } catch (const std::exception& error) {
      LogError(file);
      LogError(error.what());
    }
    if (onComplete) caller.Run(onComplete);
  });
}

void FileCopyJob::CopyFile(const std::string& file, const std::string& sourcePath, const std::string& destinationPath,
                           bool fromAssetFolder) const {
  const std::string name = WithoutRoot(file, fromAssetFolder ? Folders::Instance().StreamingAssets.string() : sourcePath);
  const auto content = fromAssetFolder ? package_->Read(name) : ReadWholeFile(file);
  const auto target = PathInside(destinationPath, fromAssetFolder ? WithoutFirstFolder(name) : name);
  if (!content || !target) throw std::runtime_error("can't copy " + file);
  WriteOneOfMany(*target, *content);
  TakeDate(*target, fromAssetFolder ? package_->Find(name) : std::filesystem::path(file));
}
