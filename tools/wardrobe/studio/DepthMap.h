#pragma once
#include <vector>

#include "wardrobe/packages/Model.h"
#include "wardrobe/studio/Raster.h"

// What a light sees: for each pixel how far its nearest surface lies toward it.
class DepthMap {
 public:
  explicit DepthMap(const Parallel& view) : view_(view), depths_(std::size_t(view.size) * std::size_t(view.size), -1e9f) {}

  void Draw(const std::vector<Vec3>& places, const std::vector<Triangle>& triangles) {
    std::vector<Vec3> seen;
    seen.reserve(places.size());
    for (const Vec3 place : places) seen.push_back(view_.Project(place));
    for (const auto& [a, b, c] : triangles) {
      const Vec3 corners[] = {seen[std::size_t(a)], seen[std::size_t(b)], seen[std::size_t(c)]};
      EachPixel(corners, view_.size, view_.size, [&](int x, int y, Vec3 s) {
        float& depth = depths_[std::size_t(y * view_.size + x)];
        depth = std::max(depth, corners[0].z * s.x + corners[1].z * s.y + corners[2].z * s.z);
      });
    }
  }

  // Whether a projected place is lit. Outside of the map everything is.
  bool Sees(Vec3 seen, float bias) const {
    const int x = int(seen.x), y = int(seen.y);
    if (seen.x < 0 || seen.y < 0 || x >= view_.size || y >= view_.size) return true;
    return seen.z + bias >= depths_[std::size_t(y * view_.size + x)];
  }
  const Parallel& View() const { return view_; }

 private:
  Parallel view_;
  std::vector<float> depths_;
};
