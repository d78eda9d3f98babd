#include "engine/data/Trimmings.h"

#include <algorithm>

#include "engine/data/Merging.h"

namespace {

constexpr float Reach = 0.025f;  // what lies farther off goes its own way
constexpr float Least = 0.1f;    // square metres of cloth

std::size_t At(int i) { return std::size_t(i); }

float AreaOf(Vec3 a, Vec3 b, Vec3 c) { return Cross(b - a, c - a).Length() / 2; }

// About the nearest point of a triangle, as shares of its corners.
std::array<float, 3> SharesOf(Vec3 place, Vec3 a, Vec3 b, Vec3 c) {
  const Vec3 normal = Cross(b - a, c - a), way = place - a;
  const float all = std::max(Dot(normal, normal), 1e-20f);
  const float second = std::max(Dot(Cross(way, c - a), normal) / all, 0.f), third = std::max(Dot(Cross(b - a, way), normal) / all, 0.f);
  const float first = std::max(1 - second - third, 0.f), sum = first + second + third;
  return {first / sum, second / sum, third / sum};
}

// What hangs together, each part by the number of one of its vertices.
std::vector<int> PartsOf(const std::vector<Vec3>& places, const std::vector<int>& corners) {
  std::vector<int> parts = FirstThere(places);
  const auto partOf = [&](int vertex) {
    while (parts[At(vertex)] != vertex) vertex = parts[At(vertex)] = parts[At(parts[At(vertex)])];
    return vertex;
  };
  for (std::size_t i = 0; i < corners.size(); ++i) parts[At(partOf(corners[i]))] = partOf(corners[i / 3 * 3]);
  for (int& part : parts) part = partOf(part);
  return parts;
}

// The triangles of cloth, by height.
class Cloth {
 public:
  explicit Cloth(const std::vector<Vec3>& places) : places_(places), rows_(80) {}

  void Add(const std::array<int, 3>& corners) {
    const Vec3 a = places_[At(corners[0])], b = places_[At(corners[1])], c = places_[At(corners[2])];
    const Vec3 low(std::min({a.x, b.x, c.x}), std::min({a.y, b.y, c.y}), std::min({a.z, b.z, c.z})),
        high(std::max({a.x, b.x, c.x}), std::max({a.y, b.y, c.y}), std::max({a.z, b.z, c.z}));
    for (int row = RowOf(low.y - Reach); row <= RowOf(high.y + Reach); ++row) rows_[At(row)].push_back(int(boxes_.size()));
    boxes_.push_back({corners, low, high});
  }

  // Where the place lies on it; false when there is none near.
  bool Find(Vec3 place, std::array<int, 3>& below, std::array<float, 3>& shares) const {
    float least = Reach;
    for (const int i : rows_[At(RowOf(place.y))]) {
      const auto& [corners, low, high] = boxes_[At(i)];
      const auto isBeside = [&](float at, float from, float to) { return at < from - least || at > to + least; };
      if (isBeside(place.x, low.x, high.x) || isBeside(place.y, low.y, high.y) || isBeside(place.z, low.z, high.z)) continue;
      const Vec3 a = places_[At(corners[0])], b = places_[At(corners[1])], c = places_[At(corners[2])];
      const auto near = SharesOf(place, a, b, c);
      const float distance = (a * near[0] + b * near[1] + c * near[2] - place).Length();
      if (distance < least) least = distance, below = corners, shares = near;
    }
    return least < Reach;
  }

 private:
  struct Box {
    std::array<int, 3> corners;
    Vec3 low, high;
  };
  int RowOf(float y) const { return y > 0 ? int(std::min(y / Reach, float(rows_.size() - 1))) : 0; }

  const std::vector<Vec3>& places_;
  std::vector<Box> boxes_;
  std::vector<std::vector<int>> rows_;
};

// Large parts, by their numbers. Jewels, hair and feathers have no cloth.
std::vector<bool> ClothAmong(const std::vector<int>& parts, const std::vector<Vec3>& places, const std::vector<int>& corners) {
  std::vector<float> areas(places.size());
  float whole = 0, largest = 0;
  for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
    const float area = AreaOf(places[At(corners[i])], places[At(corners[i + 1])], places[At(corners[i + 2])]);
    float& own = areas[At(parts[At(corners[i])])];
    largest = std::max(largest, own += area), whole += area;
  }
  std::vector<bool> isCloth(places.size());
  if (largest > std::max(Least, whole / 4))
    std::transform(areas.begin(), areas.end(), isCloth.begin(), [&](float area) { return area > largest / 10; });
  return isCloth;
}

}  // namespace

Trimmings::Trimmings(const std::vector<Vec3>& places, const std::vector<int>& corners) {
  const std::vector<int> parts = PartsOf(places, corners);
  std::vector<bool> isFree = ClothAmong(parts, places, corners);  // and soon the parts that stand off somewhere
  Cloth cloth(places);
  for (std::size_t i = 0; i + 2 < corners.size(); i += 3)
    if (isFree[At(parts[At(corners[i])])]) cloth.Add({corners[i], corners[i + 1], corners[i + 2]});
  for (int vertex = 0; vertex < int(places.size()); ++vertex) {
    const std::size_t part = At(parts[At(vertex)]);
    if (isFree[part]) continue;
    Point point{vertex, {}, {}};
    if (cloth.Find(places[At(vertex)], point.below, point.shares)) points_.push_back(point);
    else isFree[part] = true;
  }
  std::erase_if(points_, [&](const Point& point) { return isFree[At(parts[At(point.vertex)])]; });
}

void Trimmings::Follow(const std::vector<Vec3>& before, std::vector<Vec3>& places) const {
  for (const auto& [vertex, below, shares] : points_) {
    Vec3 way;
    for (std::size_t i = 0; i < 3; ++i) way += (places[At(below[i])] - before[At(below[i])]) * shares[i];
    Vec3& place = places[At(vertex)];
    if (way.Length() < (place - before[At(vertex)]).Length()) place = before[At(vertex)] + way;
  }
}
