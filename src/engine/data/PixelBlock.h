#pragma once
#include <array>
#include <cstdint>

// Four by four pixels, row by row: what one block of a compressed texture holds. Red is in the lowest byte, alpha in the highest.
using PixelBlock = std::array<std::uint32_t, 16>;

constexpr std::uint32_t Pixel(int red, int green, int blue, int alpha = 255) {
  return std::uint32_t(red) | std::uint32_t(green) << 8 | std::uint32_t(blue) << 16 | std::uint32_t(alpha) << 24;
}

constexpr int ToByte(int value) { return value < 0 ? 0 : value > 255 ? 255 : value; }
