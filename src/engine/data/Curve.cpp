/*
 * Evaluates a curve by finding the two keys around a time and blending them with a cubic Hermite
 * polynomial.
 */
#include "engine/data/Curve.h"

#include <algorithm>

#include "base/Require.h"

namespace {

float Between(const Curve::Key& a, const Curve::Key& b, float time) {
  // Tangents are per unit of time while t runs from 0 to 1, hence their factor length. Between (0,
  // 0) and (1, 1) with flat tangents, t = 0.25 gives 0.1875 - 0.03125 = 0.15625.
  const float length = b.time - a.time, t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.outTangent + (3 * t2 - 2 * t3) * b.value +
         (t3 - t2) * length * b.inTangent;
}

float SlopeBetween(const Curve::Key& a, const Curve::Key& b) {
  return b.time > a.time ? (b.value - a.value) / (b.time - a.time) : 0;
}

}  // namespace

float Curve::At(float time) const {
  if (Keys.empty()) return 0;
  // The first key later than the time. Of several keys at one time the last counts, which makes a
  // jump, and the two keys given to Between never share a time.
  const auto next = std::ranges::upper_bound(Keys, time, {}, &Key::time);
  if (next == Keys.begin()) return Keys.front().value;
  if (next == Keys.end()) return Keys.back().value;
  return Between(next[-1], *next, time);
}

void Curve::SmoothTangents(std::size_t key) {
  Require(key < Keys.size(), "the curve has such a key");
  const bool isFirst = key == 0, isLast = key + 1 == Keys.size();
  const float before = isFirst ? 0 : SlopeBetween(Keys[key - 1], Keys[key]);
  const float after = isLast ? 0 : SlopeBetween(Keys[key], Keys[key + 1]);
  // An end key has one neighbour and the missing slope is 0, so the sum is the one real slope.
  // Slopes of 2 and 0 at an inner key give 1.
  Keys[key].inTangent = Keys[key].outTangent = isFirst || isLast ? before + after : (before + after) / 2;
}
