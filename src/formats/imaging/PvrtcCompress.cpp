/*
 * Compresses pixels to PVRTC with 4 bits each, in two passes over the blocks. The first stores two
 * colours in every packet; the second chooses for each pixel a mixture of the colours that
 * PvrtcGrid gives at its place. As those are blended from neighbouring packets, all colours must
 * be set before the second pass begins.
 */
#include "formats/imaging/PvrtcCompress.h"

#include <algorithm>
#include <bit>
#include <stdexcept>

#include "base/Log.h"
#include "engine/data/PvrtcGrid.h"
#include "engine/data/Texture.h"

namespace {

// The pixels that are compressed, block by block.
struct Pixels {
  std::span<const std::uint8_t> rgba;
  int width;

  Vector4Int At(int x, int y) const {
    const std::uint8_t* pixel = &rgba[(std::size_t(y) * std::size_t(width) + std::size_t(x)) * 4];
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
  }
};

// The darkest and the lightest value of each channel become the block's two colours.
PvrtcPacket Bounds(const Pixels& pixels, int left, int bottom) {
  // Channels are taken one by one, so a block of pure red and pure green pixels gets black and
  // yellow, which none of its pixels has.
  Vector4Int least{255, 255, 255, 255}, most;
  for (int i = 0; i < 16; ++i) {
    const Vector4Int p = pixels.At(left + i % 4, bottom + i / 4);
    least = {std::min(least.x, p.x), std::min(least.y, p.y), std::min(least.z, p.z), std::min(least.w, p.w)};
    most = {std::max(most.x, p.x), std::max(most.y, p.y), std::max(most.z, p.z), std::max(most.w, p.w)};
  }
  PvrtcPacket packet;
  packet.SetColorA(least);
  packet.SetColorB(most);
  return packet;
}

// How far a pixel lies on the way from the first colour to the second: 0, 3, 5 or 8 eighths.
std::uint32_t Modulation(const PvrtcGrid::Colors& colors, const Vector4Int& pixel) {
  const Vector4Int way = colors.b - colors.a;
  // Projects the pixel onto the line between the colours. The grid's colours are 16 times as large
  // as a pixel's, hence the first factor; the second one lets the limits below be whole
  // sixteenths.
  const int along = (pixel * 16 - colors.a) % way * 16, length = way % way;
  // The limits lie halfway between the mixtures, at 3, 8 and 13 sixteenths. A pixel at 0.4 of the
  // way is at 6.4 sixteenths, passes one limit and gets 1, or 3 eighths. If both colours are
  // equal, all is zero and so is the result.
  return std::uint32_t((along > 3 * length) + (along > 8 * length) + (along > 13 * length));
}

std::uint32_t Modulations(const PvrtcGrid& grid, const Pixels& pixels, int left, int bottom) {
  std::uint32_t modulations = 0;
  for (int i = 0; i < 16; ++i) {
    const int x = left + i % 4, y = bottom + i / 4;
    // Two bits for each pixel, row by row: the one at x = 1, y = 1 of the block takes bits 10 and
    // 11.
    modulations |= Modulation(grid.ColorsAt(x, y), pixels.At(x, y)) << 2 * i;
  }
  return modulations;
}

PvrtcPacket& PacketAt(std::vector<PvrtcPacket>& packets, std::size_t index) {
  // Logged first, because at then throws std::out_of_range.
  if (index >= packets.size()) LogError("Index out!!!");
  return packets.at(index);
}

void CheckSides(int width, int height) {
  for (int side : {height, width})
    if (!std::has_single_bit(unsigned(side))) LogError("Texture resolution must be 2^N!");
}

}  // namespace

Bytes PvrtcCompress::EncodeRgba4Bpp(std::span<const std::uint8_t> rgba, int width, int height) {
  CheckSides(width, height);
  // Negative sides must be caught before the casts, which would make them huge.
  if (width < 0 || height < 0 || rgba.size() / 4 < std::size_t(width) * std::size_t(height))
    throw std::out_of_range("there are fewer pixels than the picture's sides say");
  const Pixels pixels{rgba, width};
  const int columns = width / 4, rows = height / 4;
  std::vector<PvrtcPacket> packets(std::size_t(columns) * std::size_t(rows));
  const auto eachBlock = [&](const auto& use) {
    for (int y = 0; y < rows; ++y)
      for (int x = 0; x < columns; ++x) use(PacketAt(packets, PvrtcPacket::GetMortonNumber(x, y, columns, rows)), x * 4, y * 4);
  };
  eachBlock([&](PvrtcPacket& packet, int x, int y) { packet = Bounds(pixels, x, y); });
  const PvrtcGrid grid(packets, columns, rows);
  eachBlock([&](PvrtcPacket& packet, int x, int y) { packet.ModulationData = Modulations(grid, pixels, x, y); });

  Bytes data(std::size_t(width) * std::size_t(height) / 2);
  // Packets already stand in Morton order, so they are written one after another, 8 bytes for 16
  // pixels.
  for (std::size_t i = 0; i < packets.size(); ++i) std::ranges::copy(packets[i].GetAsByteArray(), &data[i * 8]);
  return data;
}

Bytes PvrtcCompress::EncodeRgba4Bpp(const Texture& bitmap) {
  return EncodeRgba4Bpp(bitmap.ToPicture().pixels, bitmap.Width(), bitmap.Height());
}

Bytes PvrtcCompress::EncodeRgb4Bpp(const Texture& bitmap) {
  Picture picture = bitmap.ToPicture();
  // With alpha equal everywhere, it has no say in the choice of mixtures.
  for (std::size_t i = 3; i < picture.pixels.size(); i += 4) picture.pixels[i] = 255;
  return EncodeRgba4Bpp(picture.pixels, picture.width, picture.height);
}
