#pragma once
#include "wardrobe/paint/Canvas.h"

// How skin rises and falls where its triangles are too large to show it, in the drawing's lengths.
class Relief {
 public:
  explicit Relief(const Area& area) : area_(area), heights_(std::size_t(area.width * area.height)) {}
  void Raise(const Mask& where, float by);
  void Roughen(const Mask& where, float by);  // with pores
  // A normal map: its alpha says how much the skin leans along the picture's x, all else how much along its y.
  Picture Painted() const;

 private:
  float At(int x, int y) const;  // at the rim as beside it
  Area area_;
  std::vector<float> heights_;
};

Relief FaceRelief();
Relief TrunkRelief();
