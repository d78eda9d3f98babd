#include "ui/animations/OverLerp.h"

#include <algorithm>
#include <cmath>

namespace {

// Beyond the end it always grows, below the start it always shrinks, whichever of the two is larger.
float Beyond(float from, float range, float by) { return from + std::abs(range) * std::clamp(by, -1.f, 1.f); }

Quaternion Abs(const Quaternion& q) { return {std::abs(q.x), std::abs(q.y), std::abs(q.z), std::abs(q.w)}; }

}  // namespace

float OverLerp::Lerp(float value, float start, float end) {
  if (value > 1) return Beyond(end, end - start, value - 1);
  if (value < 0) return Beyond(start, end - start, value);
  return std::lerp(start, end, value);
}

Vec3 OverLerp::Lerp(float value, Vec3 start, Vec3 end) {
  if (value < 0 && start.Length() > end.Length()) {  // coming from the longer one, it backs up the other way
    const Vec3 range = end - start;
    return {Beyond(start.x, range.x, -value), Beyond(start.y, range.y, -value), Beyond(start.z, range.z, -value)};
  }
  return {Lerp(value, start.x, end.x), Lerp(value, start.y, end.y), Lerp(value, start.z, end.z)};
}

Quaternion OverLerp::Lerp(float value, const Quaternion& start, const Quaternion& end) {
  const auto between = [&](float t) { return ::Lerp(start, end, std::clamp(t, 0.f, 1.f)); };
  if (value > 1) return end * Abs(start * between(value - 1).Inverse());
  if (value < 0) return start * Abs(end * between(value + 1).Inverse()).Inverse();
  return between(value);
}
