#include "formats/imaging/ETCTranscoder.h"

#include <algorithm>
#include <numeric>
#include <optional>
#include <stdexcept>

#include "engine/data/EtcDecoder.h"
#include "engine/data/Math.h"
#include "formats/imaging/ETC1Encoder.h"
#include "formats/imaging/EtcEncoder.h"

namespace {

constexpr ETCTranscoder::Block R11_TransparentBlock{}, R11_OpaqueBlock{255};

std::uint8_t* BlockIn(Bytes& array, std::size_t offset) {
  if (offset > array.size() || array.size() - offset < 8) throw std::out_of_range("a block lies outside the picture");
  return &array[offset];
}

// The shade that both halves of a grey block start from; none when they differ.
std::optional<int> CommonBase(const std::uint8_t* block) {
  const int green = block[1], high = green >> 4, low = green & 15;
  if (!(block[3] & 2)) return high == low ? std::optional(high * 17) : std::nullopt;
  return green & 7 ? std::nullopt : std::optional((green & 0xF8) | (green >> 5));
}

// Every pixel of such a block takes the same step from its base.
bool IsUniform(const std::uint8_t* block) {
  const auto isSame = [&](std::uint8_t byte) { return byte == block[4]; };
  return (block[4] == 0 || block[4] == 255) && std::all_of(block + 5, block + 8, isSame);
}

}  // namespace

Bytes ETCTranscoder::TranscodeCombine(std::span<const std::uint8_t> etc1_rgb, std::span<const std::uint8_t> etc1_alpha) {
  if (etc1_alpha.size() < etc1_rgb.size() / 8 * 8) throw std::out_of_range("the alpha is smaller than the picture");
  Bytes combined(etc1_rgb.size() * 2);
  for (std::size_t at = 0; etc1_rgb.size() - at >= 8; at += 8) {
    std::ranges::copy(etc1_alpha.subspan(at, 8), &combined[at * 2]);
    std::ranges::copy(etc1_rgb.subspan(at, 8), &combined[at * 2 + 8]);
    ETCTranscodeBlockETC1_R11EAC_Inline(combined, at * 2);
  }
  return combined;
}

ETCTranscoder::Pair ETCTranscoder::TranscodeSplit(std::span<const std::uint8_t> etc2_rgba) {
  Pair split{Bytes(etc2_rgba.size() / 2), Bytes(etc2_rgba.size() / 2)};
  for (std::size_t at = 0; etc2_rgba.size() - at * 2 >= 16; at += 8) {
    std::ranges::copy(etc2_rgba.subspan(at * 2, 8), &split.etc1_alpha[at]);
    std::ranges::copy(etc2_rgba.subspan(at * 2 + 8, 8), &split.etc1_rgb[at]);
    ETCTranscodeBlockR11EAC_Etc1_Inline(split.etc1_alpha, at);
  }
  return split;
}

void ETCTranscoder::ETCTranscodeBlockETC1_R11EAC_Inline(Bytes& array, std::size_t blockOffset) {
  std::uint8_t* const block = BlockIn(array, blockOffset);
  const auto base = IsUniform(block) ? CommonBase(block) : std::nullopt;
  if (base == 0) {
    std::ranges::copy(R11_TransparentBlock, block);
  } else if (base == 255) {
    std::ranges::copy(R11_OpaqueBlock, block);
  } else {
    std::array<std::uint8_t, 16> alpha;
    const auto green = [](std::uint32_t pixel) { return std::uint8_t(pixel >> 8); };
    std::ranges::transform(EtcDecoder::DecodeRgb(block), alpha.begin(), green);
    EncodeA8_R11_Inline(alpha, array, blockOffset);
  }
}

void ETCTranscoder::ETCTranscodeBlockR11EAC_Etc1_Inline(Bytes& array, std::size_t blockOffset) {
  std::uint8_t* const block = BlockIn(array, blockOffset);
  if (block[0] == 255) {
    std::ranges::copy(OpaqueETC1(), block);
  } else if (block[0] == 0) {
    std::ranges::copy(TransparentETC1(), block);
  } else {
    Bytes grey;
    for (const std::uint32_t pixel : EtcDecoder::DecodeAlpha(block)) grey.insert(grey.end(), 4, std::uint8_t(pixel >> 24));
    ETC1Encoder::EncodeETC1_Inline(grey, 4, 4, array, blockOffset);
  }
}

void ETCTranscoder::EncodeA8_R11_Inline(const std::array<std::uint8_t, 16>& alpha8, Bytes& array, std::size_t blockOffset) {
  std::uint8_t* const block = BlockIn(array, blockOffset);
  const int average = std::accumulate(alpha8.begin(), alpha8.end(), 0) / 16;
  const Block encoded = average >= 251 ? R11_OpaqueBlock : average <= 9 ? R11_TransparentBlock : EtcEncoder::EncodeAlpha(alpha8);
  std::ranges::copy(encoded, block);
}

ETCTranscoder::Block ETCTranscoder::CreateETC1SolidBlock(const Color& blockcol) {
  Bytes pixels;
  for (int i = 0; i < 16; ++i)
    for (const float channel : {blockcol.r, blockcol.g, blockcol.b, blockcol.a})
      pixels.push_back(std::uint8_t(std::clamp(channel, 0.f, 1.f) * 255));
  Block block;
  std::ranges::copy_n(ETC1Encoder::EncodeETC1(pixels, 4, 4).begin(), 8, block.begin());
  return block;
}

ETCTranscoder::Block ETCTranscoder::TransparentETC1() { return CreateETC1SolidBlock({0, 0, 0, 1}); }
ETCTranscoder::Block ETCTranscoder::OpaqueETC1() { return CreateETC1SolidBlock({1, 1, 1, 1}); }
