#pragma once
#include <array>
#include <vector>

#include "engine/data/Math.h"

// Finds a few bones that only move, and how much of each movement every point takes, so that given shapes come out of them: the
// moves of a point in a shape are the sum of weight x move. No point hangs on more than three, nor takes more than one move in all.
template <std::size_t Count>
struct MovingBones {
  using Weights = std::array<float, Count>;
  std::vector<Weights> weights;          // for each point
  std::vector<std::vector<Vec3>> moves;  // for each shape, of each bone
};
MovingBones<24> Learn(const std::vector<std::vector<Vec3>>& shapes);  // for each shape the moves of all points
