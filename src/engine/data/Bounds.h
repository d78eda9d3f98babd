#pragma once
#include <span>

#include "engine/data/Math.h"

// The smallest upright box around something.
struct Bounds {
  Vec3 low, high;

  static Bounds Of(std::span<const Vec3> points);  // of no points: an empty box at the origin
  Vec3 Center() const { return (low + high) / 2; }
  Vec3 Size() const { return high - low; }
  void Include(Vec3 point);
  Bounds MovedBy(const Matrix4& matrix) const;  // around the moved corners
  friend constexpr bool operator==(const Bounds&, const Bounds&) = default;
};
