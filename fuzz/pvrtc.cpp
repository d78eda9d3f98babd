#include "engine/data/Texture.h"
#include "formats/imaging/PvrtcCompress.h"
#include "formats/imaging/PvrtcDecompress.h"
#include "fuzz/Fuzz.h"

// The first bytes choose a size, the others are pixels and then packets.
void Fuzz(std::span<const std::uint8_t> data) {
  if (data.size() < 2) return;
  PvrtcDecompress::DecodeRgba4Bpp(data.subspan(2), data[0]);
  PvrtcCompress::EncodeRgba4Bpp(data.subspan(2), data[0], data[1]);
}
