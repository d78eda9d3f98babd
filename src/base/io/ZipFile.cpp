#include "base/io/ZipFile.h"

#include <zip.h>

#include <algorithm>

#include "base/io/FileStream.h"
#include "base/io/KeepOpenStream.h"
#include "base/io/StreamExtensions.h"
#include "base/io/WholeFile.h"
#include "base/io/ZipSource.h"

namespace Tovani::IO::Compression {

struct ZipArchive {
  std::unique_ptr<Stream> stream;
  zip_t* zip = nullptr;
  ~ZipArchive() {
    if (zip) zip_discard(zip);
  }
};

namespace {

[[noreturn]] void Fail(const std::string& name, const char* reason) { throw std::runtime_error(name + ": " + reason); }

std::shared_ptr<ZipArchive> Open(const std::string& name, std::unique_ptr<Stream> stream) {
  auto archive = std::make_shared<ZipArchive>();
  archive->stream = std::move(stream);
  zip_error_t error;
  zip_error_init(&error);
  zip_source_t* source = ZipSourceOf(*archive->stream, &error);
  if (source) archive->zip = zip_open_from_source(source, ZIP_RDONLY, &error);
  if (archive->zip) return archive;
  if (source) zip_source_free(source);
  const std::string reason = zip_error_strerror(&error);
  zip_error_fini(&error);
  Fail(name, reason.c_str());
}

class EntryStream final : public Stream {
 public:
  EntryStream(std::shared_ptr<ZipArchive> archive, std::uint64_t index, const ZipEntry& entry)
      : archive_(std::move(archive)), name_(entry.FileName), length_(entry.UncompressedSize),
        file_(zip_fopen_index(archive_->zip, index, 0)) {
    if (!file_) Fail(name_, zip_strerror(archive_->zip));
  }
  ~EntryStream() override { zip_fclose(file_); }

  bool CanSeek() const override { return false; }
  std::int64_t Length() const override { return length_; }
  std::int64_t Position() const override { return position_; }
  std::size_t Read(std::span<std::uint8_t> into) override {
    std::size_t count = 0;
    while (count < into.size()) {
      const zip_int64_t read = zip_fread(file_, into.data() + count, into.size() - count);
      if (read < 0) Fail(name_, zip_file_strerror(file_));
      if (read == 0) break;
      count += std::size_t(read);
    }
    position_ += std::int64_t(count);
    return count;
  }

 private:
  std::shared_ptr<ZipArchive> archive_;
  std::string name_;
  std::int64_t length_, position_ = 0;
  zip_file_t* file_;
};

}  // namespace

std::unique_ptr<Stream> ZipEntry::OpenReader() const { return std::make_unique<EntryStream>(archive_, index_, *this); }

void ZipEntry::Extract(Stream& into) const { StreamExtensions::CopyTo(*OpenReader(), into); }

void ZipEntry::Extract(const std::filesystem::path& basePath) const {
  const auto target = PathInside(basePath, FileName);
  if (!target) Fail(FileName, "this name leads out of the folder");
  if (IsDirectory) {
    std::filesystem::create_directories(*target);
    return;
  }
  const auto content = ReadUpTo<char>(*OpenReader(), UncompressedSize + 1);
  if (std::int64_t(content.size()) != UncompressedSize) Fail(FileName, "this is longer than the archive says");
  WriteOneOfMany(*target, {content.data(), content.size()});
}

ZipFile::ZipFile(std::string name, std::unique_ptr<Stream> stream) : name_(std::move(name)) {
  const auto archive = Open(name_, std::move(stream));
  const auto count = zip_uint64_t(zip_get_num_entries(archive->zip, 0));
  for (zip_uint64_t i = 0; i < count; ++i) {
    zip_stat_t status;
    if (zip_stat_index(archive->zip, i, 0, &status) != 0) Fail(name_, zip_strerror(archive->zip));
    ZipEntry& entry = entries_.emplace_back();
    entry.FileName = status.name;
    entry.IsDirectory = entry.FileName.ends_with('/');
    entry.CompressionMethod = Compression::CompressionMethod(status.comp_method);
    entry.CompressedSize = std::int64_t(status.comp_size);
    entry.UncompressedSize = std::int64_t(status.size);
    entry.archive_ = archive;
    entry.index_ = i;
  }
}

ZipFile ZipFile::Read(const std::string& fileName) { return {fileName, std::make_unique<FileStream>(fileName)}; }
ZipFile ZipFile::Read(const std::string& fileName, Stream& zipStream) {
  return {fileName, std::make_unique<KeepOpenStream>(zipStream)};
}

void ZipFile::CheckSize() const {
  std::int64_t packed = 0, unpacked = 0;
  const auto counted = [](std::int64_t said) { return std::int64_t(std::min<std::uint64_t>(said, MostBytes + 1)); };  // may be any number
  for (const ZipEntry& entry : entries_) packed += counted(entry.CompressedSize), unpacked += counted(entry.UncompressedSize);
  if (unpacked > MostBytes || (unpacked > SureBytes && unpacked / MostRatio > packed)) Fail(name_, "this archive would fill the disk");
}

void ZipFile::ExtractAll(const std::filesystem::path& basePath) const {
  using enum ExtractProgressEventType;
  CheckSize();
  GoesOn(BeforeAll, 0);
  std::size_t done = 0;
  for (bool goesOn = true; goesOn && done < entries_.size();) {
    goesOn = GoesOn(BeforeEntry, done);
    entries_[done].Extract(basePath);
    goesOn = GoesOn(AfterEntry, ++done) && goesOn;
  }
  SyncFiles(basePath);
  GoesOn(AfterAll, done);
}

bool ZipFile::GoesOn(ExtractProgressEventType type, std::size_t extracted) const {
  ExtractProgressEventArgs progress{type, int(extracted), int(entries_.size())};
  if (ExtractProgress) ExtractProgress(progress);
  return !progress.Cancel;
}

}  // namespace Tovani::IO::Compression
