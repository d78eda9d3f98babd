#pragma once
#include <bitset>
#include <cmath>
#include <string_view>

#include "engine/data/Math.h"

namespace Tovani::Ozu {

// Which points of the figure's skin lie under something that is worn. Point 0 is none of them and never covered.
using CoveredPoints = std::bitset<13'384>;

CoveredPoints ReadCoveredPoints(std::string_view base64);  // of a definition file; none when it has none, or damaged ones

// The figure's point that a vertex lies next to. Its mesh holds the number in the second texture coordinates: 7 for point 7, or -8 where
// the vertex is starched.
inline int NearestPoint(Vec2 secondUv) {
  const float number = std::floor(secondUv.x), point = number < 0 ? -1 - number : number;
  return point >= 1 && point < 13'384 ? int(point) : 0;
}
constexpr bool IsStarched(Vec2 secondUv) { return secondUv.x < 0; }  // keeps its place, whatever is worn over it

}  // namespace Tovani::Ozu
