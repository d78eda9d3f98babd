#pragma once
#include <vector>

#include "wardrobe/geometry/Point.h"

// Finds the values of a few sources from which many points come out as nearly as possible: point = sum of weight x source.
// "calm" keeps sources small that hardly any point needs.
class LeastSquares {
 public:
  using Row = std::vector<std::pair<int, float>>;  // source and weight
  LeastSquares(std::vector<Row> points, int sourceCount, float calm);

  std::vector<Vec3> Solve(const std::vector<Vec3>& points) const;

 private:
  std::vector<Row> rows_;
  std::size_t count_;
  std::vector<double> lower_;  // of the matrix that is split into a triangle and its mirror image
};
