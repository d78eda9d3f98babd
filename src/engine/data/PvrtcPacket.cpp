#include "engine/data/PvrtcPacket.h"

#include <algorithm>

#include "engine/data/BitScale.h"

PvrtcPacket PvrtcPacket::InitFromBytes(std::span<const std::uint8_t, 8> data) {
  std::uint32_t modulation = 0, colors = 0;
  for (unsigned i = 0; i < 4; ++i) {
    modulation |= std::uint32_t(data[i]) << 8 * i;
    colors |= std::uint32_t(data[4 + i]) << 8 * i;
  }
  return {.ModulationData = modulation,
          .UsePunchthroughAlpha = (colors & 1) != 0,
          .ColorAIsOpaque = (colors >> 15 & 1) != 0,
          .ColorBIsOpaque = colors >> 31 != 0,
          .ColorA = colors >> 1 & 0x3FFF,
          .ColorB = colors >> 16 & 0x7FFF};
}

std::array<std::uint8_t, 8> PvrtcPacket::GetAsByteArray() const {
  const std::uint32_t flag = UsePunchthroughAlpha, isOpaqueA = ColorAIsOpaque, isOpaqueB = ColorBIsOpaque;
  const std::uint32_t colors = flag | ColorA << 1 | isOpaqueA << 15 | ColorB << 16 | isOpaqueB << 31;
  std::array<std::uint8_t, 8> data;
  for (unsigned i = 0; i < 8; ++i) data[i] = std::uint8_t((i < 4 ? ModulationData : colors) >> i % 4 * 8);
  return data;
}

void PvrtcPacket::SetColorA(const Vector4Int& color) {
  const auto& to5 = BitScale::BITSCALE_8_TO_5_FLOOR;
  const auto& to4 = BitScale::BITSCALE_8_TO_4_FLOOR;
  const auto& to3 = BitScale::BITSCALE_8_TO_3_FLOOR;
  const auto [red, green, blue, alpha] = color;
  ColorAIsOpaque = to3.at(alpha) == 7;
  ColorA = ColorAIsOpaque ? to5.at(red) << 9 | to5.at(green) << 4 | to4.at(blue)
                          : to3.at(alpha) << 11 | to4.at(red) << 7 | to4.at(green) << 3 | to3.at(blue);
}

void PvrtcPacket::SetColorB(const Vector4Int& color) {
  const auto& to5 = BitScale::BITSCALE_8_TO_5_CEIL;
  const auto& to4 = BitScale::BITSCALE_8_TO_4_CEIL;
  const auto& to3 = BitScale::BITSCALE_8_TO_3_CEIL;
  const auto [red, green, blue, alpha] = color;
  ColorBIsOpaque = to3.at(alpha) == 7;
  ColorB = ColorBIsOpaque ? to5.at(red) << 10 | to5.at(green) << 5 | to5.at(blue)
                          : to3.at(alpha) << 12 | to4.at(red) << 8 | to4.at(green) << 4 | to4.at(blue);
}

Vector4Int PvrtcPacket::GetColorRgbaA() const {
  const auto& from5 = BitScale::BITSCALE_5_TO_8;
  const auto& from4 = BitScale::BITSCALE_4_TO_8;
  const auto& from3 = BitScale::BITSCALE_3_TO_8;
  if (ColorAIsOpaque) return {from5[ColorA >> 9 & 31], from5[ColorA >> 4 & 31], from4[ColorA & 15], 255};
  return {from4[ColorA >> 7 & 15], from4[ColorA >> 3 & 15], from3[ColorA & 7], from3[ColorA >> 11 & 7]};
}

Vector4Int PvrtcPacket::GetColorRgbaB() const {
  const auto& from5 = BitScale::BITSCALE_5_TO_8;
  const auto& from4 = BitScale::BITSCALE_4_TO_8;
  if (ColorBIsOpaque) return {from5[ColorB >> 10 & 31], from5[ColorB >> 5 & 31], from5[ColorB & 31], 255};
  return {from4[ColorB >> 8 & 15], from4[ColorB >> 4 & 15], from4[ColorB & 15], BitScale::BITSCALE_3_TO_8[ColorB >> 12 & 7]};
}

std::uint32_t PvrtcPacket::GetMortonNumber(int x, int y, int columns, int rows) {
  int result = 0, count = 0;
  for (int bit = 1; bit < std::min(columns, rows); bit <<= 1, ++count) result |= (y & bit) << count | (x & bit) << (count + 1);
  return std::uint32_t(result | (rows < columns ? x : y) >> count << 2 * count);
}
