#include "formats/ozu/Outline.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "base/Base64.h"

namespace Tovani::Ozu {

namespace {

constexpr float Room = .003f;          // between one garment and the next
constexpr float Step = .001f;          // radii are stored as bytes; 255 is free
constexpr float Turn = 2 * std::numbers::pi_v<float>;

}  // namespace

Outline Outline::Read(std::string_view base64) {
  Outline outline;
  const auto bytes = FromBase64(base64);
  if (!bytes || bytes->size() != outline.radii_.size()) return outline;
  std::ranges::transform(*bytes, outline.radii_.begin(), [](std::uint8_t byte) { return byte == 255 ? Free : float(byte) * Step; });
  return outline;
}

std::string Outline::Text() const {
  Bytes bytes(radii_.size());
  std::ranges::transform(radii_, bytes.begin(), [](float radius) { return std::uint8_t(std::min(radius / Step + .5f, 255.f)); });
  return ToBase64(bytes);
}

Outline Outline::Under(const Outline& outer) const {
  Outline both = *this;
  for (std::size_t i = 0; i < radii_.size(); ++i) both.radii_[i] = std::min(radii_[i], outer.radii_[i] - Room);
  return both;
}

bool Outline::IsOnArm(Vec3 place) { return std::abs(place.x) > .116f + .5f * std::max(0.f, 1.253f - place.y); }

float Outline::Radius(float row, float side) const {
  const int low = std::clamp(int(row), 0, Rows - 2), left = int(side) % Sides, right = (left + 1) % Sides;
  const float up = std::clamp(row - float(low), 0.f, 1.f), across = side - std::floor(side);
  return std::lerp(std::lerp(At(low, left), At(low, right), across), std::lerp(At(low + 1, left), At(low + 1, right), across), up);
}

Vec3 Outline::Within(Vec3 place) const {
  const float row = (place.y - Bottom) / RowHeight - .5f;
  if (row > Rows || IsOnArm(place)) return place;
  const float x = place.x, z = place.z - Axis, radius = std::hypot(x, z);
  const float angle = std::atan2(x, z) / Turn;
  const float ending = std::max(0.f, row - float(Rows - 4)) * .02f;  // near the shoulders nothing gives way any more
  const float room = Radius(std::max(row, 0.f), (angle - std::floor(angle)) * Sides) + ending - Room;
  if (radius == 0) return place;
  const float shoes = .115f - .045f * z / radius;  // they keep their shape below the longest hem; her toes are in front
  const float most = row < 0 ? std::max(room, shoes) : room;
  if (radius <= most) return place;
  const float kept = most + Room * .6f * (1 - std::exp((most - radius) / .05f));  // what was outside stays outside
  return {x * kept / radius, place.y, Axis + z * kept / radius};
}

}  // namespace Tovani::Ozu
