#include "wardrobe/cloth/Fluff.h"

#include <random>

Piece Fluff(const Surface& cloth, const Barbs& barbs, const Fabric& fabric, bool hangs) {
  std::vector<float> areas;  // of all triangles up to each one
  const auto at = [&](int i) -> const Point& { return cloth.points[std::size_t(i)]; };
  for (const auto& [a, b, c] : cloth.triangles)
    areas.push_back((areas.empty() ? 0 : areas.back()) + Cross(at(b).position - at(a).position, at(c).position - at(a).position).Length());
  std::minstd_rand random(7);
  const auto chance = [&] { return float(random() - 1) / float(std::minstd_rand::max()); };
  const std::vector<Vec3> normals = cloth.Normals();
  Piece piece{.fabric = fabric, .hangs = hangs};
  for (int i = 0; i < barbs.count; ++i) {
    const auto& [a, b, c] = cloth.triangles[std::size_t(std::ranges::lower_bound(areas, chance() * areas.back() * .9999f) - areas.begin())];
    const float u = std::sqrt(chance()), v = chance();
    Point root = Lerp(at(a), Lerp(at(b), at(c), v), u);
    const Vec3 out = Unit(Lerp(normals[std::size_t(a)], Lerp(normals[std::size_t(b)], normals[std::size_t(c)], v), u));
    const Vec3 stray = Vec3(chance() - .5f, chance() - .5f, chance() - .5f);
    const Vec3 along = Unit(out * .45f + barbs.fall + stray * .8f), side = Unit(Cross(along, out + stray * .4f)) * (barbs.width / 2);
    const float length = barbs.length * (.7f + .6f * chance());
    for (const Vec3 move : {out * -.02f - side, out * -.02f + side, along * length}) {
      piece.surface.points.push_back(root);
      piece.surface.points.back().position += move;
      piece.normals.push_back(Unit(out + along * .35f + stray * .3f));
    }
    piece.surface.triangles.push_back({i * 3, i * 3 + 1, i * 3 + 2});
  }
  return piece;
}
