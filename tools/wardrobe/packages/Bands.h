#pragma once
#include "wardrobe/garments/Garment.h"

// Lays the fabrics of a product into one picture: bands of full width, one above the other. Cloth is cut where a band ends, and
// its UVs become places in the picture.
class Bands {
 public:
  explicit Bands(const Garment& garment);

  Picture Painted() const;
  Surface Laid(const Piece& piece) const;

 private:
  static int Spare(int band) { return std::clamp(band / 16, 8, 20); }  // rows above and below it, so that nothing of the next one shows
  std::size_t NumberOf(const Fabric& fabric) const;
  void ShareOut();
  bool HasOne() const { return fabrics_.size() == 1; }

  std::vector<Fabric> fabrics_;
  int width_ = 0, height_ = 0;  // of the picture
  std::vector<int> starts_ = {0};  // the first row of each band, and the end of the last one
};
