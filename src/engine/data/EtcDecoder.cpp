/*
 * Decodes 4 x 4 blocks of the ETC formats by reading bit fields from a Word. DecodeRgb and
 * DecodeRgbWithHoles choose the kind of colour block; the Paint functions for two halves, single
 * and triple or pairs fill a Palette that Paint looks the pixels up in, while PaintPlane computes
 * a gradient. PaintChannel serves alpha and the 11-bit channels. It merges its values with OR, so
 * the callers must hand it pixels whose target byte is zero.
 */
#include "engine/data/EtcDecoder.h"

#include <algorithm>
#include <compare>
#include <functional>

namespace EtcDecoder {

// The extern declaration in the header gives this table external linkage, which constexpr alone
// would not.
constexpr std::int8_t AlphaModifiers[16][8] = {
    {-3, -6, -9, -15, 2, 5, 8, 14}, {-3, -7, -10, -13, 2, 6, 9, 12}, {-2, -5, -8, -13, 1, 4, 7, 12},
    {-2, -4, -6, -13, 1, 3, 5, 12}, {-3, -6, -8, -12, 2, 5, 7, 11},  {-3, -7, -9, -11, 2, 6, 8, 10},
    {-4, -7, -8, -11, 3, 6, 7, 10}, {-3, -5, -8, -11, 2, 4, 7, 10},  {-2, -6, -8, -10, 1, 5, 7, 9},
    {-2, -5, -8, -10, 1, 4, 7, 9},  {-2, -4, -8, -10, 1, 3, 7, 9},   {-2, -5, -7, -10, 1, 4, 6, 9},
    {-3, -4, -7, -10, 2, 3, 6, 9},  {-1, -2, -3, -10, 0, 1, 2, 9},   {-4, -6, -8, -9, 3, 5, 7, 8},
    {-3, -5, -7, -9, 2, 4, 6, 8}};

constexpr std::uint8_t ColorSteps[8][2] = {{2, 8}, {5, 17}, {9, 29}, {13, 42}, {18, 60}, {24, 80}, {33, 106}, {47, 183}};

constexpr std::uint8_t Distances[8] = {3, 6, 11, 16, 23, 32, 41, 64};

namespace {

constexpr std::uint32_t Clear = 0;

// The bits of a block, the first byte highest.
struct Word {
  std::uint64_t bits = 0;

  explicit Word(const std::uint8_t* block) {
    for (int i = 0; i < 8; ++i) bits = bits << 8 | block[i];
  }
  int Get(int lowest, int count) const { return int(bits >> lowest & ((1u << count) - 1)); }
  // Reads three bits as -4 to 3: 7 ^ 4 is 3, less 4 makes -1.
  int GetSigned3(int lowest) const { return (Get(lowest, 3) ^ 4) - 4; }
};

struct Rgb {
  int red, green, blue;

  // Compares red first, then green, then blue. PaintPairs takes one bit of its distance from this
  // order.
  auto operator<=>(const Rgb&) const = default;
  std::uint32_t Brighter(int by) const { return Pixel(ToByte(red + by), ToByte(green + by), ToByte(blue + by)); }
};

// Widens by repeating the bits, as the three below do: 10 becomes 170, and 15 becomes 255.
constexpr int From4(int value) { return value * 17; }
constexpr int From5(int value) { return value << 3 | value >> 2; }
constexpr int From6(int value) { return value << 2 | value >> 4; }
constexpr int From7(int value) { return value << 1 | value >> 6; }

Rgb From4(int red, int green, int blue) { return {From4(red), From4(green), From4(blue)}; }
Rgb From5(int red, int green, int blue) { return {From5(red), From5(green), From5(blue)}; }

// Four colours for each half of the block; a pixel's two index bits choose one.
struct Palette {
  std::uint32_t colors[2][4];

