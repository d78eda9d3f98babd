#include "wardrobe/geometry/Surface.h"

#include <algorithm>
#include <unordered_map>

#include "wardrobe/geometry/Corners.h"

namespace {

std::uint64_t KeyOf(int a, int b) { return std::uint64_t(std::min(a, b)) << 32 | std::uint64_t(std::max(a, b)); }

// New points on edges, each made once.
class Splits {
 public:
  explicit Splits(std::vector<Point>& points) : points_(points) {}

  int At(int a, int b, const auto& share) {
    const auto [place, isNew] = made_.try_emplace(KeyOf(a, b), int(points_.size()));
    if (isNew)
      points_.push_back(
          Lerp(points_[std::size_t(std::min(a, b))], points_[std::size_t(std::max(a, b))], share(std::min(a, b), std::max(a, b))));
    return place->second;
  }
  int Find(int a, int b) const {
    const auto found = made_.find(KeyOf(a, b));
    return found == made_.end() ? -1 : found->second;
  }

 private:
  std::vector<Point>& points_;
  std::unordered_map<std::uint64_t, int> made_;
};

std::vector<float> Levels(const Surface& surface, const Surface::Level& keep) {
  std::vector<float> levels;
  levels.reserve(surface.points.size());
  for (const Point& point : surface.points) levels.push_back(keep(point));
  return levels;
}

// A triangle of which one, two or three edges have a new point in the middle, as smaller ones.
void AddDivided(std::vector<Triangle>& triangles, Triangle t, std::array<int, 3> middles) {
  const auto count = std::ranges::count_if(middles, [](int m) { return m >= 0; });
  if (count == 0) return triangles.push_back(t);
  const auto turn = [&] { std::ranges::rotate(t, t.begin() + 1), std::ranges::rotate(middles, middles.begin() + 1); };
  if (count == 3) {
    const auto [a, b, c] = middles;  // of the edges 01, 12 and 20
    triangles.insert(triangles.end(), {{t[0], a, c}, {a, t[1], b}, {c, b, t[2]}, {a, b, c}});
  } else if (count == 2) {
    while (middles[2] >= 0) turn();
    triangles.insert(triangles.end(), {{middles[0], t[1], middles[1]}, {t[0], middles[0], middles[1]}, {t[0], middles[1], t[2]}});
  } else {
    while (middles[0] < 0) turn();
    triangles.insert(triangles.end(), {{t[0], middles[0], t[2]}, {middles[0], t[1], t[2]}});
  }
}

// Splits every triangle that the level's zero line crosses, and its neighbours so that no gap opens.
Surface Refined(const Surface& surface, const std::vector<float>& levels) {
  Surface result{surface.points, {}};
  Splits splits(result.points);
  const auto half = [](int, int) { return 0.5f; };
  for (const auto& [a, b, c] : surface.triangles) {
    const auto [low, high] = std::minmax({levels[std::size_t(a)], levels[std::size_t(b)], levels[std::size_t(c)]});
    if (low < 0 && high > 0) splits.At(a, b, half), splits.At(b, c, half), splits.At(c, a, half);
  }
  for (const Triangle& t : surface.triangles)
    AddDivided(result.triangles, t, {splits.Find(t[0], t[1]), splits.Find(t[1], t[2]), splits.Find(t[2], t[0])});
  return result;
}

}  // namespace

std::vector<Triangle> Triangulated(const std::vector<Quad>& quads) {
  std::vector<Triangle> triangles;
  for (const auto& [a, b, c, d] : quads) triangles.insert(triangles.end(), {{a, b, c}, {a, c, d}});
  return triangles;
}

Surface Surface::Cut(const Level& keep) const {
  const std::vector<float> levels = Levels(*this, keep);
  const auto level = [&](int i) { return levels[std::size_t(i)]; };
  const auto share = [&](int a, int b) { return std::clamp(level(a) / (level(a) - level(b) + 1e-12f), 0.0001f, 0.9999f); };
  Surface result{points, {}};
  Splits splits(result.points);
  for (Triangle t : triangles) {
    const auto inside = std::ranges::count_if(t, [&](int i) { return level(i) > 0; });
    if (inside == 3) result.triangles.push_back(t);
    if (inside == 0 || inside == 3) continue;
    while ((level(t[0]) > 0) != (inside == 1)) std::ranges::rotate(t, t.begin() + 1);  // the corner on its own comes first
    const int ab = splits.At(t[0], t[1], share), ac = splits.At(t[0], t[2], share);
    if (inside == 1) result.triangles.push_back({t[0], ab, ac});
    else result.triangles.insert(result.triangles.end(), {{ab, t[1], t[2]}, {ab, t[2], ac}});
  }
  return result.Compact();
}

Surface Surface::Carved(const Level& keep, int fine) const {
  Surface result = *this;
  for (int i = 0; i < fine; ++i) result = Refined(result, Levels(result, keep));
  return result.Cut(keep);
}

Surface Surface::Compact() const {
  std::vector<int> numbers(points.size(), -1);
  Surface result;
  for (const Triangle& t : triangles) {
    Triangle& copy = result.triangles.emplace_back(t);
    for (int& corner : copy) {
      int& number = numbers[std::size_t(corner)];
      if (number < 0) number = int(result.points.size()), result.points.push_back(points[std::size_t(corner)]);
      corner = number;
    }
  }
  return result;
}

Surface& Surface::Add(const Surface& other) {
  const int first = int(points.size());
  points.insert(points.end(), other.points.begin(), other.points.end());
  for (const auto& [a, b, c] : other.triangles) triangles.push_back({a + first, b + first, c + first});
  return *this;
}

std::vector<Vec3> Surface::Normals() const {
  std::vector<Vec3> places;
  for (const Point& point : points) places.push_back(point.position);
  return SmoothNormals(places, triangles);
}

void Surface::Move(const std::function<Vec3(const Point&)>& to) {
  for (Point& point : points) point.position = to(point);
}

void Surface::MoveOut(float by) {
  const std::vector<Vec3> normals = Normals();
  for (std::size_t i = 0; i < points.size(); ++i) points[i].position += normals[i] * by;
}

void Surface::FaceAlong(const std::function<Vec3(const Point&)>& out) {
  const std::vector<Vec3> normals = Normals();
  float sum = 0;
  for (std::size_t i = 0; i < points.size(); ++i) sum += Dot(normals[i], out(points[i]));
  if (sum >= 0) return;
  for (Triangle& t : triangles) std::swap(t[0], t[2]);
}

Surface Grid(std::vector<Point> points, int rows) {
  const int columns = int(points.size()) / rows;
  Surface result{std::move(points), {}};
  for (int row = 0; row + 1 < rows; ++row)
    for (int column = 0; column + 1 < columns; ++column) {
      const int a = row * columns + column, b = a + columns;
      result.triangles.insert(result.triangles.end(), {{a, b, b + 1}, {a, b + 1, a + 1}});
    }
  return result;
}
