#pragma once
#include <bitset>
#include <string_view>

#include "engine/data/Math.h"

namespace Tovani::Ozu {

// Which points of the figure's skin lie under something that is worn. Point 0 is none of them and never covered.
using CoveredPoints = std::bitset<13'384>;

CoveredPoints ReadCoveredPoints(std::string_view base64);  // of a definition file; none when it has none, or damaged ones

// The figure's point that a vertex lies next to. Its mesh holds the number in the second texture coordinates.
constexpr int NearestPoint(Vec2 secondUv) { return secondUv.x >= 1 && secondUv.x < 13'384 ? int(secondUv.x) : 0; }
constexpr bool IsStarched(Vec2 secondUv) { return secondUv.x < 0; }  // keeps its place, whatever is worn over it

}  // namespace Tovani::Ozu
