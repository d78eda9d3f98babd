#include "wardrobe/garments/Limb.h"

Limb::Limb(const Figure& figure, const Part& part)
    : middle_(part.middle),
      along_(Unit(part.along)),
      front_(Unit(part.front - along_ * Dot(part.front, along_))),
      side_(Cross(along_, front_)),
      step_(part.reach * .17f),
      weights_(OnlyBone(Bones()[std::size_t(OwnerOf(part.bone))].name)) {
  std::vector<Vec3> near;  // to the side, to the front, and along
  for (const Vec3 place : figure.Rounder().Of(figure.Skin()))
    if (const Vec3 d = place - middle_; d.Length() < part.reach * 1.5f) near.push_back({Dot(d, side_), Dot(d, front_), Dot(d, along_)});
  for (int row = 0; row < Rows; ++row) {
    const float height = float(row - Rows / 2) * step_;
    std::array<float, Sides> farthest;
    for (int i = 0; i < Sides; ++i) {
      const float angle = 2 * Pi * float(i) / Sides;
      farthest[std::size_t(i)] = .01f;
      for (const Vec3 p : near)
        if (std::abs(p.z - height) < step_ && std::hypot(p.x, p.y) < part.reach)
          farthest[std::size_t(i)] = std::max(farthest[std::size_t(i)], p.x * std::sin(angle) + p.y * std::cos(angle));
    }
    for (int i = 0; i < Sides; ++i) {
      float& least = radii_[std::size_t(row)][std::size_t(i)] = 99;
      for (int j = 0; j < Sides; ++j)
        if (const float bend = std::cos(2 * Pi * float(i - j) / Sides); bend > .1f)
          least = std::min(least, farthest[std::size_t(j)] / bend);
    }
  }
}

Limb Limb::WristOf(const DressForm& form, char side) {
  const float sign = side == 'L' ? 1 : -1;
  const Vec3 mirror(sign, 1, 1), along = Unit((form.wrist - form.elbow) * mirror);
  return {form.Wearer(), {form.wrist * mirror + along * .02f, along, {sign, 0, .75f}, .5f, side == 'L' ? "wrist.L" : "wrist.R"}};
}

Limb Limb::AnkleOf(const DressForm& form) {
  return {form.Wearer(), {form.ankle + Vec3(0, .62f, -.05f), {0, -1, 0}, {.5f, 0, 1}, .75f, "lowerleg02.L"}};
}

Limb Limb::FingerOf(const DressForm& form, int finger, char side) {
  const auto joint = [&](int number) {
    return form.Wearer().Joint("finger" + std::to_string(finger) + "-" + std::to_string(number) + "." + side);
  };
  const std::string bone = "finger" + std::to_string(finger) + "-1." + side;
  const Vec3 across = joint(1) - form.Wearer().Joint(std::string("finger") + (finger == 3 ? "4" : "3") + "-1." + side);
  const Vec3 along = joint(2) - joint(1), back = Cross(along, across) * ((side == 'L') == (finger > 3) ? 1 : -1);
  return {form.Wearer(), {Lerp(joint(1), joint(2), .52f), along, back, .16f, bone}};
}

float Limb::Radius(float angle, float along) const {
  const float row = std::clamp(along / step_ + Rows / 2, 0.f, Rows - 1.001f), turn = angle / (2 * Pi),
              side = (turn - std::floor(turn)) * Sides;
  const std::size_t low = std::size_t(row), left = std::size_t(side) % Sides, right = (left + 1) % Sides;
  const float across = side - std::floor(side);
  return Lerp(Lerp(radii_[low][left], radii_[low][right], across), Lerp(radii_[low + 1][left], radii_[low + 1][right], across),
              row - float(low));
}

Ground::Spot Limb::At(float angle, float lift, float along) const {
  const Vec3 out = side_ * std::sin(angle) + front_ * std::cos(angle);
  return {middle_ + along_ * along + out * (Radius(angle, along) + lift), out, weights_};
}

std::vector<Vec3> Limb::Around(float lift, float along) const {
  std::vector<Vec3> path;
  for (const float angle : Steps(0, 2 * Pi, 41)) path.push_back(At(angle, lift, along).position);
  return path;
}
