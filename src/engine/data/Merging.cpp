#include "engine/data/Merging.h"

#include <numeric>
#include <optional>
#include <unordered_map>

#include "engine/data/Mesh.h"

namespace {

constexpr float Finest = 0.00024f;    // in units of the mesh, which are metres for most
constexpr float MostBent = 0.15f;     // how differently two vertices may hang on their bones, or stripes get a jag at her hips
constexpr float LeastAlike = 0.8f;    // two normals, or the rim of a hem would shade all of it
constexpr std::size_t MostAround = 24;  // triangles at one point that is looked at
constexpr float Never = 1e9f;
constexpr int Rounds = 4;             // for each level

std::size_t At(int i) { return std::size_t(i); }

// How much of a vertex hangs on other bones than the other one.
float Difference(const BoneWeight& a, const BoneWeight& b) {
  float sum = 0;
  for (std::size_t i = 0; i < 4; ++i) {
    float theirs = 0;
    for (std::size_t k = 0; k < 4; ++k)
      if (b.bones[k] == a.bones[i]) theirs += b.weights[k];
    sum += std::max(0.f, a.weights[i] - theirs);
  }
  return sum;
}

}  // namespace

std::vector<int> FirstThere(const std::vector<Vec3>& places) {
  const auto hash = [](const Vec3& p) { return std::hash<float>()(p.x) * 31 + std::hash<float>()(p.y) * 17 + std::hash<float>()(p.z); };
  std::unordered_map<Vec3, int, decltype(hash)> known(places.size(), hash);
  std::vector<int> first;
  first.reserve(places.size());
  for (const Vec3& place : places) first.push_back(known.try_emplace(place, int(first.size())).first->second);
  return first;
}

class Merger {
 public:
  Merger(const std::vector<Vec3>& places, const std::vector<int>& corners, const std::vector<Vec3>& normals,
         const std::vector<BoneWeight>& weights, std::vector<Merging::Vertex>& vertices)
      : places_(places), normals_(normals), weights_(weights), corners_(corners), vertices_(vertices),
        moved_(places.size()), needed_(places.size()) {}

  void Run() {
    for (level_ = 1; level_ < Merging::Levels; ++level_)
      for (int round = 0; round < Rounds && MergeSome(); ++round) {}
    for (Merging::Vertex& vertex : vertices_) {  // one that had no triangle left when its place went follows the first one there
      const Merging::Vertex& first = vertices_[At(vertex.place)];
      if (vertex.level == Merging::Levels) vertex.into = first.into, vertex.level = first.level;
    }
  }

 private:
  // A triangle at a point: its corner there and the two others, in order.
  struct Corner {
    int own, next, last, nextPoint, lastPoint;
    Vec3 normal;
  };

  Vec3 Place(int vertex) const { return places_[At(vertex)]; }
  int Point(int vertex) const { return vertices_[At(vertex)].place; }

  // Of points that are no neighbours, so that none depends on what becomes of another. False when it isn't worth going on.
  bool MergeSome() {
    DropFlat();
    FindTriangles();
    isSettled_.assign(places_.size(), false);
    std::size_t merged = 0;
    for (int point = 0; point < int(places_.size()); ++point)
      if (!isSettled_[At(point)] && needed_[At(point)] < Merging::OffAt(level_) && Merge(point)) ++merged;
    return merged * 100 > corners_.size();
  }

  void FindTriangles() {
    firsts_.assign(places_.size() + 1, 0);
    for (const int corner : corners_) ++firsts_[At(Point(corner)) + 1];
    std::partial_sum(firsts_.begin(), firsts_.end(), firsts_.begin());
    around_.resize(corners_.size());
    std::vector<int> next(firsts_.begin(), firsts_.end() - 1);
    for (std::size_t i = 0; i < corners_.size(); ++i) around_[At(next[At(Point(corners_[i]))]++)] = int(i);
  }

  void DropFlat() {
    std::size_t left = 0;
    for (std::size_t i = 0; i + 2 < corners_.size(); i += 3) {
      const int a = vertices_[At(corners_[i])].into, b = vertices_[At(corners_[i + 1])].into, c = vertices_[At(corners_[i + 2])].into;
      if (Point(a) == Point(b) || Point(b) == Point(c) || Point(c) == Point(a)) continue;
      corners_[left] = a, corners_[left + 1] = b, corners_[left + 2] = c;
      left += 3;
    }
    corners_.resize(left);
  }

