#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/Bytes.h"

// Pixels in memory: 4 bytes each (red, green, blue, alpha), the bottom row first, as textures want them.
struct Picture {
  int width = 0, height = 0;
  std::vector<std::uint8_t> pixels;

  Picture() = default;
  Picture(int width, int height) : width(width), height(height), pixels(std::size_t(width) * std::size_t(height) * 4) {}
  std::uint8_t* At(int x, int y) { return &pixels[(std::size_t(y) * std::size_t(width) + std::size_t(x)) * 4]; }
  const std::uint8_t* At(int x, int y) const { return const_cast<Picture*>(this)->At(x, y); }
};

Picture Scaled(const Picture& picture, int width, int height);  // bilinear

Bytes EncodePng(const Picture& picture);
Bytes EncodeJpeg(const Picture& picture, int quality = 75);

// PNG or JPEG, told apart by their first bytes. None when the data is neither, is damaged, or has more pixels than allowed.
std::optional<Picture> DecodePicture(std::span<const std::uint8_t> data, std::int64_t mostPixels = 64'000'000);
