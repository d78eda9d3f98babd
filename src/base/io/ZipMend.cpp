#include "base/io/ZipMend.h"

#include <cstring>
#include <vector>

namespace Tovani::IO::Compression {

namespace {

constexpr std::uint32_t FileMark = 0x04034B50, ListMark = 0x02014B50, EndMark = 0x06054B50;
constexpr std::uint16_t SizesFollow = 8;  // the header doesn't know them yet

struct __attribute__((packed)) FileHeader {
  std::uint32_t mark;
  std::uint16_t version, flags, method, time, date;
  std::uint32_t checksum, packed, unpacked;
  std::uint16_t nameLength, extraLength;
};
static_assert(sizeof(FileHeader) == 30);

struct Found {
  FileHeader header;
  std::size_t start;
};

std::vector<Found> WholeFiles(const Bytes& archive) {
  std::vector<Found> files;
  std::size_t at = 0;
  while (archive.size() - at >= sizeof(FileHeader)) {
    FileHeader header;
    std::memcpy(&header, &archive[at], sizeof header);
    const std::uint64_t size = sizeof header + std::uint64_t(header.nameLength) + header.extraLength + header.packed;
    if (header.mark != FileMark || header.flags & SizesFollow || size > archive.size() - at) break;
    files.push_back({header, at});
    at += std::size_t(size);
  }
  return files;
}

}  // namespace

std::optional<Bytes> MendedZip(Bytes archive) {
  const auto files = WholeFiles(archive);
  if (files.empty()) return std::nullopt;
  const auto end = files.back();
  archive.resize(end.start + sizeof(FileHeader) + end.header.nameLength + end.header.extraLength + end.header.packed);

  const std::size_t listStart = archive.size();
  const auto put = [&]<class T>(T value) {
    const auto* bytes = reinterpret_cast<const std::uint8_t*>(&value);
    archive.insert(archive.end(), bytes, bytes + sizeof value);
  };
  for (const auto& [header, start] : files) {
    put(ListMark);
    put(header.version);  // made by
    FileHeader copy = header;
    copy.extraLength = 0;
    const auto* rest = reinterpret_cast<const std::uint8_t*>(&copy) + sizeof copy.mark;
    archive.insert(archive.end(), rest, rest + sizeof copy - sizeof copy.mark);
    put(std::uint16_t(0));  // comment
    put(std::uint16_t(0));  // disk
    put(std::uint16_t(0));  // attributes
    put(std::uint32_t(0));
    put(std::uint32_t(start));
    const std::size_t name = start + sizeof(FileHeader);
    const Bytes letters(archive.begin() + std::ptrdiff_t(name), archive.begin() + std::ptrdiff_t(name + header.nameLength));
    archive.insert(archive.end(), letters.begin(), letters.end());
  }
  const std::size_t listEnd = archive.size();
  put(EndMark);
  put(std::uint32_t(0));  // disks
  put(std::uint16_t(files.size()));
  put(std::uint16_t(files.size()));
  put(std::uint32_t(listEnd - listStart));
  put(std::uint32_t(listStart));
  put(std::uint16_t(0));  // comment
  return archive;
}

}  // namespace Tovani::IO::Compression
