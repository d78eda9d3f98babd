#pragma once
#include "wardrobe/geometry/Surface.h"

// One step of Catmull-Clark: a rounder surface with four quads for each one. The old points come first, then one for each edge,
// then one for each quad.
class Subdivision {
 public:
  Subdivision(const std::vector<Quad>& quads, int pointCount);

  const std::vector<Quad>& Quads() const { return quads_; }

  // Any value that can be added up and multiplied, from the old points to the new ones.
  template <class T>
  std::vector<T> Of(const std::vector<T>& values) const {
    std::vector<T> result;
    result.reserve(shares_.size());
    for (const Shares& shares : shares_) {
      T sum{};
      for (const auto& [point, share] : shares) sum += values[std::size_t(point)] * share;
      result.push_back(std::move(sum));
    }
    return result;
  }

 private:
  using Shares = std::vector<std::pair<int, float>>;
  std::vector<Quad> quads_;
  std::vector<Shares> shares_;  // for each new point
};
