#include "wardrobe/cloth/Mould.h"

namespace {

template <class T>
std::vector<T> Each(const Surface& surface, T Point::*part) {
  std::vector<T> values;
  for (const Point& point : surface.points) values.push_back(point.*part);
  return values;
}

}  // namespace

Mould::Mould(const Surface& surface)
    : places_(Each(surface, &Point::position)),
      normals_(surface.Normals()),
      weights_(Each(surface, &Point::weights)),
      near_(places_) {}

Mould::Laid Mould::Lay(Vec3 place, float lift) const {
  Vec3 normal;
  for (int i = 0; i < 3; ++i) {
    normal = Unit(near_.Mean(normals_, place, 4, .01f, 1));
    Vec3 near;
    float total = 0;
    for (const auto& [point, distance] : near_.Some(place, 4)) {
      near += places_[std::size_t(point)] * (1 / (distance + .01f));
      total += 1 / (distance + .01f);
    }
    place += normal * (lift - Dot(place - near / total, normal));
  }
  return {place, normal};
}
