#pragma once
#include <span>

#include "base/Bytes.h"

// Bytes packed behind the length that they have unpacked. None stay none.
namespace CompressionExtensions {

Bytes CompressBytes(std::span<const std::uint8_t> data);
Bytes DecompressBytes(std::span<const std::uint8_t> packed);  // throws std::runtime_error when they aren't whole

}  // namespace CompressionExtensions
