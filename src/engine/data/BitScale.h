/*
 * Builds lookup tables at compile time that convert colour channels between 8 bits and 5, 4 or 3,
 * by scaling with the largest values and not by shifting bits.
 */
#pragma once
#include <array>
#include <cstdint>

namespace BitScaleTables {

template <int Bits>
constexpr auto Widened() {
  std::array<std::uint8_t, 1 << Bits> table{};
  // The division cuts the fraction: with 5 bits, 16 becomes 16 * 255 / 31 = 131.
  for (unsigned i = 0; i < table.size(); ++i) table[i] = std::uint8_t(i * 255 / (table.size() - 1));
  return table;
}

template <int Bits>
constexpr auto Narrowed(unsigned roundedUpBy = 0) {
  std::array<std::uint8_t, 256> table{};
  // Adding 254 before the division by 255 rounds up. For 200 and 5 bits, 6200 / 255 gives 24, and
  // 6454 / 255 gives 25. Rounding up undoes Widened exactly: 131 returns to 16, where rounding
  // down gives 15.
  for (unsigned i = 0; i < table.size(); ++i) table[i] = std::uint8_t((i * ((1 << Bits) - 1) + roundedUpBy) / 255);
  return table;
}

}  // namespace BitScaleTables

// Colour channels between 8 bits and fewer.
struct BitScale {
  static constexpr auto BITSCALE_5_TO_8 = BitScaleTables::Widened<5>();
  static constexpr auto BITSCALE_4_TO_8 = BitScaleTables::Widened<4>();
  static constexpr auto BITSCALE_3_TO_8 = BitScaleTables::Widened<3>();
  static constexpr auto BITSCALE_8_TO_5_FLOOR = BitScaleTables::Narrowed<5>();
  static constexpr auto BITSCALE_8_TO_4_FLOOR = BitScaleTables::Narrowed<4>();
  static constexpr auto BITSCALE_8_TO_3_FLOOR = BitScaleTables::Narrowed<3>();
  static constexpr auto BITSCALE_8_TO_5_CEIL = BitScaleTables::Narrowed<5>(254);
  static constexpr auto BITSCALE_8_TO_4_CEIL = BitScaleTables::Narrowed<4>(254);
  static constexpr auto BITSCALE_8_TO_3_CEIL = BitScaleTables::Narrowed<3>(254);
};
