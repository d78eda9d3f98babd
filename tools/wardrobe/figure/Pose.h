#pragma once
#include <array>

#include "wardrobe/figure/Bones.h"

// How a figure stands: a turn of each bone in the frame of its parent, from the pose in which all clothes are cut.
struct Pose {
  std::array<Quaternion, std::size_t(BoneCount)> turns{};
  Vec3 shift;  // of the whole figure

  Quaternion& operator[](std::string_view bone) { return turns[std::size_t(BoneNumber(bone))]; }
};

// Where a pose puts the bones: what moves a point from the rest position.
using BoneMatrices = std::array<Matrix4, std::size_t(BoneCount)>;

Quaternion TurnOf(Vec3 degrees);  // about x, then y, then z
Matrix4 TurnAbout(Vec3 point, const Quaternion& turn);

Matrix4 Blended(const Weights& weights, const BoneMatrices& bones);
inline Vec3 Skinned(Vec3 rest, const Weights& weights, const BoneMatrices& bones) { return Blended(weights, bones).Point(rest); }
