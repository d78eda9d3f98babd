#pragma once
#include <array>
#include <cmath>
#include <cstdint>
#include <vector>

#include "engine/data/Math.h"

// Everything in the wardrobe is measured in decimetres on the figure: x to her left, y up, z to her front.

constexpr float Pi = 3.14159265f;

// How much of each bone's movement a point takes, by the numbers of figure/Bones.h. They sum up to 1.
struct Weights {
  std::array<float, 64> of{};

  Weights& Add(const Weights& other, float share) {
    for (std::size_t i = 0; i < of.size(); ++i) of[i] += other.of[i] * share;
    return *this;
  }
  Weights& operator+=(const Weights& other) { return Add(other, 1); }
  friend Weights operator*(const Weights& a, float by) { return Weights().Add(a, by); }
  Weights Normalized() const;  // without any: as they are
};

// A corner of a piece of cloth, with all that belongs to it. What is cut or divided gets its values from both ends.
struct Point {
  Vec3 position;
  Vec3 skin;       // the place on her body that it covers
  Vec2 uv;         // on the cloth, in decimetres; once sewn in repeats of the picture
  float along = 0;  // down a column of cloth, from 0 to 1
  float angle = 0;  // around a column: 0 in front, growing over her left
  Weights weights;

  Point& operator+=(const Point& other);
  friend Point operator*(Point a, float by);
};
Point Lerp(const Point& a, const Point& b, float t);

inline Vec3 Unit(Vec3 v) { return v * (1 / (v.Length() + 1e-12f)); }  // of tiny triangles, too
inline float Square(float x) { return x * x; }
inline float SmoothStep(float x, float from, float to) {
  const float t = std::clamp((x - from) / (to - from), 0.f, 1.f);
  return t * t * (3 - 2 * t);
}
// A value between places, by place: Along({0, 1, 3}, {5, 6, 0}, 2) is 3. Ends go on as they are.
float Along(std::initializer_list<float> places, std::initializer_list<float> values, float place);
std::vector<float> Steps(float from, float to, int count);  // evenly, both ends included
