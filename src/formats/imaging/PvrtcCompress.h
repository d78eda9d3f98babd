#pragma once
#include <cstdint>
#include <span>

#include "base/Bytes.h"

class Texture;

// Compresses pictures to PVRTC with 4 bits for each pixel. Their sides should be powers of two.
class PvrtcCompress {
 public:
  // Red, green, blue and alpha of each pixel, row after row. All three throw std::out_of_range when the sides leave gaps
  // between the packets.
  static Bytes EncodeRgba4Bpp(std::span<const std::uint8_t> rgba, int width, int height);
  static Bytes EncodeRgba4Bpp(const Texture& bitmap);
  static Bytes EncodeRgb4Bpp(const Texture& bitmap);  // every pixel counts as opaque
};
