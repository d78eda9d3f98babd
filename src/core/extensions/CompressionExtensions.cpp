/*
 * Packs bytes with zlib behind a 4-byte length in the machine's own byte order, which
 * DecompressBytes reads to size its buffer.
 */
#include "core/extensions/CompressionExtensions.h"

#include <zlib.h>

#include <cstring>
#include <stdexcept>

namespace CompressionExtensions {

namespace {

constexpr std::size_t LengthSize = sizeof(std::int32_t), MostRatio = 1100;  // zlib can't pack tighter

}  // namespace

Bytes CompressBytes(std::span<const std::uint8_t> data) {
  if (data.empty()) return {};
  const auto length = std::int32_t(data.size());
  uLongf size = compressBound(data.size());
  Bytes packed(LengthSize + size);
  std::memcpy(packed.data(), &length, LengthSize);
  const int status = compress(packed.data() + LengthSize, &size, data.data(), data.size());
  if (status != Z_OK) throw std::runtime_error("these bytes can't be packed");
  // compressBound gave the worst case; compress has set size to what it used, and the rest is cut
  // off.
  packed.resize(LengthSize + size);
  return packed;
}

Bytes DecompressBytes(std::span<const std::uint8_t> packed) {
  if (packed.empty()) return {};
  std::int32_t length = 0;
  if (packed.size() > LengthSize) std::memcpy(&length, packed.data(), LengthSize);
  // Checked before the buffer is made: a length of 2200000 divided by 1100 is 2000, so fewer than
  // 2000 packed bytes are refused. Too short an input leaves length 0 and fails as well.
  if (length <= 0 || std::size_t(length) / MostRatio > packed.size()) throw std::runtime_error("these packed bytes say no true length");
  Bytes data(std::size_t(length), 0);
  uLongf size = data.size();
  const int status = uncompress(data.data(), &size, packed.data() + LengthSize, packed.size() - LengthSize);
  if (status != Z_OK || size != data.size()) throw std::runtime_error("these packed bytes are damaged");
  return data;
}

}  // namespace CompressionExtensions
