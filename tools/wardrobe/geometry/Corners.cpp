#include "wardrobe/geometry/Corners.h"

#include <algorithm>
#include <unordered_map>

std::vector<int> SamePlaces(std::span<const Vec3> places) {
  std::unordered_map<std::uint64_t, int> numbers;
  std::vector<int> result;
  result.reserve(places.size());
  for (const Vec3& p : places) {
    const auto part = [](float v) { return std::uint64_t(std::int64_t(std::lround(v * 5000)) & 0x1FFFFF); };
    result.push_back(numbers.try_emplace(part(p.x) << 42 | part(p.y) << 21 | part(p.z), int(numbers.size())).first->second);
  }
  return result;
}

std::vector<Vec3> SmoothNormals(std::span<const Vec3> places, std::span<const Triangle> triangles) {
  const std::vector<int> same = SamePlaces(places);
  std::vector<Vec3> sums(places.size()), normals;
  const auto at = [&](int i) { return places[std::size_t(i)]; };
  for (const Triangle& t : triangles) {
    const Vec3 normal = Cross(at(t[1]) - at(t[0]), at(t[2]) - at(t[0]));
    for (const int corner : t) sums[std::size_t(same[std::size_t(corner)])] += normal;
  }
  for (const int number : same) normals.push_back(Unit(sums[std::size_t(number)]));
  return normals;
}

std::vector<Edge> Surface::Border() const {
  std::vector<Vec3> places;
  for (const Point& point : points) places.push_back(point.position);
  const std::vector<int> same = SamePlaces(places);
  const auto key = [&](int a, int b) {
    const auto [low, high] = std::minmax(same[std::size_t(a)], same[std::size_t(b)]);
    return std::uint64_t(low) << 32 | std::uint64_t(high);
  };
  std::unordered_map<std::uint64_t, int> uses;
  for (const auto& [a, b, c] : triangles) ++uses[key(a, b)], ++uses[key(b, c)], ++uses[key(c, a)];
  std::vector<Edge> border;
  for (const auto& [a, b, c] : triangles)
    for (const Edge edge : {Edge{a, b}, Edge{b, c}, Edge{c, a}})
      if (uses[key(edge[0], edge[1])] == 1) border.push_back(edge);
  return border;
}

Surface Surface::Hemmed(float depth, const Level& where) const {
  const std::vector<Vec3> normals = Normals();
  Surface result = *this;
  std::unordered_map<int, int> rims;  // the upper one of two new points
  const auto rim = [&](int corner) {
    const auto [place, isNew] = rims.try_emplace(corner, int(result.points.size()));
    if (isNew)
      for (const float out : {0.002f, -depth}) {
        result.points.push_back(points[std::size_t(corner)]);
        result.points.back().position += normals[std::size_t(corner)] * out;
      }
    return place->second;
  };
  for (const auto& [from, to] : Border()) {
    if (where && where(points[std::size_t(from)]) <= 0) continue;
    const int a = rim(from), b = rim(to);
    result.triangles.insert(result.triangles.end(), {{b, a, a + 1}, {b, a + 1, b + 1}});
  }
  return result;
}
