/*
 * Writes a picture as a PVR file with one surface: the header, then each level from the largest
 * down, packed by EtcEncoder. Whether the whole picture is opaque decides both the format in the
 * header and the encoder, so all levels agree with it.
 */
#include "formats/imaging/PvrWriter.h"

#include <algorithm>
#include <bit>

#include "base/io/BinaryWriter.h"
#include "base/io/MemoryStream.h"
#include "engine/data/Picture.h"
#include "formats/imaging/EtcEncoder.h"

namespace {

constexpr std::uint32_t Signature = 0x03525650;
constexpr std::uint64_t Etc2Rgb = 22, Etc2Rgba = 23;

bool IsOpaque(const Picture& picture) {
  for (std::size_t i = 3; i < picture.pixels.size(); i += 4)
    if (picture.pixels[i] != 255) return false;
  return true;
}

Picture Halved(const Picture& picture) {
  return Scaled(picture, std::max(1, picture.width / 2), std::max(1, picture.height / 2));
}

// Clear pixels take the colours around them: textures are read between pixels too, where black would show as a dark rim.
Picture WithoutRims(Picture picture) {
  if (picture.width == 1 && picture.height == 1) return picture;
  // Fills the smaller picture first, so a wide clear area gets its colour from a level coarse
  // enough to reach visible pixels.
  const Picture around = WithoutRims(Halved(picture));
  for (int y = 0; y < picture.height; ++y) {
    for (int x = 0; x < picture.width; ++x) {
      std::uint8_t* const pixel = picture.At(x, y);
      // Copies three bytes, so alpha stays 0. With a width of 5 the half has 2, and x = 4 would
      // ask for column 2; the limit makes it 1.
      if (pixel[3] == 0) std::copy_n(around.At(std::min(x / 2, around.width - 1), std::min(y / 2, around.height - 1)), 3, pixel);
    }
  }
  return picture;
}

}  // namespace

Bytes Tovani::Imaging::WritePvr(const Picture& picture, bool withLevels) {
  const bool isOpaque = IsOpaque(picture);
  // A longest side of 100 gives seven levels: 100, 50, 25, 12, 6, 3 and 1.
  const int levels = withLevels ? std::bit_width(unsigned(std::max(picture.width, picture.height))) : 1;
  MemoryStream file;
  BinaryWriter writer(file);
  writer.Write<std::uint32_t>(Signature).Write<std::uint32_t>(0);
  writer.Write<std::uint64_t>(isOpaque ? Etc2Rgb : Etc2Rgba).Write<std::uint64_t>(0);
  // In the order PvrDecoder reads them: height, width, depth, surfaces, faces, levels and the size
  // of the metadata.
  for (const int value : {picture.height, picture.width, 1, 1, 1, levels, 0}) writer.Write<std::int32_t>(value);
  Picture level = isOpaque ? picture : WithoutRims(picture);
  for (int i = 0; i < levels; ++i) {
    if (i > 0) level = Halved(level);
    const auto encode = isOpaque ? EtcEncoder::EncodeEtc2 : EtcEncoder::EncodeEtc2WithAlpha;
    writer.WriteBytes(encode(level.pixels, level.width, level.height));
  }
  return file.Take();
}
