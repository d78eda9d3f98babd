#include "wardrobe/pictures/Thumbnail.h"

namespace {

// From where a product shows what it is. Most are seen from her front.
Vec3 BestSideOf(const Order& order) {
  static const std::map<int, Vec3> sides = {{5, {1.3f, .42f, .8f}}, {6, {1, .12f, .3f}}, {24, {.35f, .25f, 1}}, {26, {.5f, .6f, 1}}, {72, {.5f, .5f, 1}}, {73, {1, .1f, .1f}}};
  const auto side = sides.find(order.category);
  return (side == sides.end() ? Vec3(0, 0, 1) : side->second).Normalized();
}

// What comes in pairs, such as earrings, lies far apart on her: the picture shows both side by side.
void BringTogether(std::vector<Shown>& things) {
  constexpr float Between = .25f;  // of their width
  float left = 99, right = -99, width = 0;
  for (const Shown& thing : things)
    for (const Vec3 p : thing.positions) {
      (p.x > 0 ? left : right) = p.x > 0 ? std::min(left, p.x) : std::max(right, p.x);
      width = std::max(width, std::abs(p.x));
    }
  const float gap = left - right, much = Between * (width - gap / 2);
  if (left > 50 || right < -50 || gap <= much) return;
  for (Shown& thing : things)
    for (Vec3& p : thing.positions) p.x -= (p.x > 0 ? left : right) - std::copysign(much / 2, p.x);
}

}  // namespace

Camera Filling(const std::vector<Shown>& things, Vec3 toward, float share) {
  constexpr float Distance = 60;
  const Vec3 right = Cross({0, 1, 0}, toward).Normalized(), up = Cross(toward, right), eye = toward * Distance;
  Vec2 low(99, 99), high(-99, -99);  // as seen from there, at a distance of 1
  for (const Shown& thing : things)
    for (const Vec3 p : thing.positions) {
      const Vec2 seen = Vec2(Dot(p, right), Dot(p, up)) / (Distance - Dot(p, toward));
      low = {std::min(low.x, seen.x), std::min(low.y, seen.y)};
      high = {std::max(high.x, seen.x), std::max(high.y, seen.y)};
    }
  const Vec2 middle = (low + high) / 2, half = (high - low) / 2;
  const Vec3 move = (right * middle.x + up * middle.y) * Distance;  // sideways, so that nothing leans
  return {eye + move, move, 2 * std::atan(std::max(half.x, half.y) / share) * 180 / Pi};
}

Picture ThumbnailOf(const House& house, const Order& order) {
  const Wearable& worn = house.Worn(order.id);
  std::vector<Matrix4> moves(house.rig.Bones().size());
  const float rise = std::max(0.f, order.heel - order.sole) * .1f;  // the toes of high heels go down, and a third of that back
  for (const char* ball : {"ball_L", "ball_R"}) moves[std::size_t(house.rig.Number(ball))] = Matrix4::Of({0, -rise, -rise * .35f}, {}, {1, 1, 1});
  std::vector<Shown> things = {Posed(worn.opaque, worn.picture, moves), Posed(worn.sheer, worn.picture, moves)};
  things.back().isSheer = true;
  BringTogether(things);
  return Draw(things, Filling(things, BestSideOf(order)), ThumbnailSize, ThumbnailSize, std::nullopt);
}
