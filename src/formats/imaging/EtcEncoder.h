#pragma once
#include <array>
#include <cstdint>
#include <span>

#include "base/Bytes.h"
#include "engine/data/PixelBlock.h"

// Packs four by four pixels into the blocks that EtcDecoder reads.
namespace EtcEncoder {

using Block = std::array<std::uint8_t, 8>;

Block EncodeRgb(const PixelBlock& pixels);                      // for readers of the first and of the second version
Block EncodeAlpha(const std::array<std::uint8_t, 16>& values);  // row by row

// Whole pictures: red, green, blue and alpha of each pixel, row after row. Throws std::out_of_range when some are missing.
Bytes EncodeRgb(std::span<const std::uint8_t> pixels, int width, int height);
Bytes EncodeRgba(std::span<const std::uint8_t> pixels, int width, int height);

}  // namespace EtcEncoder
