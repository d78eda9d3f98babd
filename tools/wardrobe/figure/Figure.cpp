#include "wardrobe/figure/Figure.h"

#include <algorithm>

#include "wardrobe/figure/Looks.h"

namespace {

// Skirts cut around spread legs would be wide, and sleeves would crease.
Pose Fitting() {
  Pose pose;
  for (const float side : {1.f, -1.f}) {
    const std::string start = side > 0 ? "Bip01 L " : "Bip01 R ";
    pose[start + "Thigh"] = TurnOf({0, 0, -6.5f * side});
    pose[start + "Foot"] = TurnOf({0, -6 * side, 6.5f * side});
    pose[start + "UpperArm"] = TurnOf({0, 0, -14 * side});
  }
  return pose;
}

}  // namespace

Figure::Figure(const HumanData& data) : data_(data), points_(data.base), rounder_(data.parts.at("body"), HumanData::SkinPoints) {
  data.Apply(points_, HerShape());
  points_ = Charmed(data, points_);
  for (const auto& [name, points] : data.joints) joints_[name] = data.Joint(points_, name);
  const BoneMatrices bones = Posed(Fitting());
  for (std::size_t i = 0; i < points_.size(); ++i) points_[i] = Skinned(points_[i], data.weights[i], bones);
  for (auto& [name, place] : joints_) place = bones[std::size_t(OwnerOf(name))].Point(place);
}

Figure::Eye Figure::EyeOf(char side) const {
  Vec3 low(99, 99, 99), high = -low;
  for (const int i : PointsOf(data_.parts.at(side == 'L' ? "helper-l-eye" : "helper-r-eye"))) {
    const Vec3 p = points_[std::size_t(i)];
    low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
  }
  return {(low + high) / 2, (high - low) / 2};
}

// It hangs below a forearm that is held out, and gathers at the elbow when that one points up.
Matrix4 Figure::SleeveMove(const Matrix4& forearm, const std::string& side) const {
  const Vec3 elbow = Joint("lowerarm01." + side), wrist = Joint("wrist." + side);
  const float up = Unit(forearm.Point(wrist) - forearm.Point(elbow)).y, raised = SmoothStep(up, 0, .85f);
  const float size = Lerp(1.f, .55f, raised), drop = .25f * SmoothStep(up, -.7f, .3f) * (1 - raised);
  const Matrix4 gathered = Matrix4::Of(elbow, {}, {size, size, size}) * Matrix4::Of(-elbow, {}, {1, 1, 1});
  return Matrix4::Of({0, -drop, 0}, {}, {1, 1, 1}) * forearm * gathered;
}

BoneMatrices Figure::Posed(const Pose& pose) const {
  BoneMatrices matrices;
  const std::size_t upright = std::size_t(BoneCount) - 1;
  for (std::size_t i = 0; i < upright; ++i) {
    const Matrix4 local = TurnAbout(Joint(Bones()[i].sources.front()), pose.turns[i]);
    matrices[i] = i == 0 ? Matrix4::Of(pose.shift, {}, {1, 1, 1}) * local : matrices[std::size_t(Bones()[i].parent)] * local;
  }
  for (const std::string side : {"L", "R"}) {
    Matrix4& sleeve = matrices[std::size_t(BoneNumber("sleeve_" + side))];
    sleeve = SleeveMove(sleeve, side);
  }
  const Matrix4& root = matrices[0];
  const Vec3 waist = Joint("spine05");
  const float yaw = std::atan2(root(0, 2), root(2, 2)) * 180 / Pi;
  matrices[upright] = Matrix4::Of(root.Point(waist) - waist, {}, {1, 1, 1}) * TurnAbout(waist, Quaternion::FromAxis({0, 1, 0}, yaw));
  return matrices;
}

Vec3 Figure::Joint(std::string_view source, const BoneMatrices& bones) const {
  return bones[std::size_t(OwnerOf(source))].Point(Joint(source));
}

// With the highest shoes there are: up on the ball of her foot it stands out far behind her.
Figure::Cylinder Figure::Heel(const std::string& side, const BoneMatrices& bones) const {
  const Vec3 ankle = Joint("foot" + side), back = ankle - Joint("toe1-1" + side), middle = ankle + Vec3(back.x, 0, back.z) * .35f;
  const Matrix4& foot = bones[std::size_t(OwnerOf("foot" + side))];
  return {foot.Point(middle + Vec3(0, .1f, 0)), foot.Point(middle - Vec3(0, 1.8f, 0)), 1, .5f};
}

std::vector<Figure::Cylinder> Figure::Legs(const BoneMatrices& bones) const {
  std::vector<Cylinder> legs;
  for (const std::string side : {".L", ".R"}) {
    const Vec3 hip = Joint("upperleg02" + side, bones), knee = Joint("lowerleg01" + side, bones);
    const Vec3 ankle = Joint("foot" + side, bones), toe = Joint("toe2-2" + side, bones);
    const Matrix4& lower = bones[std::size_t(OwnerOf("lowerleg01" + side))];
    const Vec3 calf = lower.Point(Joint("lowerleg01" + side) - Vec3(0, 0, .14f));  // round behind
    legs.insert(legs.end(), {{hip, knee, .80f, .68f},
                             {calf, ankle, .80f, .68f},
                             {ankle, toe + (toe - ankle) * .5f, .50f, .65f},
                             Heel(side, bones)});
  }
  return legs;
}

// Cloth falls straight past a hand that hangs beside it.
std::vector<Figure::Cylinder> Figure::Arms(const BoneMatrices& bones) const {
  const float waist = Joint("spine02", bones).y;
  std::vector<Cylinder> arms;
  for (const std::string side : {".L", ".R"}) {
    const Vec3 elbow = Joint("lowerarm01" + side, bones), wrist = Joint("wrist" + side, bones), fingers = Joint("finger3-2" + side, bones);
    if (wrist.y > waist) continue;
    const Vec3 above(fingers.x, waist, fingers.z), below(fingers.x * 1.9f, fingers.y - 7, fingers.z * 1.9f);
    arms.insert(arms.end(), {{elbow, wrist, .3f, .3f}, {above, fingers, .2f, .4f}, {fingers, below, .4f, 0}});
  }
  return arms;
}
