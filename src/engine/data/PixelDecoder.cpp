#include "engine/data/PixelDecoder.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <stdexcept>

#include "engine/data/BcDecoder.h"
#include "engine/data/EtcDecoder.h"
#include "engine/data/PvrtcGrid.h"
#include "engine/data/Texture.h"

namespace {

// The outermost blocks may reach beyond the picture.
void Put(const PixelBlock& block, int left, int bottom, Picture& picture) {
  const int columns = std::min(4, picture.width - left), rows = std::min(4, picture.height - bottom);
  for (int y = 0; y < rows; ++y) std::memcpy(picture.At(left, bottom + y), &block[std::size_t(y * 4)], std::size_t(columns) * 4);
}

template <PixelBlock Decode(const std::uint8_t*)>
void EachBlock(const std::uint8_t* data, std::size_t size, Picture& picture) {
  for (int y = 0; y < picture.height; y += 4)
    for (int x = 0; x < picture.width; x += 4, data += size) Put(Decode(data), x, y, picture);
}

template <class Decode>
void EachPixel(const std::uint8_t* data, std::size_t size, Picture& picture, const Decode& decode) {
  for (std::size_t i = 0; i < picture.pixels.size(); i += 4, data += size) {
    const std::uint32_t pixel = decode(data);
    std::memcpy(&picture.pixels[i], &pixel, 4);
  }
}

std::uint32_t DecodeRgb565(const std::uint8_t* data) {
  const int value = data[0] | data[1] << 8, red = value >> 11, green = value >> 5 & 63, blue = value & 31;
  return Pixel(red << 3 | red >> 2, green << 2 | green >> 4, blue << 3 | blue >> 2);
}

Picture DecodePvrtc(std::span<const std::uint8_t> data, int width, int height, bool hasAlpha, bool isWide) {
  if (!std::has_single_bit(unsigned(width)) || !std::has_single_bit(unsigned(height)))
    throw std::runtime_error("the sides of this kind of texture are powers of two");
  Picture picture = PvrtcGrid::Of(data, std::max(2, width / (isWide ? 8 : 4)), std::max(2, height / 4), isWide).Decode(width, height);
  for (std::size_t i = 3; !hasAlpha && i < picture.pixels.size(); i += 4) picture.pixels[i] = 255;
  return picture;
}

}  // namespace

Picture DecodePixels(TextureFormat format, int width, int height, std::span<const std::uint8_t> data) {
  const std::size_t needed = width > 0 && height > 0 ? BytesFor(format, width, height) : 0;
  if (needed == 0 || data.size() < needed) throw std::runtime_error("a texture's data doesn't fit its size and format");
  const auto pvrtc = [&](bool hasAlpha, bool isWide) { return DecodePvrtc(data.first(needed), width, height, hasAlpha, isWide); };
  if (format == TextureFormat::PVRTC_RGB2) return pvrtc(false, true);
  if (format == TextureFormat::PVRTC_RGBA2) return pvrtc(true, true);
  if (format == TextureFormat::PVRTC_RGB4) return pvrtc(false, false);
  if (format == TextureFormat::PVRTC_RGBA4) return pvrtc(true, false);
  Picture picture(width, height);
  const std::uint8_t* from = data.data();
  switch (format) {
    case TextureFormat::RGBA32: std::memcpy(picture.pixels.data(), from, needed); break;
    case TextureFormat::ARGB32: EachPixel(from, 4, picture, [](auto* p) { return Pixel(p[1], p[2], p[3], p[0]); }); break;
    case TextureFormat::RGB24: EachPixel(from, 3, picture, [](auto* p) { return Pixel(p[0], p[1], p[2]); }); break;
    case TextureFormat::RGB565: EachPixel(from, 2, picture, DecodeRgb565); break;
    case TextureFormat::BC1: EachBlock<BcDecoder::DecodeBc1>(from, 8, picture); break;
    case TextureFormat::BC3: EachBlock<BcDecoder::DecodeBc3>(from, 16, picture); break;
    case TextureFormat::ETC1_RGB:
    case TextureFormat::ETC2_RGB: EachBlock<EtcDecoder::DecodeRgb>(from, 8, picture); break;
    case TextureFormat::ETC2_RGBA1: EachBlock<EtcDecoder::DecodeRgbWithHoles>(from, 8, picture); break;
    case TextureFormat::ETC2_RGBA8: EachBlock<EtcDecoder::DecodeRgba>(from, 16, picture); break;
    case TextureFormat::EAC_R: EachBlock<EtcDecoder::DecodeRed>(from, 8, picture); break;
    case TextureFormat::EAC_RG: EachBlock<EtcDecoder::DecodeRedGreen>(from, 16, picture); break;
    default: throw std::runtime_error("this texture format can't be decoded");
  }
  return picture;
}
