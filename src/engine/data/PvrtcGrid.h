#pragma once
#include <vector>

#include "engine/data/Picture.h"
#include "engine/data/PvrtcPacket.h"

// The packets of a PVRTC picture. Their colours flow into each other, and around the picture's edges.
class PvrtcGrid {
 public:
  // Throws std::out_of_range when a packet is missing, as happens with sizes that are no powers of two.
  PvrtcGrid(const std::vector<PvrtcPacket>& packets, int columns, int rows);
  static PvrtcGrid Of(std::span<const std::uint8_t> data, int columns, int rows, bool isWide = false);  // of eight by four pixels

  // Between which a pixel lies, 16 times as large; 32 times in a wide grid.
  struct Colors {
    Vector4Int a, b;
  };
  Colors ColorsAt(int x, int y) const;

  Picture Decode(int width, int height) const;  // what lies outside the packets stays clear

 private:
  struct Cell {
    PvrtcPacket packet;
    Colors colors;
  };
  void DecodePixel(int x, int y, std::uint8_t* pixel) const;
  int Modulation(int x, int y) const;  // of a wide grid: how much of colour B, out of 8
  int StoredModulation(int x, int y) const;
  const Cell& At(int column, int row) const { return cells_[std::size_t(row * columns_ + column)]; }

  int columns_, rows_, across_ = 4;  // pixels in a packet's row
  std::vector<Cell> cells_;
};
