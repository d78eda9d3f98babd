#pragma once
#include "wardrobe/cloth/DressForm.h"

// A piece of cloth that small things are sewn to: buttons, pockets and seams lie on it and move with it. A place on it is an angle
// around her (0 in front, growing over her left) and a height.
class Ground {
 public:
  using Axis = std::function<Vec3(float y)>;
  Ground(const Surface& cloth, Axis axis);
  Ground(const DressForm& form, const Surface& trunk) : Ground(trunk, [&form](float y) { return Vec3(0, y, form.Centre(y)); }) {}

  struct Spot {
    Vec3 position, normal;
    Weights weights;
  };
  Spot At(Vec2 place, float lift = 0) const;  // on the outermost layer; where there is no cloth, at its nearest point

  using Line = std::vector<Vec2>;
  Surface Seam(const Line& line, float radius, float lift = 0) const;  // a thread, or a cord
  Surface Strap(const Line& line, float width, float thick) const;     // flat on the cloth
  // Another layer: `place` says where on the cloth a place of the unit square lies.
  Surface Patch(const std::function<Vec2(float across, float up)>& place, int columns, int rows, float lift = .03f) const;
  Surface Button(Vec2 place, float radius, float height = .03f) const;

 private:
  struct Flat {  // a triangle, unrolled
    std::array<Vec2, 3> corners;
    std::array<float, 3> radii;
  };
  int PointNear(Vec2 place) const;

  const Surface cloth_;
  const Axis axis_;
  std::vector<Vec3> normals_;
  std::vector<Flat> flats_;
};

// A smooth line through places on cloth.
Ground::Line Curved(const Ground::Line& through, int steps = 8);
// Straight from one height to another.
Ground::Line Upright(float angle, float from, float to, int count = 20);
