#include "core/io/Archiver.h"

#include <filesystem>
#include <stdexcept>

#include "base/io/Gzip.h"
#include "base/io/WholeFile.h"
#include "base/io/ZipFile.h"
#include "base/io/ZipWriter.h"
#include "core/diagnostics/DebugLog.h"
#include "core/io/CallersThread.h"
#include "engine/loop/TaskPool.h"

namespace {

namespace files = std::filesystem;
using Tovani::IO::Compression::ZipEntry;
using Tovani::IO::Compression::ZipFile;

void Check(bool holds, const char* error) {
  if (!holds) throw std::invalid_argument(error);
}

void CheckArguments(const std::string& source, const std::string& destination) {
  Check(!source.empty(), "Source file path is null or empty.");
  Check(!destination.empty(), "Destination path is null or empty.");
  Check(!files::is_directory(source), "Source is a directory. You need to specify the name of a zip file, instead.");
  if (!files::exists(destination)) files::create_directories(destination);
  Check(files::is_directory(destination), "Destination is not a directory. You need to specify the name of a directory, instead.");
  Check(files::exists(source), "Source file does not exist.");
}

void ExtractOrLog(const ZipEntry& entry, const std::string& source, const std::string& destination) {
  try {
    entry.Extract(destination);
    TakeDate(*PathInside(destination, entry.FileName), source);
  } catch (const std::exception& error) {
    LogError((files::path(destination) / entry.FileName).string());
    LogError(error.what());
  }
}

void ExtractAllNew(const std::string& source, const std::string& destination) {
  const ZipFile archive = ZipFile::Read(source);
  archive.CheckSize();
  for (const ZipEntry& entry : archive.Entries()) {
    const auto target = PathInside(destination, entry.FileName);
    Check(entry.IsDirectory || !target || !files::exists(*target), "The file exists.");
    entry.Extract(destination);
  }
  SyncFiles(destination);
}

void ExtractAll(const std::string& source, const std::string& destination, const std::function<void(int, int)>& onProgress) {
  const ZipFile archive = ZipFile::Read(source);
  archive.CheckSize();
  const int count = int(archive.Entries().size());
  for (int done = 0; done < count;) {
    ExtractOrLog(archive.Entries()[std::size_t(done)], source, destination);
    onProgress(++done, count);
  }
  SyncFiles(destination);
  DebugLog::Log("<color=red>Finish decompress</color>");
}

void PackFolder(const files::path& folder, const std::string& destination) {
  std::vector<FileToPack> found;
  std::error_code isNew;
  for (const auto& file : files::recursive_directory_iterator(folder))
    if (file.is_regular_file() && !files::equivalent(file.path(), destination, isNew))
      found.push_back({file.path(), file.path().lexically_relative(folder).generic_string()});
  if (!found.empty()) WriteZip(destination, found);
}

}  // namespace

void Archiver::Decompress(const std::string& source, const std::string& destination, bool overwrite,
                          std::function<void()> onComplete, std::function<void(int, int)> onProgress) {
  const auto unpack = [=, caller = CallersThread()] {
    const auto tell = [&](int done, int count) {
      if (onProgress) caller.Run([onProgress, done, count] { onProgress(done, count); });
    };
    if (overwrite) ExtractAll(source, destination, tell);
    else ExtractAllNew(source, destination);
    if (onComplete) caller.Run(onComplete);
  };
  Safely("unpacking " + source, [&] {
    CheckArguments(source, destination);
    TaskPool::Shared().Run(unpack);
  });
}

void Archiver::Compress(const std::string& source, const std::string& destination, bool replaceExisting) {
  Check(!source.empty(), "Source path is null or empty.");
  Check(!destination.empty(), "Destination path is null or empty.");
  Check(files::path(destination).extension() == Extension,
        "Destination path is not valid. You need to specify the name of a zip file, instead.");
  Check(replaceExisting || !files::exists(destination), "The file exists.");
  if (files::is_directory(source)) return PackFolder(source, destination);
  const auto content = ReadWholeFile(source);
  if (!content || files::path(source).extension() == Extension) return;
  const Bytes packed = Gzip({reinterpret_cast<const std::uint8_t*>(content->data()), content->size()});
  WriteWholeFile(destination, {reinterpret_cast<const char*>(packed.data()), packed.size()});
}
