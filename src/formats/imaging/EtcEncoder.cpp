/*
 * Packs pixels into ETC1, ETC2 and alpha blocks by trying encodings and keeping the one with the
 * smallest squared error. EachBlock cuts the picture into blocks of four by four, the Fit
 * functions return an Attempt for each way of coding one, and Better chooses between them before
 * ToBytes lays out the bytes. FitEtc1 serves both formats; ETC2 also tries a plane and, if the
 * result is still poor, two unlike colours. Nothing is carried from one block to the next.
 */
#include "formats/imaging/EtcEncoder.h"

#include <algorithm>
#include <cstring>
#include <limits>
#include <stdexcept>

#include "engine/data/EtcDecoder.h"

namespace EtcEncoder {
namespace {

constexpr int Worst = std::numeric_limits<int>::max();

// A block as one number, the first byte highest, and how far its pixels are from those wanted.
struct Attempt {
  // Worst stands for no result, so a real fit beats it. Colours of sixteen pixels differ by at
  // most 16 * 3 * 255 * 255 = 3121200, which fits an int.
  int error = Worst;
  std::uint64_t word = 0;
};

// On a tie the first one stays, so the order of the candidates settles equal errors.
const Attempt& Better(const Attempt& a, const Attempt& b) { return b.error < a.error ? b : a; }

Block ToBytes(std::uint64_t word) {
  Block block;
  for (unsigned i = 0; i < 8; ++i) block[i] = std::uint8_t(word >> (56 - 8 * i));
  return block;
}

using Rgb = std::array<int, 3>;

// Red is the lowest byte of the number; alpha, the highest, is dropped.
Rgb ToRgb(std::uint32_t pixel) { return {int(pixel & 255), int(pixel >> 8 & 255), int(pixel >> 16 & 255)}; }

int Distance(const Rgb& a, const Rgb& b) {
  const int red = a[0] - b[0], green = a[1] - b[1], blue = a[2] - b[2];
  return red * red + green * green + blue * blue;
}

Rgb Brighter(const Rgb& color, int by) { return {ToByte(color[0] + by), ToByte(color[1] + by), ToByte(color[2] + by)}; }

struct Texel {
  Rgb color;
  int number;  // down the columns
};

// Starting from half the count rounds to the nearest: eight values with a sum of 12 give (12 + 4)
// / 8 = 2. The texels must not be empty, as their count divides.
Rgb Average(std::span<const Texel> texels) {
  const int count = int(texels.size());
  Rgb sum{count / 2, count / 2, count / 2};
  for (const Texel& texel : texels)
    for (std::size_t i = 0; i < 3; ++i) sum[i] += texel.color[i];
  return {sum[0] / count, sum[1] / count, sum[2] / count};
}

// Chooses the nearest of four colours for each texel. Gives up once that is no better than what was found before.
Attempt FitColors(std::span<const Texel> texels, const Rgb (&shades)[4], int errorBefore) {
  Attempt fit{0};
  for (const auto& [color, number] : texels) {
    std::uint64_t nearest = 0;
    int error = Distance(color, shades[0]);
    for (std::uint64_t i = 1; i < 4; ++i)
      if (const int other = Distance(color, shades[i]); other < error) error = other, nearest = i;
    fit.error += error;
    // An empty Attempt carries Worst, so the caller's comparison drops it.
    if (fit.error >= errorBefore) return {};
    // The two bits of an index are stored 16 places apart: index 2 for texel number 9 sets bit 25
    // and leaves bit 9 clear.
    fit.word |= (nearest & 1) << number | (nearest >> 1) << (16 + number);
  }
  return fit;
}

// Eight pixels that share a base colour and a table of steps.
std::array<Texel, 8> Half(const PixelBlock& block, bool isFlipped, int which) {
  std::array<Texel, 8> texels;
  for (int i = 0; i < 8; ++i) {
    // Flipped halves lie one above the other, two rows each; otherwise they stand side by side,
    // two columns each. The pixel at x = 2, y = 1 is in the first half when flipped and in the
    // second when not, but its number is 2 * 4 + 1 = 9 both times.
    const int x = isFlipped ? i % 4 : which * 2 + i % 2, y = isFlipped ? which * 2 + i / 4 : i / 2;
    texels[std::size_t(i)] = {ToRgb(block[std::size_t(y * 4 + x)]), x * 4 + y};
  }
  return texels;
}

// The best error so far is the limit for the next table, so a hopeless one ends early, and a
// perfect fit ends the search.
Attempt BestTable(std::span<const Texel> half, const Rgb& base, int lowestTableBit) {
  Attempt best;
  for (int table = 0; table < 8 && best.error > 0; ++table) {
    const int small = EtcDecoder::ColorSteps[table][0], large = EtcDecoder::ColorSteps[table][1];
    // The format fixes this order: the low bit of the index picks the large step, the high bit the
    // darker side.
    const Rgb shades[] = {Brighter(base, small), Brighter(base, large), Brighter(base, -small), Brighter(base, -large)};
    if (const Attempt fit = FitColors(half, shades, best.error); fit.error < best.error)
      best = {fit.error, fit.word | std::uint64_t(table) << lowestTableBit};
  }
  return best;
}

// Both bases stand on their own with 4 bits for each channel, or the second is a small step from the first, which has 5.
Attempt FitHalves(const PixelBlock& pixels, bool isFlipped, bool isStep) {
  const auto first = Half(pixels, isFlipped, 0), second = Half(pixels, isFlipped, 1);
  const Rgb average1 = Average(first), average2 = Average(second);
  const int most = isStep ? 31 : 15;
  // Widens a stored value as a reader does, so that errors are measured against the colour that
  // will be shown: 12 of 31 becomes 96 | 3 = 99, and 6 of 15 becomes 102.
  const auto widened = [&](int value) { return isStep ? value << 3 | value >> 2 : value * 17; };
  Rgb base1, base2;
  std::uint64_t word = std::uint64_t(isStep) << 33 | std::uint64_t(isFlipped) << 32;
  for (std::size_t i = 0; i < 3; ++i) {
    const int a = (average1[i] * most + 127) / 255, wish = (average2[i] * most + 127) / 255;
    // A step has three bits with a sign, so it goes from -4 to 3. Since wish lies between 0 and
    // 31, b does too, which keeps ETC2 readers from taking the block for one of the newer kinds.
    // Averages of 100 and 200 give a = 12, wish = 24 and b = 15.
    const int b = isStep ? std::clamp(wish, a - 4, a + 3) : wish;
    word |= std::uint64_t(isStep ? a << 3 | ((b - a) & 7) : a << 4 | b) << (56 - 8 * i);
    base1[i] = widened(a);
    base2[i] = widened(b);
  }
  // The first table tried already beats Worst, so both errors are real ones and their sum can't
  // overflow.
  const Attempt fit1 = BestTable(first, base1, 37), fit2 = BestTable(second, base2, 34);
  return {fit1.error + fit2.error, word | fit1.word | fit2.word};
}

// Readers know the newer kinds of block by a channel that its step takes out of range. Two bits of both are already set.
std::uint64_t OutOfRange(std::uint64_t word, int lowest) {
  // A channel is a base of five bits above a signed step of three. The lower two bits of each hold
  // colour; the others must still be zero here. With 3 and 1 the base becomes 28 + 3 and the sum
  // 32, too high. With 1 and 2 the step becomes 2 - 4 and the sum -1, too low.
  const bool isAbove = (word >> (lowest + 3) & 3) + (word >> lowest & 3) >= 4;
  return word | (isAbove ? std::uint64_t(7) << (lowest + 5) : std::uint64_t(1) << (lowest + 2));
}

// One colour as it is, the other in three shades.
Attempt FitSingleAndTriple(std::span<const Texel> texels, const Rgb& single, const Rgb& triple) {
  std::uint64_t word = std::uint64_t(1) << 33;
  const auto store = [&](int value, int lowest) {
    const int stored = (value * 15 + 127) / 255;
    // The first colour's red is split around bit 58, because OutOfRange needs that bit and bits 61
    // to 63 for itself.
    word |= lowest == 56 ? std::uint64_t(stored >> 2) << 59 | std::uint64_t(stored & 3) << 56 : std::uint64_t(stored) << lowest;
    return stored * 17;
  };
  const Rgb a{store(single[0], 56), store(single[1], 52), store(single[2], 48)};
  const Rgb b{store(triple[0], 44), store(triple[1], 40), store(triple[2], 36)};
  Attempt best;
  for (std::uint64_t i = 0; i < 8; ++i) {
    const int distance = EtcDecoder::Distances[i];
    // The place in this list is the stored index, so the order must stay: the single colour, then
    // the other one brighter, unchanged and darker.
    const Attempt fit = FitColors(texels, {a, Brighter(b, distance), b, Brighter(b, -distance)}, best.error);
    if (fit.error < best.error) best = {fit.error, fit.word | (i >> 1) << 34 | (i & 1) << 32};
  }
  return {best.error, OutOfRange(word, 56) | best.word};
}

// Where two unlike colours meet. They are found from the pixel that is farthest from the average.
Attempt FitTwoColors(const PixelBlock& pixels) {
  std::array<Texel, 16> texels;
  std::ranges::copy(Half(pixels, false, 0), texels.begin());
  std::ranges::copy(Half(pixels, false, 1), texels.begin() + 8);
  const Rgb middle = Average(texels);
  const auto off = [&](const Texel& texel) { return Distance(texel.color, middle); };
  // This is a copy, since the partition below moves the texels about. Each takes its number along,
  // so its bits still go to the right place.
  const Rgb far = std::ranges::max_element(texels, {}, off)->color;
  const auto others = std::ranges::partition(texels, [&](const Texel& texel) { return Distance(texel.color, far) < off(texel); });
  // In a block of one colour no texel is nearer to far than to the average, so the first group is
  // empty and Average would divide by zero.
  if (others.empty() || others.size() == 16) return {};
  const Rgb first = Average(std::span(texels).first(16 - others.size())), second = Average(others);
  // Either group may be the one that needs three shades, so both ways are tried.
  return Better(FitSingleAndTriple(texels, first, second), FitSingleAndTriple(texels, second, first));
}

// The colours at the origin and four pixels to the right and above, for the plane that comes closest to all pixels.
std::array<Rgb, 3> Corners(const PixelBlock& pixels) {
  std::array<Rgb, 3> corners;
  for (std::size_t channel = 0; channel < 3; ++channel) {
    int sum = 0, across = 0, up = 0;  // both slopes 40 times as large
    for (int i = 0; i < 16; ++i) {
      const int value = ToRgb(pixels[std::size_t(i)])[channel];
      sum += value;
      across += value * (i % 4 * 2 - 3);
      up += value * (i / 4 * 2 - 3);
    }
    const int most = channel == 1 ? 127 : 63;
    const auto stored = [&](int value80) { return std::clamp((value80 * most + 80 * 127) / (80 * 255), 0, most); };
    // The value at the first pixel, 80 times as large: the mean less one and a half pixels of each
    // slope. For rows of 10, 30, 50, 70 the sum is 640 and across 800, so origin is 3200 - 2400 =
    // 80 * 10, and four pixels to the right it is 800 + 6400 = 80 * 90.
    const int origin = sum * 5 - (across + up) * 3;
    corners[0][channel] = stored(origin);
    corners[1][channel] = stored(origin + across * 8);
    corners[2][channel] = stored(origin + up * 8);
  }
  return corners;
}

// Only blue may leave its range here.
std::uint64_t PlaneWord(const std::array<Rgb, 3>& corners) {
  std::uint64_t word = std::uint64_t(1) << 33;
  const auto put = [&](int value, int bits, int to) { word |= std::uint64_t(value & ((1 << bits) - 1)) << to; };
  const auto& [origin, right, up] = corners;
  put(origin[0], 6, 57);
  put(origin[1] >> 6, 1, 56);
  put(origin[1], 6, 49);
  put(origin[2] >> 5, 1, 48);
  put(origin[2] >> 3, 2, 43);
  put(origin[2], 3, 39);
  put(right[0] >> 1, 5, 34);
  put(right[0], 1, 32);
  put(right[1], 7, 25);
  put(right[2], 6, 19);
  put(up[0], 6, 13);
  put(up[1], 7, 6);
  put(up[2], 6, 0);
  // Red and green are looked at before blue, so they must stay in range or the block would be read
  // as another kind. Their top bit is free and adds 16 to the base: base 1 with step -3 would give
  // -2, but 17 with -3 gives 14.
  for (const int lowest : {56, 48}) {
    const int base = int(word >> (lowest + 3) & 15), step = (int(word >> lowest & 7) ^ 4) - 4;
    if (base + step < 0) word |= std::uint64_t(1) << (lowest + 7);
  }
  return OutOfRange(word, 40);
}

Attempt FitPlane(const PixelBlock& pixels) {
  Attempt fit{0, PlaneWord(Corners(pixels))};
  // The finished word is unpacked again, so the error includes what rounding and clamping the
  // corners cost.
  const PixelBlock result = EtcDecoder::DecodeRgb(ToBytes(fit.word).data());
  for (std::size_t i = 0; i < 16; ++i) fit.error += Distance(ToRgb(pixels[i]), ToRgb(result[i]));
  return fit;
}

Attempt FitEtc1(const PixelBlock& pixels) {
  Attempt best;
  for (const bool isFlipped : {false, true})
    for (const bool isStep : {true, false}) best = Better(best, FitHalves(pixels, isFlipped, isStep));
  return best;
}

Block Etc1Block(const PixelBlock& pixels) { return ToBytes(FitEtc1(pixels).word); }

Block Etc2Block(const PixelBlock& pixels) {
  // This is an error of 4 in each channel of each pixel. Up to there the costlier search for two
  // colours is skipped.
  constexpr int HardlySeen = 16 * 3 * 4 * 4;
  const Attempt best = Better(FitPlane(pixels), FitEtc1(pixels));
  return ToBytes((best.error <= HardlySeen ? best : Better(best, FitTwoColors(pixels))).word);
}

// The table's steps are stretched over the whole range of values. Short numbers let the compiler compare eight at once.
Attempt FitAlphaTable(const std::array<std::int16_t, 16>& values, int least, int most, std::size_t table, int errorBefore) {
  const auto& modifiers = EtcDecoder::AlphaModifiers[table];
  const int base = least + (most - least) / 2;
  // Multiplying and shifting stands in for a division by the spread of the modifiers plus one. For
  // modifiers from -15 to 14 and values from 0 to 255 it is 255 * 2193 >> 16 = 8, and the factor
  // 9. Adding one keeps it from being zero when all values are equal.
  const int factor = ((most - least) * (65791 / (modifiers[7] - modifiers[3] + 1)) >> 16) + 1;
  Attempt fit{0, std::uint64_t(base) << 56 | std::uint64_t(factor) << 52 | std::uint64_t(table) << 48};
  std::array<std::int16_t, 16> distances, nearest{};
  distances.fill(std::numeric_limits<std::int16_t>::max());
  for (std::int16_t i = 0; i < 8; ++i) {
    const auto level = std::int16_t(ToByte(base + modifiers[i] * factor));
    for (std::size_t n = 0; n < 16; ++n) {
      const auto off = std::int16_t(level - values[n]), distance = off < 0 ? std::int16_t(-off) : off;
      // Must come before the distance is updated, as it compares with the old one. On a tie the
      // lower index stays.
      nearest[n] = distance < distances[n] ? i : nearest[n];
      distances[n] = std::min(distances[n], distance);
    }
  }
  for (const std::int16_t distance : distances) fit.error += distance * distance;
  if (fit.error >= errorBefore) return {};
  // Three bits each: the first value takes bits 45 to 47, the last bits 0 to 2.
  for (std::size_t n = 0; n < 16; ++n) fit.word |= std::uint64_t(nearest[n]) << (45 - 3 * n);
  return fit;
}

// Calls use(block) for each block. The outermost ones repeat the pixels of the picture's edge.
void EachBlock(std::span<const std::uint8_t> pixels, int width, int height, const auto& use) {
  // The signs are tested first, because a negative side would become a huge number in the cast. A
  // side of zero passes and yields no blocks.
  if (width < 0 || height < 0 || pixels.size() / 4 < std::size_t(width) * std::size_t(height))
    throw std::out_of_range("there are fewer pixels than the picture's sides say");
  PixelBlock block;
  for (int bottom = 0; bottom < height; bottom += 4) {
    for (int left = 0; left < width; left += 4) {
      for (int i = 0; i < 16; ++i) {
        // A width of 5 makes two blocks in a row, and in the second one x stays at 4 for all four
        // columns.
        const int x = std::min(left + i % 4, width - 1), y = std::min(bottom + i / 4, height - 1);
        std::memcpy(&block[std::size_t(i)], &pixels[(std::size_t(y) * std::size_t(width) + std::size_t(x)) * 4], 4);
      }
      use(block);
    }
  }
}

void Append(Bytes& data, const Block& block) { data.insert(data.end(), block.begin(), block.end()); }

}  // namespace

Bytes EncodeEtc1(std::span<const std::uint8_t> pixels, int width, int height) {
  Bytes data;
  EachBlock(pixels, width, height, [&](const PixelBlock& block) { Append(data, Etc1Block(block)); });
  return data;
}

Bytes EncodeEtc2(std::span<const std::uint8_t> pixels, int width, int height) {
  Bytes data;
  EachBlock(pixels, width, height, [&](const PixelBlock& block) { Append(data, Etc2Block(block)); });
  return data;
}

Bytes EncodeEtc2WithAlpha(std::span<const std::uint8_t> pixels, int width, int height) {
  Bytes data;
  EachBlock(pixels, width, height, [&](const PixelBlock& block) {
    std::array<std::uint8_t, 16> alpha;
    std::ranges::transform(block, alpha.begin(), [](std::uint32_t pixel) { return std::uint8_t(pixel >> 24); });
    // In this format the eight bytes of alpha come before the eight of colour.
    Append(data, EncodeAlpha(alpha));
    Append(data, Etc2Block(block));
  });
  return data;
}

Block EncodeAlpha(const std::array<std::uint8_t, 16>& values) {
  const auto [least, most] = std::ranges::minmax(values);
  std::array<std::int16_t, 16> byColumns;
  // The format counts pixels down the columns: n = 6 takes values[2 * 4 + 1], the pixel at x = 1,
  // y = 2.
  for (std::size_t n = 0; n < 16; ++n) byColumns[n] = values[n % 4 * 4 + n / 4];
  Attempt best;
  for (std::size_t table = 0; table < 16 && best.error > 0; ++table)
    best = Better(best, FitAlphaTable(byColumns, least, most, table, best.error));
  return ToBytes(best.word);
}

}  // namespace EtcEncoder
