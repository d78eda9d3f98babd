#include "wardrobe/geometry/Point.h"

#include <numeric>

Weights Weights::Normalized() const {
  const float sum = std::accumulate(of.begin(), of.end(), 0.f);
  return sum > 0 ? *this * (1 / sum) : *this;
}

Point& Point::operator+=(const Point& other) {
  position += other.position;
  skin += other.skin;
  uv += other.uv;
  along += other.along;
  angle += other.angle;
  weights += other.weights;
  return *this;
}

Point operator*(Point a, float by) {
  return {a.position * by, a.skin * by, a.uv * by, a.along * by, a.angle * by, a.weights * by};
}

Point Lerp(const Point& a, const Point& b, float t) {
  Point result = a * (1 - t);
  return result += b * t;
}

float Along(std::initializer_list<float> places, std::initializer_list<float> values, float place) {
  const float *x = places.begin(), *y = values.begin();
  const std::size_t last = places.size() - 1;
  if (place <= x[0]) return y[0];
  for (std::size_t i = 0; i < last; ++i)
    if (place <= x[i + 1]) return Lerp(y[i], y[i + 1], (place - x[i]) / (x[i + 1] - x[i]));
  return y[last];
}

std::vector<float> Steps(float from, float to, int count) {
  std::vector<float> steps;
  for (int i = 0; i < count; ++i) steps.push_back(count > 1 ? Lerp(from, to, float(i) / float(count - 1)) : from);
  return steps;
}
