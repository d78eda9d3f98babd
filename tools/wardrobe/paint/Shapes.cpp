#include "wardrobe/paint/Shapes.h"

#include <algorithm>

#include "wardrobe/geometry/Point.h"

namespace {

Vec2 Turned(Vec2 p, float turn) { return {p.x * std::cos(turn) - p.y * std::sin(turn), p.x * std::sin(turn) + p.y * std::cos(turn)}; }

}  // namespace

Shape Curve(const Shape& through, bool isClosed, int steps) {
  const int count = int(through.size());
  const auto at = [&](int i) {
    if (isClosed) return through[std::size_t((i + count) % count)];
    if (i < 0) return through[0] * 2 - through[1];
    return i < count ? through[std::size_t(i)] : through.back() * 2 - through[std::size_t(count - 2)];
  };
  Shape curve;
  for (int i = 0; i < count - !isClosed; ++i)
    for (int k = 0; k < steps; ++k) {
      const float t = float(k) / float(steps);
      const Vec2 a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
      curve.push_back((b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) / 2);
    }
  if (!isClosed) curve.push_back(through.back());
  return curve;
}

Shape Ellipse(Vec2 middle, Vec2 radii, float turn) {
  Shape shape;
  for (int i = 0; i < 64; ++i)
    shape.push_back(middle + Turned({radii.x * std::cos(float(i) * Pi / 32), radii.y * std::sin(float(i) * Pi / 32)}, turn));
  return shape;
}

Shape Circle(float radius, int sides) {
  Shape shape;
  for (int i = 0; i < sides; ++i)
    shape.push_back(Vec2(std::cos(2 * Pi * float(i) / float(sides)), std::sin(2 * Pi * float(i) / float(sides))) * radius);
  return shape;
}

Shape Star(Vec2 middle, float radius, float turn, int points) {
  Shape shape;
  for (int i = 0; i < points * 2; ++i)
    shape.push_back(middle + Turned({0, i % 2 == 0 ? radius : radius * .42f}, turn + float(i) * Pi / float(points)));
  return shape;
}

Shape Heart(Vec2 middle, float size) {
  Shape shape;
  for (int i = 0; i < 60; ++i) {
    if (const int fromTip = std::abs(i - 30); fromTip > 0 && fromTip < 5) continue;  // it would be a needle
    const float t = float(i) * Pi / 30;
    const Vec2 place(std::pow(std::sin(t), 3.f), (13 * std::cos(t) - 5 * std::cos(2 * t) - 2 * std::cos(3 * t) - std::cos(4 * t)) / 16);
    shape.push_back(middle + place * size);
  }
  return shape;
}

Shape Box(Vec2 corner, Vec2 size) { return {corner, corner + Vec2(size.x, 0), corner + size, corner + Vec2(0, size.y)}; }

Shape RoundedBox(Vec2 middle, Vec2 size, float radius, float narrower) {
  constexpr int Steps = 5;
  const Vec2 half = size / 2 - Vec2(radius, radius);
  Shape shape;
  for (int corner = 0; corner < 4; ++corner) {
    const Vec2 centre(corner == 0 || corner == 3 ? half.x : -half.x, corner < 2 ? half.y : -half.y);
    for (int i = 0; i <= Steps; ++i) {
      const float angle = (float(corner) + float(i) / Steps) * Pi / 2;
      const Vec2 place = centre + Vec2(std::cos(angle), std::sin(angle)) * radius;
      shape.push_back(middle + Vec2(place.x * (1 - 2 * narrower / size.x * (place.y / size.y + .5f)), place.y));
    }
  }
  return shape;
}

Shape Arch(Vec2 corner, Vec2 size) {
  const float radius = size.x / 2;
  Shape shape = {corner, corner + Vec2(size.x, 0)};
  for (int i = 0; i <= 24; ++i)
    shape.push_back(corner + Vec2(radius + radius * std::cos(float(i) * Pi / 24), size.y - radius + radius * std::sin(float(i) * Pi / 24)));
  return shape;
}

Shape Moved(Shape shape, Vec2 by) {
  for (Vec2& place : shape) place = place + by;
  return shape;
}

Shape Joined(Shape first, const Shape& second, bool isTurned) {
  if (isTurned) first.insert(first.end(), second.rbegin(), second.rend());
  else first.insert(first.end(), second.begin(), second.end());
  return first;
}

Shape Stroke(const Shape& line, const std::function<float(float)>& half) {
  Shape left, right;
  for (std::size_t i = 0; i < line.size(); ++i) {
    const Vec2 along = line[std::min(i + 1, line.size() - 1)] - line[i == 0 ? 0 : i - 1];
    const Vec2 side = Vec2(-along.y, along.x) * (half(float(i) / float(line.size() - 1)) / (along.Length() + 1e-9f));
    left.push_back(line[i] + side);
    right.push_back(line[i] - side);
  }
  return Joined(std::move(left), right, true);
}

Shape Stroke(const Shape& line, float half) {
  return Stroke(line, [half](float) { return half; });
}
