#pragma once
#include <cstdint>

#include "engine/data/PixelBlock.h"

// Unpacks the blocks of the ETC family into exactly the pixels that graphics drivers make of them.
namespace EtcDecoder {

PixelBlock DecodeRgb(const std::uint8_t* block);           // 8 bytes, of the first or the second version
PixelBlock DecodeRgbWithHoles(const std::uint8_t* block);  // 8 bytes; each pixel is either opaque or clear
PixelBlock DecodeRgba(const std::uint8_t* block);          // 16 bytes: the alpha, then the colours
PixelBlock DecodeAlpha(const std::uint8_t* block);         // its first 8 bytes alone, on black
PixelBlock DecodeRed(const std::uint8_t* block);           // 8 bytes, 11 bits each, of which a pixel keeps 8
PixelBlock DecodeRedGreen(const std::uint8_t* block);      // 16 bytes

// What the 8 indices of an alpha block add to its base, for each of the 16 tables.
extern const std::int8_t AlphaModifiers[16][8];
// The smaller and the larger step that brighten or darken a colour block's pixels.
extern const std::uint8_t ColorSteps[8][2];
// How far the shades of one colour lie apart in blocks of two unlike colours.
extern const std::uint8_t Distances[8];

}  // namespace EtcDecoder