  Corner CornerAt(int i) const {
    const int first = i / 3 * 3, own = corners_[At(i)], next = corners_[At(first + (i + 1) % 3)], last = corners_[At(first + (i + 2) % 3)];
    const Vec3 normal = Cross(Place(next) - Place(own), Place(last) - Place(own));
    return {own, next, last, Point(next), Point(last), normal / std::max(normal.Length(), 1e-20f)};  // triangles may be tiny
  }

  bool Merge(int point) {
    const int first = firsts_[At(point)], end = firsts_[At(point) + 1];
    needed_[At(point)] = Never;
    if (first == end || At(end - first) > MostAround) return false;
    ring_.clear();
    for (int i = first; i < end; ++i) ring_.push_back(CornerAt(around_[At(i)]));
    if (!IsClosed()) return false;
    int best = -1;
    float least = Never;
    for (const Corner& corner : ring_)
      if (const auto by = MovedBy(corner.nextPoint); by && *by < least && CanGo(corner.nextPoint)) least = *by, best = corner.nextPoint;
    const float moved = needed_[At(point)] = moved_[At(point)] + least;
    if (moved >= Merging::OffAt(level_) || !ShareTwo(best)) return false;
    moved_[At(best)] = std::max(moved_[At(best)], moved);
    const auto go = [&](int vertex, int into) { vertices_[At(vertex)].into = into, vertices_[At(vertex)].level = level_; };
    go(point, Partner(ring_.front().own, best));
    for (const Corner& corner : ring_) {
      go(corner.own, Partner(corner.own, best));
      isSettled_[At(corner.nextPoint)] = true;
      needed_[At(corner.nextPoint)] = 0;  // has other neighbours now
    }
    return true;
  }

  // Each neighbour comes once before and once behind the point.
  bool IsClosed() const {
    return std::ranges::all_of(ring_, [&](const Corner& corner) {
      return std::ranges::count(ring_, corner.nextPoint, &Corner::lastPoint) == 1 &&
             std::ranges::count(ring_, corner.nextPoint, &Corner::nextPoint) == 1;
    });
  }

  // With more neighbours in common, triangles would come to lie on one another.
  bool ShareTwo(int point) const {
    return std::ranges::count_if(ring_, [&](const Corner& corner) {
      const int other = corner.nextPoint;
      return other != point && (HasNeighbour(other, point) || HasNeighbour(point, other));
    }) == 2;
  }
  // By the triangles that the first had before this round.
  bool HasNeighbour(int point, int other) const {
    return std::any_of(around_.begin() + firsts_[At(point)], around_.begin() + firsts_[At(point) + 1], [&](int i) {
      const auto first = corners_.begin() + i / 3 * 3;
      return std::any_of(first, first + 3, [&](int corner) { return Point(vertices_[At(corner)].into) == other; });
    });
  }

  // How far the surface moves with the point; none when it would fold.
  std::optional<float> MovedBy(int point) const {
    const Vec3 to = Place(point), way = to - Place(ring_.front().own);
    float most = 0;
    for (const Corner& corner : ring_) {
      most = std::max(most, std::abs(Dot(corner.normal, way)));
      if (corner.nextPoint == point || corner.lastPoint == point) continue;
      const Vec3 then = Cross(Place(corner.next) - to, Place(corner.last) - to);
      const float same = Dot(corner.normal, then);
      if (same <= 0 || same * same < 0.06f * Dot(then, then)) return std::nullopt;
    }
    return most;
  }

  // Both sides of a seam go the same way, each into its own neighbour. None where a seam ends, which would leave one side without.
  int Partner(int vertex, int point) const {
    int partner = -1;
    for (const Corner& corner : ring_) {
      if (corner.own != vertex || (corner.nextPoint != point && corner.lastPoint != point)) continue;
      const int other = corner.nextPoint == point ? corner.next : corner.last;
      if (partner >= 0 && partner != other) return -1;
      partner = other;
    }
    return partner;
  }

