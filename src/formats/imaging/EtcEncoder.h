#pragma once
#include <array>
#include <cstdint>
#include <span>

#include "base/Bytes.h"
#include "engine/data/PixelBlock.h"

// Packs pictures into the blocks that EtcDecoder reads. Pixels are red, green, blue and alpha, row after row; all three throw
// std::out_of_range when some are missing.
namespace EtcEncoder {

Bytes EncodeEtc1(std::span<const std::uint8_t> pixels, int width, int height);
Bytes EncodeEtc2(std::span<const std::uint8_t> pixels, int width, int height);
Bytes EncodeEtc2WithAlpha(std::span<const std::uint8_t> pixels, int width, int height);

using Block = std::array<std::uint8_t, 8>;
Block EncodeAlpha(const std::array<std::uint8_t, 16>& values);  // of four by four pixels, row by row

}  // namespace EtcEncoder
