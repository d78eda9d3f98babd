#pragma once
#include <array>
#include <vector>

#include "engine/data/Math.h"

// Ribbons, braid and letters: parts of a surface that lie on its cloth, and go where that goes.
class Trimmings {
 public:
  Trimmings(const std::vector<Vec3>& places, const std::vector<int>& corners);

  // Takes them along with cloth that lay at "before".
  void Follow(const std::vector<Vec3>& before, std::vector<Vec3>& places) const;

 private:
  struct Point {
    int vertex;
    std::array<int, 3> below;  // the triangle of cloth that it lies on, and how near it is to each corner
    std::array<float, 3> shares;
  };
  std::vector<Point> points_;
};
