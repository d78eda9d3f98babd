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

PvrtcGrid PvrtcGrid::Of(std::span<const std::uint8_t> data, int columns, int rows, bool isWide) {
  std::vector<PvrtcPacket> packets;
  packets.reserve(data.size() / 8);
  for (; data.size() >= 8; data = data.subspan(8)) packets.push_back(PvrtcPacket::InitFromBytes(data.first<8>()));
  PvrtcGrid grid(packets, columns, rows);
  if (isWide) grid.across_ = 8;
  return grid;
}

PvrtcGrid::Colors PvrtcGrid::ColorsAt(int x, int y) const {
  const int fromLeft = x + across_ / 2, fromBelow = y + 2;  // from the middle of the packet before
  const int right = fromLeft / across_ & (columns_ - 1), left = (right - 1) & (columns_ - 1);
  const int high = fromBelow / 4 & (rows_ - 1), low = (high - 1) & (rows_ - 1);
  const int toRight = fromLeft % across_, toLeft = across_ - toRight, up = fromBelow % 4, down = 4 - up;
  const auto sum = [&](auto color) {
    return (At(left, low).colors.*color * toLeft + At(right, low).colors.*color * toRight) * down +
           (At(left, high).colors.*color * toLeft + At(right, high).colors.*color * toRight) * up;
  };
  return {sum(&Colors::a), sum(&Colors::b)};
}

Picture PvrtcGrid::Decode(int width, int height) const {
  Picture picture(width, height);
  for (int y = 0; y < std::min(height, rows_ * 4); ++y)
    for (int x = 0; x < std::min(width, columns_ * across_); ++x) DecodePixel(x, y, picture.At(x, y));
  return picture;
}

void PvrtcGrid::DecodePixel(int x, int y, std::uint8_t* pixel) const {
  const auto [a, b] = ColorsAt(x, y);
  const auto mix = [&, a = a, b = b](int ofA, int ofB, int alphaOfA, int alphaOfB, int bits) {
    const Vector4Int color = a * ofA + b * ofB;
    pixel[0] = std::uint8_t(color.x >> bits);
    pixel[1] = std::uint8_t(color.y >> bits);
    pixel[2] = std::uint8_t(color.z >> bits);
    pixel[3] = std::uint8_t((a.w * alphaOfA + b.w * alphaOfB) >> bits);
  };
  if (across_ == 8) {
    const int ofB = Modulation(x, y);
    return mix(8 - ofB, ofB, 8 - ofB, ofB, 8);
  }
  const PvrtcPacket& packet = At(x / 4, y / 4).packet;
  const int modulation = int(packet.ModulationData >> 2 * (y % 4 * 4 + x % 4) & 3);
  const auto& weights = PvrtcPacket::WEIGHTS[modulation + (packet.UsePunchthroughAlpha ? 4 : 0)];
  mix(weights[0], weights[1], weights[2], weights[3], 7);
}

// A packet with the flag has two bits for each other pixel, like the black fields of a chessboard. The white ones lie between their
// neighbours: all four, or those beside them, or those above and below.
int PvrtcGrid::Modulation(int x, int y) const {
  const PvrtcPacket& packet = At(x / 8, y / 4).packet;
  if (!packet.UsePunchthroughAlpha || (x + y) % 2 == 0) return StoredModulation(x, y);
  const int beside = StoredModulation(x - 1, y) + StoredModulation(x + 1, y);
  const int above = StoredModulation(x, y - 1) + StoredModulation(x, y + 1);
  if (!(packet.ModulationData & 1)) return (beside + above + 2) / 4;
  return ((packet.ModulationData >> 20 & 1 ? above : beside) + 1) / 2;
}

int PvrtcGrid::StoredModulation(int x, int y) const {
  x &= columns_ * 8 - 1, y &= rows_ * 4 - 1;
  const PvrtcPacket& packet = At(x / 8, y / 4).packet;
  const int place = y % 4 * 8 + x % 8, field = place & ~1;
  if (!packet.UsePunchthroughAlpha) return packet.ModulationData >> place & 1 ? 8 : 0;
  const std::uint32_t value = packet.ModulationData >> field & 3;
  const bool lendsBit = field == 0 || (field == 20 && packet.ModulationData & 1);  // which says how the white fields are filled
  return lendsBit ? (value & 2 ? 8 : 0) : PvrtcPacket::WEIGHTS[value][1];
}
