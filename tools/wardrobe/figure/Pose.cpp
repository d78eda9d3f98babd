#include "wardrobe/figure/Pose.h"

Quaternion TurnOf(Vec3 degrees) {
  return Quaternion::FromAxis({0, 0, 1}, degrees.z) * Quaternion::FromAxis({0, 1, 0}, degrees.y) *
         Quaternion::FromAxis({1, 0, 0}, degrees.x);
}

Matrix4 TurnAbout(Vec3 point, const Quaternion& turn) { return Matrix4::Of(point - turn * point, turn, {1, 1, 1}); }

Matrix4 Blended(const Weights& weights, const BoneMatrices& bones) {
  Matrix4 sum;
  sum.m.fill(0);
  for (std::size_t bone = 0; bone < bones.size(); ++bone)
    if (const float weight = weights.of[bone]; weight > 0)
      for (std::size_t i = 0; i < 16; ++i) sum.m[i] += bones[bone].m[i] * weight;
  return sum;
}
