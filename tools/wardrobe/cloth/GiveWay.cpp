#include "wardrobe/cloth/GiveWay.h"

namespace {

// How far a point must move until it leaves a leg.
float PushOut(Vec3 p, Vec3 out, const Figure::Cylinder& leg) {
  const float length = (leg.to - leg.from).Length();
  const Vec3 axis = (leg.to - leg.from) / length, q = p - leg.from;
  const Vec3 d = out - axis * Dot(out, axis), e = q - axis * Dot(q, axis);  // seen along the leg
  const float square = std::max(Dot(d, d), .05f), half = Dot(e, d);
  const float near = Dot(q, axis) - half / square * Dot(out, axis);
  const float r = Lerp(leg.width, leg.endWidth, std::clamp(near / length, 0.f, 1.f));
  const float inside = half * half - square * (Dot(e, e) - r * r);
  if (inside <= 0) return 0;
  const float ends = std::clamp(std::min(near + .35f, length + .35f - near) / .35f, 0.f, 1.f);
  return std::clamp((std::sqrt(inside) - half) / square, 0.f, 3.f) * ends;
}

std::vector<float> Soft(const Neighbours& neighbours, std::vector<float> values, int rounds) {
  for (int round = 0; round < rounds; ++round) {
    const std::vector<float> means = neighbours.Means(values);
    for (std::size_t i = 0; i < values.size(); ++i) values[i] = (values[i] + means[i]) / 2;
  }
  return values;
}

}  // namespace

void GiveWay(std::vector<Vec3>& cloth, const std::vector<Vec3>& out, const std::vector<Figure::Cylinder>& legs,
             const Neighbours& neighbours) {
  std::vector<float> push(cloth.size());
  for (std::size_t i = 0; i < cloth.size(); ++i)
    for (const Figure::Cylinder& leg : legs) push[i] = std::max(push[i], PushOut(cloth[i], out[i], leg));
  if (*std::ranges::max_element(push) < .01f) return;
  const auto atLeast = [&](std::vector<float>& values, const std::vector<float>& others, float share) {
    for (std::size_t i = 0; i < values.size(); ++i) values[i] = std::max(push[i], others[i] * share);
  };
  std::vector<float> spread = push;
  for (int round = 0; round < 60; ++round) atLeast(spread, neighbours.Means(spread), .992f);
  atLeast(spread, Soft(neighbours, spread, 40), 1);
  spread = Soft(neighbours, spread, 6);  // no edges where one part of the leg ends
  for (std::size_t i = 0; i < cloth.size(); ++i) cloth[i] += out[i] * spread[i];
}
