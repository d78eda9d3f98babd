#include "engine/data/PvrtcGrid.h"

#include <algorithm>

PvrtcGrid::PvrtcGrid(const std::vector<PvrtcPacket>& packets, int columns, int rows) : columns_(columns), rows_(rows) {
  cells_.reserve(packets.size());
  for (int y = 0; y < rows; ++y) {
    for (int x = 0; x < columns; ++x) {
      const PvrtcPacket& packet = packets.at(PvrtcPacket::GetMortonNumber(x, y, columns, rows));
      cells_.push_back({packet, {packet.GetColorRgbaA(), packet.GetColorRgbaB()}});
    }
  }
}

PvrtcGrid PvrtcGrid::Of(std::span<const std::uint8_t> data, int columns, int rows) {
  std::vector<PvrtcPacket> packets;
  packets.reserve(data.size() / 8);
  for (; data.size() >= 8; data = data.subspan(8)) packets.push_back(PvrtcPacket::InitFromBytes(data.first<8>()));
  return {packets, columns, rows};
}

PvrtcGrid::Colors PvrtcGrid::ColorsAt(int x, int y) const {
  const int left = (x - 2) >> 2 & (columns_ - 1), right = (left + 1) & (columns_ - 1);
  const int low = (y - 2) >> 2 & (rows_ - 1), high = (low + 1) & (rows_ - 1);
  const auto& factors = PvrtcPacket::BILINEAR_FACTORS[y % 4 * 4 + x % 4];
  const Colors near[] = {At(left, low).colors, At(right, low).colors, At(left, high).colors, At(right, high).colors};
  Colors sum;
  for (int i = 0; i < 4; ++i) sum = {sum.a + near[i].a * factors[i], sum.b + near[i].b * factors[i]};
  return sum;
}

Picture PvrtcGrid::Decode(int width, int height) const {
  Picture picture(width, height);
  for (int y = 0; y < std::min(height, rows_ * 4); ++y)
    for (int x = 0; x < std::min(width, columns_ * 4); ++x) DecodePixel(x, y, picture.At(x, y));
  return picture;
}

void PvrtcGrid::DecodePixel(int x, int y, std::uint8_t* pixel) const {
  const PvrtcPacket& packet = At(x / 4, y / 4).packet;
  const int modulation = int(packet.ModulationData >> 2 * (y % 4 * 4 + x % 4) & 3);
  const auto& weights = PvrtcPacket::WEIGHTS[modulation + (packet.UsePunchthroughAlpha ? 4 : 0)];
  const auto [a, b] = ColorsAt(x, y);
  const Vector4Int color = a * weights[0] + b * weights[1];
  pixel[0] = std::uint8_t(color.x >> 7);
  pixel[1] = std::uint8_t(color.y >> 7);
  pixel[2] = std::uint8_t(color.z >> 7);
  pixel[3] = std::uint8_t((a.w * weights[2] + b.w * weights[3]) >> 7);
}
