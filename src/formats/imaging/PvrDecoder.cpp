/*
 * Reads a PVR header, works out where each level of each surface lies, and loads the levels or, in
 * streaming mode, keeps only their places. ReadHeader refuses what isn't supported before
 * FindLevels computes with the sizes. GetStreamingTextureData later uses the places that Decode
 * stored, so Decode has to run first. Combining and splitting alpha change RawDataList and format_
 * together, and only for the formats and surface counts they fit.
 */
#include "formats/imaging/PvrDecoder.h"

#include <algorithm>

#include "base/Log.h"
#include "base/io/BinaryReader.h"
#include "base/io/FileStream.h"
#include "engine/data/Texture.h"
#include "formats/imaging/ETCTranscoder.h"

namespace Tovani::Imaging {
namespace {

struct Kind {
  std::uint64_t pixelFormat;
  ::TextureFormat format;
  // Used where a file counts pixels instead of blocks; the minimum also serves the first check of
  // the data's size.
  int pixelsPerByte, minimumDataSize;
};

constexpr Kind Kinds[] = {
    {0, ::TextureFormat::PVRTC_RGB2, 4, 32}, {1, ::TextureFormat::PVRTC_RGBA2, 4, 32}, {2, ::TextureFormat::PVRTC_RGB4, 2, 32},
    {3, ::TextureFormat::PVRTC_RGBA4, 2, 32}, {6, ::TextureFormat::ETC1_RGB, 2, 8},    {7, ::TextureFormat::BC1, 2, 8},
    {11, ::TextureFormat::BC3, 1, 16},        {22, ::TextureFormat::ETC2_RGB, 2, 8},   {23, ::TextureFormat::ETC2_RGBA8, 1, 16},
    {24, ::TextureFormat::ETC2_RGBA1, 2, 8}};

// Sides are in pixels, height first as in the file. The data begins after the metadata, and
// dataSize covers all surfaces and levels together.
struct Header {
  Kind kind;
  int height, width;
  std::uint32_t surfaces, levels;
  std::int64_t dataStart, dataSize;
};

// Reports a value that isn't supported by name, for example "depth=2".
template <class T>
void Expect(bool holds, std::string_view name, T value) {
  if (!holds) throw NotImplemented(std::string(name) + "=" + std::to_string(value));
}

Kind ReadKind(BinaryReader& reader) {
  const auto pixelFormat = reader.Read<std::uint64_t>();
  const auto kind = std::ranges::find(Kinds, pixelFormat, &Kind::pixelFormat);
  Expect(kind != std::end(Kinds), "pixelFormat", pixelFormat);
  return *kind;
}

Header ReadHeader(Stream& stream) {
  BinaryReader reader(stream);
  reader.Read<std::uint64_t>();  // signature and flags
  Header header{.kind = ReadKind(reader)};
  reader.Read<std::uint64_t>();  // colour space and type of the channels
  header.height = reader.Read<std::int32_t>();
  header.width = reader.Read<std::int32_t>();
  const auto depth = reader.Read<std::uint32_t>();
  Expect(depth == 1, "depth", depth);
  header.surfaces = reader.Read<std::uint32_t>();
  const auto faces = reader.Read<std::uint32_t>();
  Expect(faces == 1, "numFace", faces);
  Expect(header.height > 0, "height", header.height);
  Expect(header.width > 0, "width", header.width);
  header.levels = reader.Read<std::uint32_t>();
  Expect(header.levels > 0 && header.levels <= 32, "mipMapCount", header.levels);
  const auto metadata = reader.Read<std::uint32_t>();
  header.dataStart = stream.Position() + metadata;
  header.dataSize = stream.Length() - header.dataStart;
  const bool hasRoom = header.dataSize / header.kind.minimumDataSize >= header.surfaces;
  // Zero surfaces must be ruled out before the remainder is taken, which would divide by zero. A
  // negative dataSize, from metadata that runs past the end, fails hasRoom.
  if (header.surfaces == 0 || header.surfaces > 64 || !hasRoom || header.dataSize % header.surfaces != 0)
    throw std::runtime_error("dataSize=" + std::to_string(header.dataSize) + " numSurface=" + std::to_string(header.surfaces));
  return header;
}

using Levels = std::vector<PvrDecoder::MipData>;

// The levels of the first surface; none when the file ends before the last of them.
std::optional<Levels> FindLevels(const Header& header, const auto& sizeOf) {
  Levels levels;
  std::int64_t left = header.dataSize;
  int width = header.width, height = header.height;
  for (std::uint32_t i = 0; i < header.levels; ++i) {
    const std::int64_t size = sizeOf(width, height);
    // Dividing what is left, rather than multiplying size, avoids an overflow with huge sides.
    if (size > left / header.surfaces) return std::nullopt;
    // What has been used so far is the offset. Two ETC1 surfaces of 8 by 8 with two levels take 80
    // bytes: the first level has 32 for each surface and starts at 0, the second has 8 and starts
    // at 64.
    levels.push_back({header.dataStart + header.dataSize - left, size, width, height});
    left -= size * header.surfaces;
    width = std::max(1, width / 2);
    height = std::max(1, height / 2);
  }
  return levels;
}

// Some files count whole blocks, as graphics chips do; others count pixels and lack the end of a level with odd sides.
Levels FindLevels(const Header& header) {
  const auto& [pixelFormat, format, pixelsPerByte, minimumDataSize] = header.kind;
  auto levels = FindLevels(header, [&](int width, int height) { return std::int64_t(BytesFor(format, width, height)); });
  if (!levels) {
    // For ETC1 with sides of 6 this gives 36 / 2 = 18 bytes, where whole blocks take 32. The
    // parameters have 64 bits so that the product of two large sides fits.
    levels = FindLevels(header, [&](std::int64_t width, std::int64_t height) {
      return std::max<std::int64_t>(width * height / pixelsPerByte, minimumDataSize);
    });
  }
  if (!levels) throw EndOfStream();
  return *std::move(levels);
}

}  // namespace

void PvrDecoder::Decode(Stream& stream) {
  const Header header = ReadHeader(stream);
  format_ = header.kind.format;
  Width = header.width;
  Height = header.height;
  MaxMipLevel = header.levels;
  if (header.levels != 1) MipMap = false;

  // Every surface starts with the places of the first one; the loop below moves them on.
  surfaceOffsetData_.assign(header.surfaces, FindLevels(header));
  RawDataList.assign(header.surfaces, std::vector<Bytes>(header.levels));
  for (std::size_t i = 0; i < header.levels; ++i) {
    for (std::size_t surface = 0; surface < header.surfaces; ++surface) {
      MipData& level = surfaceOffsetData_[surface][i];
      // Within a level the surfaces follow each other. In a level that starts at 64 with 8 bytes
      // for each surface, the second surface is at 72.
      level.Offset += level.dataSize * std::int64_t(surface);
      if (!streamingMode_) RawDataList[surface][i] = ReadLevel(stream, level);
    }
  }
}

Bytes PvrDecoder::ReadLevel(Stream& stream, const MipData& level) const {
  stream.Seek(level.Offset);
  Bytes data = ReadUpTo(stream, level.dataSize);
  if (std::int64_t(data.size()) < level.dataSize) throw EndOfStream();
  // Fills up levels that were counted in pixels to the whole blocks a texture needs, 18 bytes to
  // 32 for instance. This must follow the check above, or a file that ends early would pass as
  // complete.
  data.resize(std::max(data.size(), BytesFor(format_, level.MipWidth, level.MipHeight)));
  return data;
}

Bytes PvrDecoder::GetStreamingTextureData(int textureIndex, int MipLevel) const {
  // The file is opened anew for each call, so nothing stays open between calls. A wrong surface or
  // level makes at throw std::out_of_range.
  FileStream file(filename_);
  return ReadLevel(file, surfaceOffsetData_.at(std::size_t(textureIndex)).at(std::size_t(MipLevel)));
}

void PvrDecoder::CombineAlphaIfPossible() {
  // The first surface has the colours, the second the alpha. Afterwards there is one surface in
  // another format, so a second call does nothing.
  if (RawDataList.size() != 2 || format_ != ::TextureFormat::ETC1_RGB) return;
  LogInfo("Combining alpha");
  std::vector<Bytes> combined;
  for (std::size_t i = 0; i < RawDataList[0].size(); ++i)
    combined.push_back(ETCTranscoder::TranscodeCombine(RawDataList[0][i], RawDataList[1].at(i)));
  RawDataList = {std::move(combined)};
  format_ = ::TextureFormat::ETC2_RGBA8;
}

void PvrDecoder::SplitAlphaIfPossible() {
  if (RawDataList.size() != 1 || format_ != ::TextureFormat::ETC2_RGBA8) return;
  std::vector<std::vector<Bytes>> split(2);
  for (const Bytes& level : RawDataList[0]) {
    auto [colors, alpha] = ETCTranscoder::TranscodeSplit(level);
    split[0].push_back(std::move(colors));
    split[1].push_back(std::move(alpha));
  }
  // The members change only after all levels are split, so when TranscodeSplit throws, the old
  // data and format still belong together.
  RawDataList = std::move(split);
  format_ = ::TextureFormat::ETC1_RGB;
}

}  // namespace Tovani::Imaging
