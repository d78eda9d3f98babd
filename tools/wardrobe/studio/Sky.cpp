#include "wardrobe/studio/Sky.h"

#include "wardrobe/geometry/Parallel.h"

namespace {

constexpr int Directions = 48;
constexpr float Lift = .045f, Bias = .06f;  // so that a surface doesn't shade itself

Vec3 DirectionOf(int i) {  // evenly over the sky and a little below the horizon
  const float y = 1 - (float(i) + .5f) / Directions * 1.7f, around = float(i) * 2.39996f, flat = std::sqrt(1 - y * y);
  return {std::cos(around) * flat, y, std::sin(around) * flat};
}

}  // namespace

Sky::Sky(const std::vector<Vec3>& body, const std::vector<Triangle>& triangles) {
  for (int i = 0; i < Directions; ++i) maps_.emplace_back(Parallel{{0, 0, 0}, DirectionOf(i), 11.5f, 480});
  InParallel(Directions, [&](int i) { maps_[std::size_t(i)].Draw(body, triangles); });
}

void Sky::Shade(Model& model) const {
  std::vector<Vec3> places;
  for (const Corner& corner : model.corners) places.push_back(corner.position);
  std::vector<float> seen(places.size()), whole(places.size(), 1e-6f);
  for (DepthMap map : maps_) {
    map.Draw(places, model.triangles);
    for (std::size_t i = 0; i < places.size(); ++i) {
      const Vec3 normal = model.corners[i].normal;
      const float share = Dot(normal, map.View().toward);
      if (share <= 0) continue;
      whole[i] += share;
      if (map.Sees(map.View().Project(places[i] + normal * Lift), Bias)) seen[i] += share;
    }
  }
  constexpr float Darkest = .65f;  // some light comes through cloth, or the inside of a white hem would be a black line
  for (std::size_t i = 0; i < places.size(); ++i) model.corners[i].hidden = std::clamp(1 - seen[i] / whole[i], 0.f, Darkest);
}
