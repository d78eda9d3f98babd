#pragma once
#include <array>
#include <cstddef>
#include <cstdint>
#include <span>

// The channels of a colour, or of a sum of colours: red, green, blue, alpha.
struct Vector4Int {
  int x = 0, y = 0, z = 0, w = 0;
  friend constexpr bool operator==(const Vector4Int&, const Vector4Int&) = default;
  friend constexpr Vector4Int operator*(Vector4Int a, int by) { return {a.x * by, a.y * by, a.z * by, a.w * by}; }
  friend constexpr Vector4Int operator+(Vector4Int a, Vector4Int b) { return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w}; }
  friend constexpr Vector4Int operator-(Vector4Int a, Vector4Int b) { return {a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w}; }
  // The dot product.
  friend constexpr int operator%(Vector4Int a, Vector4Int b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
};

// Four by four pixels of a PVRTC texture, or eight by four: two colours, and for each pixel how far it lies between them.
struct PvrtcPacket {
  std::uint32_t ModulationData = 0;  // two bits for each pixel, row by row; of eight by four, one bit, or two for each other pixel
  bool UsePunchthroughAlpha = false, ColorAIsOpaque = false, ColorBIsOpaque = false;
  std::uint32_t ColorA = 0, ColorB = 0;  // packed into 14 and 15 bits

  static PvrtcPacket InitFromBytes(std::span<const std::uint8_t, 8> data);
  std::array<std::uint8_t, 8> GetAsByteArray() const;

  // A is rounded down and B up, so that what lies between two colours still does afterwards.
  void SetColorA(const Vector4Int& color);
  void SetColorB(const Vector4Int& color);
  Vector4Int GetColorRgbaA() const;
  Vector4Int GetColorRgbaB() const;

  // Where the packet of a column and a row is stored: neighbours lie close together.
  static std::uint32_t GetMortonNumber(int x, int y, int columns, int rows);

  // Out of 8: colour A, colour B, alpha A, alpha B. The last four rows are for packets with punched-through alpha.
  static constexpr int WEIGHTS[8][4] = {{8, 0, 8, 0}, {5, 3, 5, 3}, {3, 5, 3, 5}, {0, 8, 0, 8},
                                        {8, 0, 8, 0}, {4, 4, 4, 4}, {4, 4, 0, 0}, {0, 8, 0, 8}};
};
