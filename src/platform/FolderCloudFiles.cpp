#include "platform/FolderCloudFiles.h"

#include <stdexcept>

#include "base/io/WholeFile.h"
#include "engine/loop/MainThread.h"
#include "engine/loop/TaskPool.h"

namespace {

std::int64_t Copy(const std::filesystem::path& folder, const std::string& name, const std::filesystem::path& localFile) {
  const auto published = PathInside(folder, name);
  const auto content = published ? ReadWholeFile(*published) : std::nullopt;
  if (!content) throw std::runtime_error(name + " is not published");
  WriteWholeFile(localFile, *content);
  return std::int64_t(content->size());
}

}  // namespace

void FolderCloudFiles::Download(const std::string& name, const std::filesystem::path& localFile, OnProgress onProgress,
                                OnDone onDone) {
  TaskPool::Shared().Run([=, folder = folder_, onProgress = std::move(onProgress), onDone = std::move(onDone)]() mutable {
    std::string error;
    std::int64_t size = 0;
    try {
      size = Copy(folder, name, localFile);
    } catch (const std::exception& failure) {
      error = failure.what();
    }
    MainThread::Post([error, size, onProgress = std::move(onProgress), onDone = std::move(onDone)] {
      if (onProgress && error.empty()) onProgress(size, size);
      onDone(error);
    });
  });
}
