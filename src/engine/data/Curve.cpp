#include "engine/data/Curve.h"

#include <algorithm>

namespace {

float Between(const Curve::Key& a, const Curve::Key& b, float time) {
  const float length = b.time - a.time, t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.outTangent + (3 * t2 - 2 * t3) * b.value +
         (t3 - t2) * length * b.inTangent;
}

}  // namespace

float Curve::At(float time) const {
  if (Keys.empty()) return 0;
  const auto next = std::ranges::upper_bound(Keys, time, {}, &Key::time);
  if (next == Keys.begin()) return Keys.front().value;
  if (next == Keys.end()) return Keys.back().value;
  return Between(next[-1], *next, time);
}
