#include "wardrobe/cloth/Cutting.h"

namespace {

constexpr std::size_t Count = 97;  // the last one is the first again
constexpr float Above = .25f;

float AngleAt(std::size_t i) { return -Pi + 2 * Pi * float(i) / float(Count - 1); }

template <class T>
std::array<T, Count> Softened(const std::array<T, Count>& values) {
  std::array<T, Count> soft{};
  for (std::size_t i = 0; i < Count; ++i)
    for (std::size_t k = 0; k < 5; ++k) soft[i] += values[(i + k + Count - 3) % (Count - 1)] * .2f;
  return soft;
}

template <class T>
T Between(const std::array<T, Count>& values, float angle, auto mix) {
  const float turned = (angle + Pi) / (2 * Pi), at = (turned - std::floor(turned)) * float(Count - 1);
  const std::size_t i = std::min(std::size_t(at), Count - 2);
  return mix(values[i], values[i + 1], at - float(i));
}

}  // namespace

Ring::Ring(const DressForm& form, const Surface& cloth, float height) {
  std::vector<Vec3> places;
  std::vector<float> lengths;
  std::vector<Weights> weights;
  for (const Point& point : cloth.points) {
    const Vec3 p = point.position;
    if (std::abs(p.y - height) >= .35f || form.Armhole(point.skin) >= .05f) continue;
    places.push_back({form.AngleOf(p) * 1.3f, p.y, 0});
    lengths.push_back(std::hypot(p.x, p.z - form.Centre(p.y)));
    weights.push_back(point.weights);
  }
  const Nearest near(std::move(places));
  for (std::size_t i = 0; i < Count; ++i) {
    const Vec3 place(AngleAt(i) * 1.3f, height, 0);
    radii_[i] = near.Mean(lengths, place, 4, .02f);
    widening_[i] = (radii_[i] - near.Mean(lengths, place + Vec3(0, Above, 0), 4, .02f)) / Above;
    weights_[i] = near.Mean(weights, place, 6, .05f);
  }
  radii_ = Softened(radii_);
  widening_ = Softened(Softened(widening_));
  weights_ = Softened(weights_);
}

float Ring::Radius(float angle) const {
  return Between(radii_, angle, [](float a, float b, float t) { return Lerp(a, b, t); });
}

float Ring::Widening(float angle) const {
  return Between(widening_, angle, [](float a, float b, float t) { return Lerp(a, b, t); });
}

Weights Ring::WeightsAt(float angle) const {
  return Between(weights_, angle, [](const Weights& a, const Weights& b, float t) { return (a * (1 - t)).Add(b, t); });
}
