#pragma once
#include <memory>
#include <span>

#include "base/Bytes.h"

class Texture;

// Compresses pictures to ETC1, on systems that support it; on others everything but HalfScaleETC1 throws std::runtime_error.
// Pixels are red, green, blue and alpha, row after row.
class ETC1Encoder {
 public:
  static Bytes EncodeETC1(std::span<const std::uint8_t> pixels, int width, int height);
  static Bytes EncodeETC1Alpha(std::span<const std::uint8_t> pixels, int width, int height);  // the alpha as shades of grey
  static void EncodeETC1_Inline(std::span<const std::uint8_t> pixels, int width, int height, Bytes& dest, std::size_t destOffset);
  static Bytes EncodeBytes(const Texture& src);
  static std::shared_ptr<Texture> Encode(const Texture& src);

  // Half as wide and high: keeps one block of every four.
  static Bytes HalfScaleETC1(std::span<const std::uint8_t> etc1blocks, int width, int height);
};
