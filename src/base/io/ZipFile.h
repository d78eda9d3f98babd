#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/io/Stream.h"

namespace Tovani::IO::Compression {

enum class InflateMethod { ZLib, TinyInflater };  // asset loaders name one; zlib inflates for both
enum class CompressionMethod { None = 0, Deflate = 8 };

struct ZipArchive;

enum class ExtractProgressEventType { BeforeAll, BeforeEntry, AfterEntry, AfterAll };

// How far an archive is unpacked.
struct ExtractProgressEventArgs {
  ExtractProgressEventType EventType;
  int EntriesExtracted, EntriesTotal;
  bool Cancel = false;  // who hears it may set this: the present entry is the last one then
};

// A file or a folder in an archive. It keeps the archive open. One thread at a time reads from an archive.
class ZipEntry {
 public:
  std::string FileName;  // with its folders
  bool IsDirectory = false;
  Compression::CompressionMethod CompressionMethod = Compression::CompressionMethod::None;
  std::int64_t CompressedSize = 0, UncompressedSize = 0;

  std::unique_ptr<Stream> OpenReader() const;  // its unpacked bytes, to be read once from front to back
  void Extract(Stream& into) const;
  // Writes the file below that folder, whole or not at all; SyncFiles() makes it last. Throws for a name that leads out of it.
  void Extract(const std::filesystem::path& basePath) const;

 private:
  friend class ZipFile;
  std::shared_ptr<ZipArchive> archive_;
  std::uint64_t index_ = 0;
};

// A zip archive that is open for reading. Opening one throws std::runtime_error when it can't be read.
class ZipFile {
 public:
  static ZipFile Read(const std::string& fileName);
  static ZipFile Read(const std::string& fileName, Stream& zipStream);  // the stream is only lent; the name serves messages

  const std::string& Name() const { return name_; }
  const std::vector<ZipEntry>& Entries() const { return entries_; }  // in the archive's order
  // Throws when it says that it holds far more than the game ever ships, or grows more than any real content does.
  void CheckSize() const;
  void ExtractAll(const std::filesystem::path& basePath) const;
  std::function<void(ExtractProgressEventArgs&)> ExtractProgress;  // told by ExtractAll, on its thread

 private:
  ZipFile(std::string name, std::unique_ptr<Stream> stream);
  bool GoesOn(ExtractProgressEventType type, std::size_t extracted) const;

  static constexpr std::int64_t MostBytes = std::int64_t(2) << 30, SureBytes = 16 << 20, MostRatio = 100;

  std::string name_;
  std::vector<ZipEntry> entries_;
};

}  // namespace Tovani::IO::Compression
