#pragma once
#include "engine/data/Math.h"

// Between two values, and past them: below 0 and above 1 the value leaves the range by up to its whole length, which makes
// bounces and springs of a single curve.
namespace OverLerp {

float Lerp(float evaluatedValue, float start, float end);
Vec3 Lerp(float evaluatedValue, Vec3 start, Vec3 end);
Quaternion Lerp(float evaluatedValue, const Quaternion& start, const Quaternion& end);

}  // namespace OverLerp
