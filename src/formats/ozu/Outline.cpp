#include "formats/ozu/Outline.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "base/Base64.h"

namespace Tovani::Ozu {

namespace {

constexpr float Room = .003f;          // between one garment and the next
constexpr float RoomBelowHair = .01f;  // which dents both
constexpr float Step = .001f;          // of stored radii
constexpr float Turn = 2 * std::numbers::pi_v<float>;
constexpr float Bottom = .11f, Axis = -.026f;  // of the trunk: where it begins, and the z of its middle
constexpr int Waist = 52;  // its row where belts lie
constexpr Vec3 Shoulder{.1246f, 1.3325f, -.0194f}, Elbow{.2366f, 1.1276f, -.0269f}, Wrist{.3135f, .9844f, -.167f};

float SideOf(float x, float y, int sides) {
  const float turned = std::atan2(x, y) / Turn;
  return (turned - std::floor(turned)) * float(sides);
}

Outline::Spot SpotOnArm(Vec3 place, int sides) {
  const bool isLeft = place.x >= 0;
  const float upper = (Elbow - Shoulder).Length(), mirror = isLeft ? 1 : -1;
  const Vec3 p(place.x * mirror, place.y, place.z), first = (Elbow - Shoulder) / upper, second = (Wrist - Elbow).Normalized();
  const float along = Dot(p - Shoulder, first), beyond = Dot(p - Elbow, second);
  const bool isLower = along > upper || beyond > 0;
  const float length = isLower ? upper + std::max(beyond, 0.f) : along;
  const Vec3 line = isLower ? second : first, middle = isLower ? Elbow + second * (length - upper) : Shoulder + first * length;
  const Vec3 out = p - middle, front = (Vec3(0, 0, -1) + line * line.z).Normalized();
  return {isLeft ? &Outline::LeftArm : &Outline::RightArm,
          length / Outline::RowHeight - .5f,
          SideOf(Dot(out, Cross(line, front)), Dot(out, front), sides),
          out.Length(),
          {middle.x * mirror, middle.y, middle.z}};
}

}  // namespace

float Rings::Between(float row, float side) const {
  const int low = std::clamp(int(row), 0, rows_ - 2), left = int(side);
  const float up = std::clamp(row - float(low), 0.f, 1.f), across = side - std::floor(side);
  return std::lerp(std::lerp(At(low, left), At(low, left + 1), across), std::lerp(At(low + 1, left), At(low + 1, left + 1), across), up);
}

// First the lower bytes of all radii, then the higher ones.
Outline Outline::Read(std::string_view base64) {
  Outline outline;
  Bytes bytes = FromBase64(base64).value_or(Bytes());
  const std::size_t trunk = outline.Trunk.Radii().size(), arm = outline.LeftArm.Radii().size(),
                    all = trunk + 2 * arm + outline.Nape.Radii().size();
  if (bytes.size() == trunk + arm) {  // of an older game: one byte for each, 255 where it is free, and the same arm for both sides
    const Bytes other(bytes.begin() + std::ptrdiff_t(trunk), bytes.end());
    bytes.insert(bytes.end(), other.begin(), other.end());
    bytes.resize(all, 255);
    for (std::size_t i = 0; i < all; ++i) bytes.push_back(bytes[i] == 255 ? 255 : 0);
  }
  if (bytes.size() != 2 * all) return outline;
  auto low = bytes.begin();
  for (const auto limb : Limbs)
    for (float& radius : (outline.*limb).Radii()) {
      radius = std::min(float(256 * low[std::ptrdiff_t(all)] + *low) * Step, Rings::Free);
      ++low;
    }
  return outline;
}

std::string Outline::Text() const {
  Bytes low, high;
  for (const auto limb : Limbs)
    for (const float radius : (this->*limb).Radii()) {
      const int steps = int(std::max(radius, 0.f) / Step + .5f);
      low.push_back(std::uint8_t(steps % 256)), high.push_back(std::uint8_t(steps / 256));
    }
  low.insert(low.end(), high.begin(), high.end());
  return ToBase64(low);
}

Outline Outline::Under(const Outline& outer) const {
  Outline both = *this;
  for (const auto limb : Limbs) {
    const float room = limb == &Outline::Nape ? RoomBelowHair : Room;
    std::ranges::transform((both.*limb).Radii(), (outer.*limb).Radii(), (both.*limb).Radii().begin(),
                           [=](float own, float over) { return own < Rings::Free ? std::min(own, over - room) : over; });
  }
  return both;
}

// Cloth that stands off her side isn't on her arm.
Outline::Spot Outline::SpotOf(Vec3 place) { return SpotOf(place, std::abs(place.x) > .124f + .5f * std::max(0.f, 1.253f - place.y)); }

Outline::Spot Outline::SpotOf(Vec3 place, bool isOnArm) {
  static const Outline any;
  if (isOnArm) return SpotOnArm(place, any.LeftArm.Sides());
  const float z = place.z - Axis;
  return {&Outline::Trunk, (place.y - Bottom) / RowHeight - .5f, SideOf(place.x, z, any.Trunk.Sides()), std::hypot(place.x, z),
          {0, place.y, Axis}};
}

Vec3 Outline::PlaceOnTrunk(float row, float side, float radius) {
  const float angle = side / float(Outline().Trunk.Sides()) * Turn;
  return {std::sin(angle) * radius, Bottom + (row + .5f) * RowHeight, Axis + std::cos(angle) * radius};
}

Vec3 Outline::Within(Vec3 place, bool isOnArm) const {
  if (!std::isfinite(place.x + place.y + place.z)) return place;  // damaged meshes have such vertices
  const Spot at = SpotOf(place, isOnArm);
  const Rings& rings = this->*at.limb;
  if (at.radius == 0) return place;
  const float front = isOnArm ? 0 : std::clamp((Axis - place.z) / at.radius / .3f - 1, 0.f, 1.f), above = at.row - float(rings.Rows());
  const float onNape = isOnArm ? -1 : at.row - FirstOfNape;
  float room = onNape < 0 || onNape > float(Nape.Rows()) ? Rings::Free : Nape.Between(onNape, at.side);
  // Near the shoulders nothing else gives way. In front it does up to her collarbones, and her chest recedes above the last row.
  const float ending = std::max(0.f, isOnArm ? 4 - at.row : above + 4 - 6 * front) * .02f;
  const float recedes = std::clamp(above + 1, 0.f, 3.f) * RowHeight / 2 * front;
  if (above <= 8 * front) room = std::min(room, rings.Between(std::max(at.row, 0.f), at.side) + ending - recedes);
  room -= Room;
  const float shoes = .115f - .045f * (place.z - Axis) / at.radius;  // they keep their shape below the longest hem; her toes are in front
  const float most = !isOnArm && at.row < 0 ? std::max(room, shoes) : room;
  if (at.radius <= most) return place;
  const float kept = most + Room * .6f * (1 - std::exp((most - at.radius) / .05f));  // what was outside stays outside
  return at.middle + (place - at.middle) * (kept / at.radius);
}

void WornOver::Add(const Outline& next) {
  const auto waist = next.Trunk.Radii().begin() + Waist * next.Trunk.Sides();
  const bool isBelt = *std::max_element(waist, waist + next.Trunk.Sides()) < .12f;
  all_ = next.Under(all_);
  if (!isBelt) withoutBelts_ = next.Under(withoutBelts_);
}

const Outline& WornOver::For(const Outline& below) const {
  const bool hangsBehind = below.Trunk.At(Waist, below.Trunk.Sides() / 2) > below.Trunk.At(Waist, 0) + .1f;
  return hangsBehind ? withoutBelts_ : all_;
}

}  // namespace Tovani::Ozu
