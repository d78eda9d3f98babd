/*
 * Expands compressed blocks of 4 x 4 pixels. DecodeColors makes four shades from two stored
 * colours and lets two bits per pixel choose among them. DecodeBc1 is just that; DecodeBc3 runs it
 * on the second eight bytes and then replaces the top byte of each pixel with an alpha from the
 * first eight.
 */
#include "engine/data/BcDecoder.h"

namespace BcDecoder {
namespace {

struct Rgb {
  int red, green, blue;

  explicit Rgb(int value) : red(value >> 11), green(value >> 5 & 63), blue(value & 31) {
    // Repeating the top bits in the empty low ones reaches both ends of the range: 31 becomes 248
    // | 7 = 255, and 0 stays 0.
    red = red << 3 | red >> 2;
    green = green << 2 | green >> 4;
    blue = blue << 3 | blue >> 2;
  }
};

std::uint32_t Mix(const Rgb& a, int partOfA, const Rgb& b, int partOfB) {
  const auto mix = [&](int a, int b) { return (a * partOfA + b * partOfB) / (partOfA + partOfB); };
  return Pixel(mix(a.red, b.red), mix(a.green, b.green), mix(a.blue, b.blue));
}

// A first colour that isn't the larger one gives up the fourth shade for a clear pixel, where the format has that.
PixelBlock DecodeColors(const std::uint8_t* block, bool mayBeClear) {
  const int first = block[0] | block[1] << 8, second = block[2] | block[3] << 8;
  const Rgb a(first), b(second);
  const bool hasFour = !mayBeClear || first > second;
  const std::uint32_t colors[4] = {Mix(a, 1, b, 0), Mix(a, 0, b, 1), hasFour ? Mix(a, 2, b, 1) : Mix(a, 1, b, 1),
                                   hasFour ? Mix(a, 1, b, 2) : 0};
  PixelBlock pixels;
  // One byte holds the indices of a row, its first pixel in the lowest two bits: pixel 6 reads
  // byte 5, shifted right by 4.
  for (std::size_t i = 0; i < 16; ++i) pixels[i] = colors[block[4 + i / 4] >> i % 4 * 2 & 3];
  return pixels;
}

}  // namespace

PixelBlock DecodeBc1(const std::uint8_t* block) { return DecodeColors(block, true); }

PixelBlock DecodeBc3(const std::uint8_t* block) {
  const int first = block[0], second = block[1];
  int levels[8] = {first, second, 0, 0, 0, 0, 0, 255};
  const int steps = first > second ? 7 : 5;
  // Seven steps fill places 2 to 7 and overwrite the 255 there: 200 and 100 give (200 * 6 + 100) /
  // 7 = 185 first. Five steps stop at place 5, which leaves 0 and 255 as the last two levels.
  for (int i = 1; i < steps; ++i) levels[i + 1] = (first * (steps - i) + second * i) / steps;
  std::uint64_t indices = 0;
  for (std::size_t i = 0; i < 6; ++i) indices |= std::uint64_t(block[2 + i]) << 8 * i;
  PixelBlock pixels = DecodeColors(block + 8, false);
  for (std::size_t i = 0; i < 16; ++i) pixels[i] = (pixels[i] & 0xFFFFFF) | std::uint32_t(levels[indices >> 3 * i & 7]) << 24;
  return pixels;
}

}  // namespace BcDecoder
