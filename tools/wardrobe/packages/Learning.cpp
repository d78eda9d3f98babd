#include "wardrobe/packages/Learning.h"

#include "wardrobe/geometry/LeastSquares.h"
#include "wardrobe/geometry/Parallel.h"

namespace {

constexpr std::size_t Count = 24;
using Shapes = std::vector<std::vector<Vec3>>;
using Shares = std::array<float, Count>;  // of the bones, for one point
using Gram = std::array<Shares, Count>;

// What all shapes do to one point, or bone.
using Moves = std::vector<Vec3>;
float DotOf(const Moves& a, const Moves& b) {
  float sum = 0;
  for (std::size_t i = 0; i < a.size(); ++i) sum += Dot(a[i], b[i]);
  return sum;
}

// Begins with the points that differ most from all chosen ones.
std::vector<Moves> Corners(const std::vector<Moves>& points) {
  std::vector<Moves> rest = points, corners;
  while (corners.size() < Count) {
    const auto farthest = std::ranges::max_element(rest, {}, [](const Moves& moves) { return DotOf(moves, moves); });
    Moves axis = *farthest, &corner = corners.emplace_back(points[std::size_t(farthest - rest.begin())]);
    const float length = std::sqrt(DotOf(axis, axis)) + 1e-12f;
    for (Vec3& move : axis) move = move / length;
    for (Vec3& move : corner) move = move * 1.1f;
    for (Moves& moves : rest) {
      const float along = DotOf(moves, axis);
      for (std::size_t i = 0; i < axis.size(); ++i) moves[i] += axis[i] * -along;
    }
  }
  return corners;
}

float LargestStretch(const Gram& gram) {
  Shares v;
  v.fill(1);
  float length = 1;
  for (int round = 0; round < 60; ++round) {
    Shares next{};
    for (std::size_t i = 0; i < Count; ++i)
      for (std::size_t k = 0; k < Count; ++k) next[i] += gram[i][k] * v[k];
    length = 0;
    for (const float x : next) length += x * x;
    length = std::sqrt(length) + 1e-12f;
    for (std::size_t i = 0; i < Count; ++i) v[i] = next[i] / length;
  }
  return length * 1.01f;
}

// Steps toward the best weights that aren't negative, each with the swing of those before.
void Improve(Shares& weights, const Gram& gram, const Shares& pull, float step, const Shares& allowed) {
  Shares ahead = weights;
  float speed = 1;
  for (int round = 0; round < 25; ++round) {
    Shares slope{}, next;
    for (std::size_t k = 0; k < Count; ++k)
      for (std::size_t i = 0; i < Count; ++i) slope[i] += gram[k][i] * ahead[k];
    float sum = 0;
    for (std::size_t i = 0; i < Count; ++i) sum += next[i] = std::max(0.f, ahead[i] - (slope[i] - pull[i]) * step) * allowed[i];
    const float after = (1 + std::sqrt(1 + 4 * speed * speed)) / 2, swing = (speed - 1) / after, share = 1 / std::max(1.f, sum);
    for (std::size_t i = 0; i < Count; ++i) {
      next[i] *= share;
      ahead[i] = next[i] + (next[i] - weights[i]) * swing;
    }
    weights = next;
    speed = after;
  }
}

Shares ThreeStrongest(const Shares& weights) {
  Shares sorted = weights, allowed;
  std::ranges::sort(sorted, std::ranges::greater());
  for (std::size_t i = 0; i < Count; ++i) allowed[i] = weights[i] >= sorted[2];
  return allowed;
}

Shapes Solved(const std::vector<Shares>& weights, const Shapes& shapes) {
  std::vector<LeastSquares::Row> rows;
  for (const Shares& own : weights) {
    LeastSquares::Row& row = rows.emplace_back();
    for (std::size_t i = 0; i < Count; ++i)
      if (own[i] > 0) row.push_back({int(i), own[i]});
  }
  const LeastSquares solver(std::move(rows), int(Count), .01f);
  Shapes moves(shapes.size());
  InParallel(int(shapes.size()), [&](int i) { moves[std::size_t(i)] = solver.Solve(shapes[std::size_t(i)]); });
  return moves;
}

std::vector<Moves> Turned(const Shapes& shapes) {  // by point instead of by shape, or back
  std::vector<Moves> points(shapes.front().size(), Moves(shapes.size()));
  for (std::size_t i = 0; i < shapes.size(); ++i)
    for (std::size_t k = 0; k < points.size(); ++k) points[k][i] = shapes[i][k];
  return points;
}

}  // namespace

MovingBones<Count> Learn(const Shapes& shapes) {
  constexpr int Rounds = 90, Block = 256;
  const std::vector<Moves> points = Turned(shapes);
  std::vector<Moves> bones = Corners(points);
  Shares all;
  all.fill(1);
  MovingBones<Count> result{std::vector<Shares>(points.size()), {}};
  std::vector<Shares> allowed(points.size(), all);
  for (int round = 0; round < Rounds; ++round) {
    if (round == Rounds / 2) std::ranges::transform(result.weights, allowed.begin(), ThreeStrongest);
    Gram gram;
    for (std::size_t i = 0; i < Count; ++i)
      for (std::size_t k = 0; k < Count; ++k) gram[i][k] = DotOf(bones[i], bones[k]);
    const float step = 1 / LargestStretch(gram);
    InParallel(int(points.size()) / Block + 1, [&](int block) {
      for (std::size_t i = std::size_t(block) * Block; i < std::min(points.size(), std::size_t(block + 1) * Block); ++i) {
        Shares pull;
        for (std::size_t k = 0; k < Count; ++k) pull[k] = DotOf(points[i], bones[k]);
        Improve(result.weights[i], gram, pull, step, allowed[i]);
      }
    });
    result.moves = Solved(result.weights, shapes);
    bones = Turned(result.moves);
  }
  return result;
}
