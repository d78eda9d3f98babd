#pragma once
#include "engine/data/Math.h"

// For what works the same from left to right and from top to bottom.
enum class Axis { Horizontal, Vertical };

constexpr Axis Other(Axis axis) { return axis == Axis::Horizontal ? Axis::Vertical : Axis::Horizontal; }
constexpr float Along(const Vec2& v, Axis axis) { return axis == Axis::Horizontal ? v.x : v.y; }
constexpr float& Along(Vec2& v, Axis axis) { return axis == Axis::Horizontal ? v.x : v.y; }
constexpr Vec2 With(Vec2 v, Axis axis, float value) {
  Along(v, axis) = value;
  return v;
}
