#pragma once
#include <cstdint>

#include "engine/data/PixelBlock.h"

// Unpacks the blocks that graphics cards of desktop machines read, for all others.
namespace BcDecoder {

PixelBlock DecodeBc1(const std::uint8_t* block);  // 8 bytes; each pixel is either opaque or clear
PixelBlock DecodeBc3(const std::uint8_t* block);  // 16 bytes: the alpha, then the colours

}  // namespace BcDecoder
