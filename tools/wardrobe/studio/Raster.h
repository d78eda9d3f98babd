#pragma once
#include <algorithm>
#include <cmath>

#include "engine/data/Math.h"

// Calls use(x, y, shares) for each pixel of a triangle whose middle lies inside; shares say how near it is to each corner.
// Corners are in pixels.
void EachPixel(const Vec3 (&corners)[3], int width, int height, const auto& use) {
  const auto& [a, b, c] = corners;
  const float area = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
  if (std::abs(area) < 1e-9f) return;
  const auto first = [](float v, int most) { return std::clamp(int(std::ceil(v - .5f)), 0, most); };
  const int left = first(std::min({a.x, b.x, c.x}), width), right = first(std::max({a.x, b.x, c.x}), width);
  const int low = first(std::min({a.y, b.y, c.y}), height), high = first(std::max({a.y, b.y, c.y}), height);
  const Vec2 toB = (b - c).Flat() / area, toA = (a - c).Flat() / area;
  for (int y = low; y < high; ++y) {
    const float up = float(y) + .5f - c.y;
    const float u0 = -toB.x * up, v0 = toA.x * up;
    bool wasInside = false;
    for (int x = left; x < right; ++x) {
      const float along = float(x) + .5f - c.x, u = u0 + toB.y * along, v = v0 - toA.y * along;
      if (u >= 0 && v >= 0 && u + v <= 1) wasInside = true, use(x, y, Vec3(u, v, 1 - u - v));
      else if (wasInside) break;  // the row has no more of it
    }
  }
}

// Looks from a direction at everything within reach of the middle; what is nearer has the larger z. x and y in pixels.
struct Parallel {
  Vec3 middle, toward;  // from the middle to the eye
  float reach = 10;
  int size = 512;
  Vec3 right = Cross({0, 1, 0}, toward).Normalized(), up = Cross(toward, right);

  Vec3 Project(Vec3 p) const {
    const Vec3 d = p - middle;
    const float half = float(size) / 2, scale = half / reach;
    return {half + Dot(d, right) * scale, half + Dot(d, up) * scale, Dot(d, toward)};
  }
};
