#pragma once
#include <algorithm>

#include "wardrobe/geometry/Surface.h"

// Which points of a mesh are joined by an edge.
class Neighbours {
 public:
  Neighbours(const std::vector<Quad>& quads, std::size_t pointCount) : of_(pointCount) {
    for (const Quad& quad : quads)
      for (std::size_t i = 0; i < 4; ++i) Join(quad[i], quad[(i + 1) % 4]);
    Tidy();
  }
  Neighbours(const std::vector<Triangle>& triangles, std::size_t pointCount) : of_(pointCount) {
    for (const auto& [a, b, c] : triangles) Join(a, b), Join(b, c), Join(c, a);
    Tidy();
  }

  const std::vector<int>& Of(int point) const { return of_[std::size_t(point)]; }

  // The mean of what lies around each point, without itself. Lonely ones keep what they have.
  template <class T>
  std::vector<T> Means(const std::vector<T>& values) const {
    std::vector<T> means;
    means.reserve(values.size());
    for (std::size_t i = 0; i < values.size(); ++i) {
      T sum{};
      for (const int other : of_[i]) sum += values[std::size_t(other)];
      means.push_back(of_[i].empty() ? values[i] : sum * (1 / float(of_[i].size())));
    }
    return means;
  }

 private:
  void Join(int a, int b) { of_[std::size_t(a)].push_back(b), of_[std::size_t(b)].push_back(a); }
  void Tidy() {
    for (auto& others : of_) {
      std::ranges::sort(others);
      others.erase(std::ranges::unique(others).begin(), others.end());
    }
  }

  std::vector<std::vector<int>> of_;
};
