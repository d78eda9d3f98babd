#include "base/io/Gzip.h"

#include <zlib.h>

#include <algorithm>
#include <array>
#include <limits>
#include <stdexcept>

namespace {

constexpr int GzipHeader = 15 + 16;  // the largest window, with a gzip header

// Runs deflate or inflate over all data; each call takes and gives at most what fits zlib's 32-bit counts.
Bytes Pass(z_stream& zip, int (*step)(z_stream*, int), std::span<const std::uint8_t> data) {
  Bytes result;
  std::array<std::uint8_t, 65536> piece;
  int status = Z_OK;
  while (status != Z_STREAM_END) {
    if (zip.avail_in == 0) {
      const std::size_t count = std::min<std::size_t>(data.size(), std::numeric_limits<uInt>::max());
      zip.next_in = const_cast<Bytef*>(data.data());
      zip.avail_in = uInt(count);
      data = data.subspan(count);
    }
    zip.next_out = piece.data();
    zip.avail_out = uInt(piece.size());
    status = step(&zip, data.empty() ? Z_FINISH : Z_NO_FLUSH);
    const std::size_t made = piece.size() - zip.avail_out;
    result.insert(result.end(), piece.begin(), piece.begin() + std::ptrdiff_t(made));
    if (status != Z_OK && status != Z_STREAM_END && (status != Z_BUF_ERROR || made == 0)) throw std::runtime_error("damaged gzip data");
  }
  return result;
}

}  // namespace

Bytes Gzip(std::span<const std::uint8_t> data) {
  z_stream zip{};
  if (deflateInit2(&zip, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipHeader, 8, Z_DEFAULT_STRATEGY) != Z_OK) throw std::bad_alloc();
  const struct End { z_stream& zip; ~End() { deflateEnd(&zip); } } end{zip};
  return Pass(zip, deflate, data);
}

Bytes Gunzip(std::span<const std::uint8_t> data) {
  z_stream zip{};
  if (inflateInit2(&zip, GzipHeader) != Z_OK) throw std::bad_alloc();
  const struct End { z_stream& zip; ~End() { inflateEnd(&zip); } } end{zip};
  return Pass(zip, inflate, data);
}
