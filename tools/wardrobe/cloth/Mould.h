#pragma once
#include "wardrobe/geometry/Nearest.h"
#include "wardrobe/geometry/Surface.h"

// A smooth surface that things are laid onto: her skin, or what she wears already.
class Mould {
 public:
  explicit Mould(const Surface& surface);

  struct Laid {
    Vec3 position, normal;
  };
  Laid Lay(Vec3 place, float lift) const;  // moves a place to the surface, and out from there
  Weights WeightsNear(Vec3 place, int count = 3) const { return near_.Mean(weights_, place, count, .02f, 1); }

 private:
  std::vector<Vec3> places_, normals_;
  std::vector<Weights> weights_;
  Nearest near_;
};
