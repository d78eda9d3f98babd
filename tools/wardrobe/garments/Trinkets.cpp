#include "wardrobe/garments/Trinkets.h"

namespace {

// A small thing in the frame of its place: x to the side, y up, z away from the cloth.
class Frame {
 public:
  explicit Frame(const Ground::Spot& spot) : spot_(spot), side_(Unit(Cross({0, 1, 0}, spot.normal))), up_(Cross(spot.normal, side_)) {}

  Surface Sheet(int columns, int rows, const std::function<Vec3(float across, float along)>& place) const {
    std::vector<Point> points;
    for (const float along : Steps(0, 1, rows))
      for (const float across : Steps(-1, 1, columns)) {
        const Vec3 p = place(across, along);
        points.push_back({.position = spot_.position + side_ * p.x + up_ * p.y + spot_.normal * p.z,
                          .skin = spot_.position,
                          .uv = {p.x, p.y},
                          .weights = spot_.weights});
      }
    Surface sheet = Grid(std::move(points), rows);
    sheet.FaceAlong([&](const Point&) { return spot_.normal; });
    return sheet;
  }

 private:
  const Ground::Spot& spot_;
  Vec3 side_, up_;
};

}  // namespace

Surface Bow(const Ground::Spot& spot, float size, float tails) {
  const Frame frame(spot);
  Surface bow;
  for (const float side : {1.f, -1.f}) {
    bow.Add(frame.Sheet(4, 13, [=](float across, float along) -> Vec3 {  // out in front, and back behind
      const float out = std::abs(std::sin(Pi * along)), width = size * (.09f + .4f * std::pow(out, .8f));
      const float ripple = .05f * size * std::cos(across * 4) * out;
      return {side * size * out, across * width - size * .12f * out * out,
              .05f + size * .2f * std::sin(2 * Pi * std::min(along, .98f)) * .5f + .12f * size + ripple};
    }));
    if (tails > 0) bow.Add(frame.Sheet(3, 6, [=](float across, float along) -> Vec3 {
      const float width = size * (.1f + .1f * along), slant = along == 1 ? .1f * size * side * across : 0;
      return {side * (size * .12f + tails * .2f * along) + across * width, -tails * along + slant,
              .05f + .03f * std::cos(along * 6) * size + .28f * std::max(0.f, tails - .8f) * along};
    }));
  }
  return bow.Add(frame.Sheet(5, 5, [=](float across, float along) -> Vec3 {  // the knot
    const float up = along * 2 - 1;
    return {across * size * .15f, up * size * .17f, .05f + size * (.12f + .16f * (1 - across * across) * (1 - up * up * .6f))};
  }));
}

Surface Tassel(const Ground::Spot& spot, float length, float radius) {
  return Frame(spot).Sheet(9, 6, [=](float across, float along) -> Vec3 {
    constexpr float Widths[] = {.3f, .9f, .45f, .8f, .95f, 1};  // a head, a tie, and threads
    const float r = radius * Widths[std::lround(along * 5)], angle = across * Pi;
    return {std::sin(angle) * r, -length * along, radius + std::cos(angle) * r};
  });
}

Surface Wing(const Ground::Spot& spot, float side, float length) {
  return Frame(spot).Sheet(7, 12, [=](float across, float along) -> Vec3 {
    const float width = .25f + 1.3f * std::pow(std::sin(Pi * (.08f + .72f * along)), .8f),
                scallop = along == 1 ? .12f * std::cos(across * 9) : 0;
    return {side * (.15f + width * (across + 1) * .7f), .2f - length * along + .5f * across * (1 - along) + scallop,
            .1f + .75f * along + .07f * std::cos(across * 6) * along};
  });
}

Surface Star(const Ground::Spot& spot, float radius, int points) {
  return Frame(spot).Sheet(points * 2 + 1, 2, [=](float across, float along) -> Vec3 {
    const float angle = across * Pi, r = along * radius * (std::lround((across + 1) * float(points)) % 2 == 0 ? 1 : .35f);
    return {std::sin(angle) * r, std::cos(angle) * r, .03f + .03f * (1 - along)};
  });
}

Surface Disc(const Ground::Spot& spot, float radius, float height) {
  return Frame(spot).Sheet(13, 4, [=](float across, float along) -> Vec3 {
    const float angle = across * Pi, r = along * radius;
    return {std::sin(angle) * r, std::cos(angle) * r, height * (1 - along * along)};
  });
}

Surface Decal(const Ground& ground, Vec2 middle, Vec2 size, int fine) {
  std::vector<Point> points;
  const Ground::Spot centre = ground.At(middle);
  const float turn = size.x / std::max(.5f, std::hypot(centre.position.x, centre.position.z - .3f));  // so many radians wide
  for (const float up : Steps(0, 1, fine))
    for (const float across : Steps(0, 1, fine)) {
      const auto [position, normal, weights] = ground.At({middle.x + (across - .5f) * turn, middle.y + (up - .5f) * size.y}, .026f);
      points.push_back({.position = position, .skin = position, .uv = {.004f + across * .992f, .004f + up * .992f}, .weights = weights});
    }
  Surface decal = Grid(std::move(points), fine);
  decal.FaceAlong([&](const Point&) { return centre.normal; });
  return decal;
}
