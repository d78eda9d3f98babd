#include "formats/imaging/EtcEncoder.h"

#include <algorithm>
#include <cstring>
#include <limits>
#include <stdexcept>

#include "engine/data/EtcDecoder.h"

namespace EtcEncoder {
namespace {

Block ToBytes(std::uint64_t word) {
  Block block;
  for (unsigned i = 0; i < 8; ++i) block[i] = std::uint8_t(word >> (56 - 8 * i));
  return block;
}

using Rgb = std::array<int, 3>;

Rgb ToRgb(std::uint32_t pixel) { return {int(pixel & 255), int(pixel >> 8 & 255), int(pixel >> 16 & 255)}; }

int Distance(const Rgb& a, const Rgb& b) {
  int sum = 0;
  for (std::size_t i = 0; i < 3; ++i) sum += (a[i] - b[i]) * (a[i] - b[i]);
  return sum;
}

// Eight pixels that share a base colour and a table of steps.
struct Half {
  struct Pixel {
    Rgb color;
    int number;  // down the columns
  };
  std::array<Pixel, 8> pixels;

  Half(const PixelBlock& block, bool isFlipped, int which) {
    for (int i = 0; i < 8; ++i) {
      const int x = isFlipped ? i % 4 : which * 2 + i % 2, y = isFlipped ? which * 2 + i / 4 : i / 2;
      pixels[std::size_t(i)] = {ToRgb(block[std::size_t(y * 4 + x)]), x * 4 + y};
    }
  }
  Rgb Average() const {
    Rgb sum{4, 4, 4};
    for (const Pixel& pixel : pixels)
      for (std::size_t i = 0; i < 3; ++i) sum[i] += pixel.color[i];
    return {sum[0] / 8, sum[1] / 8, sum[2] / 8};
  }
};

struct Fit {
  int error = std::numeric_limits<int>::max(), table = 0;
  std::uint32_t indices = 0;
};

Fit FitTable(const Half& half, const Rgb& base, int table) {
  const int small = EtcDecoder::ColorSteps[table][0], large = EtcDecoder::ColorSteps[table][1];
  Rgb shades[4];
  for (int i = 0; const int step : {small, large, -small, -large}) shades[i++] = {ToByte(base[0] + step), ToByte(base[1] + step), ToByte(base[2] + step)};
  Fit fit{0, table};
  for (const auto& [color, number] : half.pixels) {
    int distances[4];
    for (int i = 0; i < 4; ++i) distances[i] = Distance(color, shades[i]);
    const auto index = std::uint32_t(std::ranges::min_element(distances) - distances);
    fit.error += distances[index];
    fit.indices |= (index & 1) << number | (index >> 1) << (16 + number);
  }
  return fit;
}

Fit BestTable(const Half& half, const Rgb& base) {
  Fit best;
  for (int table = 0; table < 8 && best.error > 0; ++table)
    if (const Fit fit = FitTable(half, base, table); fit.error < best.error) best = fit;
  return best;
}

struct Candidate {
  int error = std::numeric_limits<int>::max();
  std::uint64_t word = 0;
};

// Both bases stand on their own with 4 bits for each channel, or the second is a small step from the first, which has 5.
Candidate Try(const PixelBlock& pixels, bool isFlipped, bool isStep) {
  const Half first(pixels, isFlipped, 0), second(pixels, isFlipped, 1);
  const Rgb average1 = first.Average(), average2 = second.Average();
  const int most = isStep ? 31 : 15;
  const auto widened = [&](int value) { return isStep ? value << 3 | value >> 2 : value * 17; };
  Rgb base1, base2;
  std::uint64_t word = std::uint64_t(isStep) << 33 | std::uint64_t(isFlipped) << 32;
  for (std::size_t i = 0; i < 3; ++i) {
    const int a = (average1[i] * most + 127) / 255, wish = (average2[i] * most + 127) / 255;
    const int b = isStep ? std::clamp(wish, a - 4, a + 3) : wish;
    word |= std::uint64_t(isStep ? a << 3 | ((b - a) & 7) : a << 4 | b) << (56 - 8 * i);
    base1[i] = widened(a);
    base2[i] = widened(b);
  }
  const Fit fit1 = BestTable(first, base1), fit2 = BestTable(second, base2);
  word |= std::uint64_t(fit1.table) << 37 | std::uint64_t(fit2.table) << 34 | fit1.indices | fit2.indices;
  return {fit1.error + fit2.error, word};
}

struct AlphaFit {
  int error = std::numeric_limits<int>::max();
  std::uint64_t word = 0;
};

// The table's steps are stretched over the whole range of values.
AlphaFit FitAlphaTable(const std::array<std::uint8_t, 16>& values, int least, int most, std::size_t table) {
  const auto& modifiers = EtcDecoder::AlphaModifiers[table];
  const int base = least + (most - least) / 2;
  const int factor = ((most - least) * (65791 / (modifiers[7] - modifiers[3] + 1)) >> 16) + 1;
  AlphaFit fit{0, std::uint64_t(base) << 56 | std::uint64_t(factor) << 52 | std::uint64_t(table) << 48};
  for (std::size_t n = 0; n < 16; ++n) {
    int distances[8];
    for (int i = 0; i < 8; ++i) {
      const int off = ToByte(base + modifiers[i] * factor) - values[n % 4 * 4 + n / 4];
      distances[i] = off * off;
    }
    const auto nearest = std::ranges::min_element(distances);
    fit.error += *nearest;
    fit.word |= std::uint64_t(nearest - distances) << (45 - 3 * n);
  }
  return fit;
}

}  // namespace

Block EncodeRgb(const PixelBlock& pixels) {
  Candidate best;
  for (const bool isFlipped : {false, true})
    for (const bool isStep : {true, false})
      if (const Candidate candidate = Try(pixels, isFlipped, isStep); candidate.error < best.error) best = candidate;
  return ToBytes(best.word);
}

Block EncodeAlpha(const std::array<std::uint8_t, 16>& values) {
  const auto [least, most] = std::ranges::minmax(values);
  AlphaFit best;
  for (std::size_t table = 0; table < 16 && best.error > 0; ++table)
    if (const AlphaFit fit = FitAlphaTable(values, least, most, table); fit.error < best.error) best = fit;
  return ToBytes(best.word);
}

namespace {

// Calls use(block) for each block. The outermost ones repeat the pixels of the picture's edge.
void EachBlock(std::span<const std::uint8_t> pixels, int width, int height, const auto& use) {
  if (width < 0 || height < 0 || pixels.size() / 4 < std::size_t(width) * std::size_t(height))
    throw std::out_of_range("there are fewer pixels than the picture's sides say");
  PixelBlock block;
  for (int bottom = 0; bottom < height; bottom += 4) {
    for (int left = 0; left < width; left += 4) {
      for (int i = 0; i < 16; ++i) {
        const int x = std::min(left + i % 4, width - 1), y = std::min(bottom + i / 4, height - 1);
        std::memcpy(&block[std::size_t(i)], &pixels[(std::size_t(y) * std::size_t(width) + std::size_t(x)) * 4], 4);
      }
      use(block);
    }
  }
}

void Append(Bytes& data, const Block& block) { data.insert(data.end(), block.begin(), block.end()); }

}  // namespace

Bytes EncodeRgb(std::span<const std::uint8_t> pixels, int width, int height) {
  Bytes data;
  EachBlock(pixels, width, height, [&](const PixelBlock& block) { Append(data, EncodeRgb(block)); });
  return data;
}

Bytes EncodeRgba(std::span<const std::uint8_t> pixels, int width, int height) {
  Bytes data;
  EachBlock(pixels, width, height, [&](const PixelBlock& block) {
    std::array<std::uint8_t, 16> alpha;
    std::ranges::transform(block, alpha.begin(), [](std::uint32_t pixel) { return std::uint8_t(pixel >> 24); });
    Append(data, EncodeAlpha(alpha));
    Append(data, EncodeRgb(block));
  });
  return data;
}

}  // namespace EtcEncoder