  bool CanGo(int point) const {
    return std::ranges::all_of(ring_, [&](const Corner& corner) {
      const int partner = Partner(corner.own, point);
      return partner >= 0 && AreAlike(corner.own, partner);
    });
  }
  bool AreAlike(int a, int b) const {
    return (normals_.size() < places_.size() || Dot(normals_[At(a)], normals_[At(b)]) > LeastAlike) &&
           (weights_.size() < places_.size() || Difference(weights_[At(a)], weights_[At(b)]) < MostBent);
  }

  const std::vector<Vec3>&places_, &normals_;
  const std::vector<BoneWeight>& weights_;
  std::vector<int> corners_;
  std::vector<Merging::Vertex>& vertices_;
  int level_ = 1;
  std::vector<float> moved_;          // how far the surface has moved already, at each point
  std::vector<float> needed_;         // and how far it would have to be allowed to, for that point to go; 0 when nobody knows
  std::vector<int> firsts_, around_;  // the corners at each point, one point after the other
  std::vector<bool> isSettled_;       // for this round
  std::vector<Corner> ring_;          // around the point that is looked at
};

Merging::Merging(const std::vector<Vec3>& places, const std::vector<int>& corners, const std::vector<Vec3>& normals,
                 const std::vector<BoneWeight>& weights) {
  vertices_.reserve(places.size());
  for (const int first : FirstThere(places))
    vertices_.push_back({.into = int(vertices_.size()), .place = first, .rest = places[At(first)]});
  for (const int corner : corners) ++vertices_[At(vertices_[At(corner)].place)].triangles;
  Merger(places, corners, normals, weights, vertices_).Run();
}

float Merging::OffAt(int level) { return level == 0 ? 0 : Finest * float(1 << level); }

int Merging::LevelFor(float off) {
  int level = 0;
  while (level + 1 < Levels && OffAt(level + 1) <= off) ++level;
  return level;
}

std::vector<int> Merging::Coarser(const std::vector<int>& corners, int level, const std::vector<Vec3>& places) const {
  std::vector<bool> stays = Staying(corners, level, places);
  std::vector<int> left;
  while (!Merge(corners, places, stays, left)) {}
  return left;
}

// Those that are needed still, at the rim of what is shown, or where the surface has been bent: each by the first one in its place.
std::vector<bool> Merging::Staying(const std::vector<int>& corners, int level, const std::vector<Vec3>& places) const {
  std::vector<int> shown(vertices_.size());
  for (const int corner : corners) ++shown[At(PlaceOf(corner))];
  const auto way = [&](int vertex) { return places[At(vertex)] - vertices_[At(vertex)].rest; };
  std::vector<bool> stays(vertices_.size());
  for (const Vertex& vertex : vertices_)
    if (vertex.level > level || shown[At(vertex.place)] != vertices_[At(vertex.place)].triangles ||
        (way(vertex.place) - way(vertex.into)).Length() > OffAt(level))
      stays[At(vertex.place)] = true;
  return stays;
}

// Beside one that stays, a triangle may turn over. False when one does: then its corners stay, too, and others may turn over.
bool Merging::Merge(const std::vector<int>& corners, const std::vector<Vec3>& places, std::vector<bool>& stays,
                    std::vector<int>& left) const {
  const auto goal = [&](int vertex) {
    while (!stays[At(PlaceOf(vertex))]) vertex = vertices_[At(vertex)].into;
    return vertex;
  };
  const auto normal = [&](int a, int b, int c) { return Cross(places[At(b)] - places[At(a)], places[At(c)] - places[At(a)]); };
  bool isWhole = true;
  left.clear();
  for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
    const int *own = &corners[i], a = goal(own[0]), b = goal(own[1]), c = goal(own[2]);
    if (PlaceOf(a) == PlaceOf(b) || PlaceOf(b) == PlaceOf(c) || PlaceOf(c) == PlaceOf(a)) continue;
    left.insert(left.end(), {a, b, c});
    if (Dot(normal(a, b, c), normal(own[0], own[1], own[2])) >= 0) continue;
    for (int k = 0; k < 3; ++k)
      if (!stays[At(PlaceOf(own[k]))]) stays[At(PlaceOf(own[k]))] = true, isWhole = false;
  }
  return isWhole;
}