  void SetHalf(int half, const Rgb& base, int table, bool hasHoles) {
    // With holes, index 0 is the base colour itself and index 2 is clear; only the large step
    // remains, up and down.
    const int small = hasHoles ? 0 : ColorSteps[table][0], large = ColorSteps[table][1];
    colors[half][0] = base.Brighter(small);
    colors[half][1] = base.Brighter(large);
    colors[half][2] = hasHoles ? Clear : base.Brighter(-small);
    colors[half][3] = base.Brighter(-large);
  }
  void SetBoth(std::uint32_t first, std::uint32_t second, std::uint32_t third, std::uint32_t fourth, bool hasHoles) {
    // Both halves get the same colours, so Paint needs no case for blocks that aren't divided.
    for (auto& half : colors) std::ranges::copy(std::array{first, second, hasHoles ? Clear : third, fourth}, half);
  }
};

// Pixels are numbered down each column. The halves lie side by side, or one above the other when the block is flipped.
PixelBlock Paint(const Word& word, const Palette& palette, bool isFlipped) {
  PixelBlock pixels;
  const auto low = std::uint32_t(word.bits), high = low >> 16;
  for (unsigned y = 0; y < 4; ++y) {
    for (unsigned x = 0; x < 4; ++x) {
      const unsigned n = x * 4 + y;
      // The low index bits fill bits 0 to 15 and the high ones bits 16 to 31. The pixel at x 1, y
      // 2 has n = 6 and takes bits 6 and 22.
      pixels[y * 4 + x] = palette.colors[(isFlipped ? y : x) / 2][(low >> n & 1) | (high >> n & 1) * 2];
    }
  }
  return pixels;
}

PixelBlock PaintHalves(const Word& word, const Rgb& first, const Rgb& second, bool hasHoles) {
  Palette palette;
  palette.SetHalf(0, first, word.Get(37, 3), hasHoles);
  palette.SetHalf(1, second, word.Get(34, 3), hasHoles);
  return Paint(word, palette, word.Get(32, 1));
}

PixelBlock PaintSingleAndTriple(const Word& word, bool hasHoles) {
  // Red is split around bit 58. That bit and bits 61 to 63 are left free for making the red step
  // overflow, which is how PaintSteps got here.
  const Rgb single = From4(word.Get(59, 2) << 2 | word.Get(56, 2), word.Get(52, 4), word.Get(48, 4));
  const Rgb triple = From4(word.Get(44, 4), word.Get(40, 4), word.Get(36, 4));
  // Bit 33 is skipped, because it already tells the decoders how to read the block.
  const int distance = Distances[word.Get(34, 2) << 1 | word.Get(32, 1)];
  Palette palette;
  palette.SetBoth(single.Brighter(0), triple.Brighter(distance), triple.Brighter(0), triple.Brighter(-distance), hasHoles);
  return Paint(word, palette, false);
}

PixelBlock PaintPairs(const Word& word, bool hasHoles) {
  const Rgb a = From4(word.Get(59, 4), word.Get(56, 3) << 1 | word.Get(52, 1), word.Get(51, 1) << 3 | word.Get(47, 3));
  const Rgb b = From4(word.Get(43, 4), word.Get(39, 4), word.Get(35, 4));
  // The lowest bit of the distance isn't stored but follows from which colour comes first; equal
  // colours count as 1. With bit 34 set and bit 32 clear, the distance is 32 when a >= b and 23
  // otherwise.
  const int distance = Distances[word.Get(34, 1) << 2 | word.Get(32, 1) << 1 | int(a >= b)];
  Palette palette;
  palette.SetBoth(a.Brighter(distance), a.Brighter(-distance), b.Brighter(distance), b.Brighter(-distance), hasHoles);
  return Paint(word, palette, false);
}

// A gradient through three corners: the origin, the one beside it and the one above it.
PixelBlock PaintPlane(const Word& word) {
  // The fields leave out the bits that make blue overflow and keep red and green in range, hence
  // the pieces.
  const int blue = word.Get(48, 1) << 5 | word.Get(43, 2) << 3 | word.Get(39, 3);
  const Rgb o{From6(word.Get(57, 6)), From7(word.Get(56, 1) << 6 | word.Get(49, 6)), From6(blue)};
  const Rgb h{From6(word.Get(34, 5) << 1 | word.Get(32, 1)), From7(word.Get(25, 7)), From6(word.Get(19, 6))};
  const Rgb v{From6(word.Get(13, 6)), From7(word.Get(6, 7)), From6(word.Get(0, 6))};
  // The outer corners belong to x = 4 and y = 4, just past the block. The 2 rounds the division by
  // 4: from 0 to 255, x = 2 gives (510 + 2) >> 2 = 128.
  const auto at = [](int x, int y, int o, int h, int v) { return ToByte((x * (h - o) + y * (v - o) + 4 * o + 2) >> 2); };
  PixelBlock pixels;
  for (int y = 0; y < 4; ++y)
    for (int x = 0; x < 4; ++x)
      pixels[std::size_t(y * 4 + x)] =
          Pixel(at(x, y, o.red, h.red, v.red), at(x, y, o.green, h.green, v.green), at(x, y, o.blue, h.blue, v.blue));
  return pixels;
}

// The second colour is stored as a step from the first. A step that leaves the range marks one of the newer kinds of block.
PixelBlock PaintSteps(const Word& word, bool hasHoles) {
  const int red = word.Get(59, 5), green = word.Get(51, 5), blue = word.Get(43, 5);
  const int red2 = red + word.GetSigned3(56), green2 = green + word.GetSigned3(48), blue2 = blue + word.GetSigned3(40);
  // True below 0 as well as above 31: 30 + 3 = 33 and 1 - 2 = -1 both qualify. Red is tested
  // first, then green, then blue, so an earlier overflow decides whatever the later ones do.
  if (red2 & ~31) return PaintSingleAndTriple(word, hasHoles);
  if (green2 & ~31) return PaintPairs(word, hasHoles);
  // A gradient has no holes, so hasHoles isn't passed on.
  if (blue2 & ~31) return PaintPlane(word);
  return PaintHalves(word, From5(red, green, blue), From5(red2, green2, blue2), hasHoles);
}

// Puts one channel's 16 values, each chosen from 8 by three index bits, into the byte of the pixels that begins at the shift.
void PaintChannel(const Word& word, int base, int factor, int most, const auto& toByte, unsigned shift, PixelBlock& pixels) {
  std::uint32_t levels[8];
  // The clamp comes before the conversion, so toByte sees nothing outside 0 to most. A base of 100
  // with table 0 and factor 2 has 100 - 30 = 70 at index 3.
  for (std::size_t i = 0; i < 8; ++i)
    levels[i] = std::uint32_t(toByte(std::clamp(base + AlphaModifiers[word.Get(48, 4)][i] * factor, 0, most))) << shift;
  for (unsigned y = 0; y < 4; ++y)
    for (unsigned x = 0; x < 4; ++x) pixels[y * 4 + x] |= levels[word.bits >> (45 - 3 * (x * 4 + y)) & 7];
}

void PaintAlpha(const Word& word, PixelBlock& pixels) {
  PaintChannel(word, word.Get(56, 8), word.Get(52, 4), 255, std::identity(), 24, pixels);
}

// Drivers widen the 11 bits to 16 before they round them to 8.
void PaintFine(const Word& word, unsigned shift, PixelBlock& pixels) {
  // 65535 / 257 is 255, and adding 128 rounds to the nearest: 1024 widens to 32784 and becomes
  // 128, and 2047 becomes 255.
  const auto toByte = [](int value) { return ((value << 5 | value >> 6) + 128) / 257; };
  // The base lands in the middle of its eight 11-bit steps. A factor of 0 becomes 1, so the table
  // still applies, in the finest steps; in PaintAlpha a 0 flattens the block to its base.
  PaintChannel(word, word.Get(56, 8) * 8 + 4, std::max(1, word.Get(52, 4) * 8), 2047, toByte, shift, pixels);
}

}  // namespace

PixelBlock DecodeRgb(const std::uint8_t* block) {
  const Word word(block);
  // Without bit 33, the block holds two independent colours of 4 bits per channel.
  if (word.Get(33, 1)) return PaintSteps(word, false);
  return PaintHalves(word, From4(word.Get(60, 4), word.Get(52, 4), word.Get(44, 4)),
                     From4(word.Get(56, 4), word.Get(48, 4), word.Get(40, 4)), false);
}

PixelBlock DecodeRgbWithHoles(const std::uint8_t* block) {
  const Word word(block);
  // Here bit 33 means that the block is opaque, so the second colour is a step in either case.
  return PaintSteps(word, !word.Get(33, 1));
}

PixelBlock DecodeRgba(const std::uint8_t* block) {
  PixelBlock pixels = DecodeRgb(block + 8);
  // Clears the opaque alpha that the colours came with, since PaintAlpha can merely add bits.
  for (std::uint32_t& pixel : pixels) pixel &= 0xFFFFFF;
  PaintAlpha(Word(block), pixels);
  return pixels;
}

PixelBlock DecodeAlpha(const std::uint8_t* block) {
  PixelBlock pixels{};
  PaintAlpha(Word(block), pixels);
  return pixels;
}

PixelBlock DecodeRed(const std::uint8_t* block) {
  PixelBlock pixels;
  pixels.fill(Pixel(0, 0, 0));
  PaintFine(Word(block), 0, pixels);
  return pixels;
}

PixelBlock DecodeRedGreen(const std::uint8_t* block) {
  // This has to come first, as it fills in all pixels; the second half then adds green, which is
  // still 0.
  PixelBlock pixels = DecodeRed(block);
  PaintFine(Word(block + 8), 8, pixels);
  return pixels;
}

}  // namespace EtcDecoder
