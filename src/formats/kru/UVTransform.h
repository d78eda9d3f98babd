#pragma once
#include "engine/data/Math.h"

namespace Tovani::Kru {

// How a texture lies on a surface. As it is made, it changes nothing.
struct UVTransform {
  Vec2 uvScale{1, 1}, uvOffset;
  bool uTile = false, vTile = false, uMirror = false, vMirror = false;

  bool IsIdentity() const { return uvScale == Vec2{1, 1} && uvOffset == Vec2() && !uMirror && !vMirror; }
  friend bool operator==(const UVTransform&, const UVTransform&) = default;
};

}  // namespace Tovani::Kru
