#pragma once
#include <cstdint>
#include <memory>
#include <span>

class Texture;

// Turns square pictures that PvrtcCompress made back into plain ones. Throws std::out_of_range when there is too little data.
class PvrtcDecompress {
 public:
  static std::shared_ptr<Texture> DecodeRgba4Bpp(std::span<const std::uint8_t> data, int width);
  static std::shared_ptr<Texture> DecodeRgb4Bpp(std::span<const std::uint8_t> data, int width);
};
