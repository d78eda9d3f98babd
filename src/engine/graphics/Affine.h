#pragma once
#include "engine/data/Math.h"

// A flat placement: where the x axis, the y axis and the origin of a widget come to lie in the canvas.
struct Affine {
  Vec2 x{1, 0}, y{0, 1}, origin;

  static constexpr Affine Move(Vec2 by) { return {{1, 0}, {0, 1}, by}; }
  static constexpr Affine Scale(Vec2 by) { return {{by.x, 0}, {0, by.y}, {}}; }
  static Affine Turn(float degrees) {
    const float angle = degrees * 3.14159265f / 180, c = std::cos(angle), s = std::sin(angle);
    return {{c, s}, {-s, c}, {}};
  }
  // The part of an object's LocalToWorld() that a flat picture can show.
  static Affine Of(const Matrix4& world) {
    return {{world(0, 0), world(1, 0)}, {world(0, 1), world(1, 1)}, {world(0, 3), world(1, 3)}};
  }

  friend constexpr bool operator==(const Affine&, const Affine&) = default;
  constexpr Vec2 Direction(Vec2 d) const { return x * d.x + y * d.y; }
  constexpr Vec2 Point(Vec2 p) const { return Direction(p) + origin; }
  constexpr float Determinant() const { return x.x * y.y - x.y * y.x; }
  float Zoom() const { return std::sqrt(std::abs(Determinant())); }
  // Of a placement that is squashed flat: everything comes to lie in one point.
  constexpr Affine Inverse() const {
    const float d = Determinant(), by = d == 0 ? 0 : 1 / d;
    const Affine turn{Vec2{y.y, -x.y} * by, Vec2{-y.x, x.x} * by, {}};
    return {turn.x, turn.y, -turn.Direction(origin)};
  }
};
// First b, then a: a child's placement in its parent's.
constexpr Affine operator*(const Affine& a, const Affine& b) { return {a.Direction(b.x), a.Direction(b.y), a.Point(b.origin)}; }
