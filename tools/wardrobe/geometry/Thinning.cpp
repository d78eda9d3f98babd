#include "wardrobe/geometry/Thinning.h"

#include <queue>

#include "wardrobe/geometry/Corners.h"
#include "wardrobe/geometry/Neighbours.h"

namespace {

// The squared distances from some planes, as a function of the place.
struct Quadric {
  double xx = 0, xy = 0, xz = 0, yy = 0, yz = 0, zz = 0, x = 0, y = 0, z = 0, one = 0;

  void AddPlane(Vec3 normal, Vec3 through, double weight) {
    const double a = normal.x, b = normal.y, c = normal.z, d = -double(Dot(normal, through));
    xx += a * a * weight, xy += a * b * weight, xz += a * c * weight, yy += b * b * weight, yz += b * c * weight, zz += c * c * weight;
    x += a * d * weight, y += b * d * weight, z += c * d * weight, one += d * d * weight;
  }
  Quadric& operator+=(const Quadric& o) {
    xx += o.xx, xy += o.xy, xz += o.xz, yy += o.yy, yz += o.yz, zz += o.zz, x += o.x, y += o.y, z += o.z, one += o.one;
    return *this;
  }
  double At(Vec3 p) const {
    const double a = p.x, b = p.y, c = p.z;
    return a * a * xx + b * b * yy + c * c * zz + 2 * (a * b * xy + a * c * xz + b * c * yz + a * x + b * y + c * z) + one;
  }
  double Weight() const { return xx + yy + zz; }
};

class Thinner {
 public:
  Thinner(const std::vector<Vec3>& places, const std::vector<Triangle>& triangles, const std::vector<bool>& keep)
      : places_(places), triangles_(triangles), quadrics_(places.size()), at_(places.size()), versions_(places.size()),
        twins_(places.size(), -1), fixed_(keep.empty() ? std::vector<bool>(places.size()) : keep) {
    std::erase_if(triangles_, [&](const Triangle& t) { return Normal(t).Length() < 1e-9f; });
    for (std::size_t i = 0; i < triangles_.size(); ++i)
      for (const int corner : triangles_[i]) at_[std::size_t(corner)].push_back(int(i));
    FindTwins();
    AddPlanes();
  }

  std::vector<Triangle> Run(std::size_t most, float farthest) {
    std::size_t left = triangles_.size();
    for (off_ = std::min(Unseen, farthest); left > most && off_ <= farthest; off_ *= 1.5f) left = DrawWhatIsNear(left, most);
    std::erase_if(triangles_, [](const Triangle& t) { return t[0] < 0; });
    return std::move(triangles_);
  }

 private:
  struct Offered {
    double cost;
    int from, to;
    std::int64_t version;
    bool operator<(const Offered& o) const { return std::tie(cost, from, to) > std::tie(o.cost, o.from, o.to); }  // the least on top
  };

  Vec3 At(int point) const { return places_[std::size_t(point)]; }
  Vec3 Normal(const Triangle& t) const { return Cross(At(t[1]) - At(t[0]), At(t[2]) - At(t[0])); }

  // How many triangles are left then.
  std::size_t DrawWhatIsNear(std::size_t left, std::size_t most) {
    offers_ = {};
    for (std::size_t point = 0; point < places_.size(); ++point) Offer(int(point));
    while (left > most && !offers_.empty()) {
      const Offered offer = offers_.top();
      offers_.pop();
      const int twin = TwinOf(offer.from), goal = TwinOf(offer.to);
      if (offer.version != Version(offer.from, offer.to) || !CanDraw(offer.from, offer.to) || (twin >= 0 && !CanDraw(twin, goal))) continue;
      left -= Draw(offer.from, offer.to);
      if (twin >= 0) left -= Draw(twin, goal);
    }
    return left;
  }

  // Points on both sides of a seam go the same way, or it would open. Where more than two meet, they stay.
  void FindTwins() {
    const std::vector<int> same = SamePlaces(places_);
    std::vector<std::vector<int>> groups(places_.size());
    for (std::size_t i = 0; i < places_.size(); ++i)
      if (!at_[i].empty()) groups[std::size_t(same[i])].push_back(int(i));
    for (const std::vector<int>& group : groups) {
      if (group.size() == 2) twins_[std::size_t(group[0])] = group[1], twins_[std::size_t(group[1])] = group[0];
      const bool isFixed = group.size() > 2 || std::ranges::any_of(group, [&](int point) { return fixed_[std::size_t(point)]; });
      for (const int point : group) fixed_[std::size_t(point)] = isFixed;
    }
  }
  int TwinOf(int point) const { return twins_[std::size_t(point)]; }

  // Triangles around a point that have the other one too.
  int Shared(int a, int b) const {
    return int(std::ranges::count_if(at_[std::size_t(a)], [&](int t) { return std::ranges::count(triangles_[std::size_t(t)], b) > 0; }));
  }

  bool IsSeam(int a, int b) const { return TwinOf(a) >= 0 && TwinOf(b) >= 0 && Shared(TwinOf(a), TwinOf(b)) > 0; }

  void AddPlanes() {
    for (const Triangle& t : triangles_) {
      const Vec3 normal = Normal(t);
      const float area = normal.Length();
      for (const int corner : t) quadrics_[std::size_t(corner)].AddPlane(normal / area, At(t[0]), area);
      for (std::size_t i = 0; i < 3; ++i) {
        const int a = t[i], b = t[(i + 1) % 3];
        if (Shared(a, b) != 1 || IsSeam(a, b)) continue;  // a wall stands on each rim
        const Vec3 along = At(b) - At(a), wall = Unit(Cross(along, normal / area));
        for (const int end : {a, b}) quadrics_[std::size_t(end)].AddPlane(wall, At(a), double(Dot(along, along)) * 8);
      }
    }
  }

  std::vector<int> Around(int point) const {
    std::vector<int> others;
    for (const int t : at_[std::size_t(point)])
      for (const int corner : triangles_[std::size_t(t)])
        if (corner != point) others.push_back(corner);
    std::ranges::sort(others);
    others.erase(std::ranges::unique(others).begin(), others.end());
    return others;
  }

  void Offer(int point) {
    for (const int other : Around(point)) {
      Offer(point, other);
      Offer(other, point);
    }
  }

  void Offer(int from, int to) {
    const int twin = TwinOf(from), goal = TwinOf(to);
    if (fixed_[std::size_t(from)] || (twin >= 0 && goal < 0)) return;
    Quadric both = quadrics_[std::size_t(from)];
    both += quadrics_[std::size_t(to)];
    if (twin >= 0) both += quadrics_[std::size_t(twin)], both += quadrics_[std::size_t(goal)];
    const double cost = both.At(At(to));
    if (cost >= double(off_) * off_ * both.Weight()) return;
    const Vec3 way = At(to) - At(from);
    offers_.push({cost + 1e-5 * Square(Dot(way, way)), from, to, Version(from, to)});
  }

  // Another one than at the time of the offer: something has changed around them.
  std::int64_t Version(int from, int to) const {
    const auto of = [&](int point) { return versions_[std::size_t(point)]; };
    return of(from) + of(to) + (TwinOf(from) < 0 ? 0 : of(TwinOf(from)) + of(TwinOf(to)));
  }

  bool CanDraw(int from, int to) const {
    const std::vector<int> mine = Around(from), theirs = Around(to);
    const int uses = Shared(from, to);
    if (uses == 0 || uses > 2) return false;
    int rims = 0, common = 0;
    for (const int other : mine) {
      const int shared = Shared(from, other);
      if (shared > 2) return false;
      rims += shared == 1;
      common += std::ranges::binary_search(theirs, other);
    }
    if (common != uses || (rims != 0 && (rims != 2 || uses != 1))) return false;
    return std::ranges::all_of(at_[std::size_t(from)], [&](int t) { return StaysUpright(triangles_[std::size_t(t)], from, to); });
  }

  bool StaysUpright(const Triangle& t, int from, int to) const {
    if (std::ranges::count(t, to) > 0) return true;
    Triangle moved = t;
    std::ranges::replace(moved, from, to);
    const Vec3 before = Normal(t), after = Normal(moved);
    return Dot(before, after) >= .25f * before.Length() * after.Length();
  }

  std::size_t Draw(int from, int to) {
    std::size_t gone = 0;
    for (const int number : at_[std::size_t(from)]) {
      Triangle& t = triangles_[std::size_t(number)];
      if (std::ranges::count(t, to) > 0) {
        for (const int corner : t)
          if (corner != from) std::erase(at_[std::size_t(corner)], number);
        t = {-1, -1, -1};
        ++gone;
      } else {
        std::ranges::replace(t, from, to);
        at_[std::size_t(to)].push_back(number);
      }
    }
    at_[std::size_t(from)].clear();
    quadrics_[std::size_t(to)] += quadrics_[std::size_t(from)];
    ++versions_[std::size_t(from)], ++versions_[std::size_t(to)];
    Offer(to);
    return gone;
  }

  const std::vector<Vec3>& places_;
  std::vector<Triangle> triangles_;
  float off_ = 0;  // how far the surface may move at the moment
  std::vector<Quadric> quadrics_;
  std::vector<std::vector<int>> at_;  // the triangles of each point
  std::vector<std::int64_t> versions_;
  std::vector<int> twins_;  // on the other side of a seam; -1: none
  std::vector<bool> fixed_;
  std::priority_queue<Offered> offers_;
};

}  // namespace

std::vector<Triangle> Thinned(const std::vector<Vec3>& places, const std::vector<Triangle>& triangles, std::size_t most,
                              const std::vector<bool>& keep, float off) {
  return triangles.size() <= most ? triangles : Thinner(places, triangles, keep).Run(most, off);
}

std::vector<int> PackingOrder(const std::vector<Triangle>& triangles, std::size_t pointCount) {
  const Neighbours neighbours(triangles, pointCount);
  std::vector<bool> isPlaced(pointCount);
  std::vector<int> order;
  for (std::size_t start = 0; start < pointCount; ++start) {
    if (isPlaced[start]) continue;
    isPlaced[start] = true;
    order.push_back(int(start));
    for (std::size_t next = order.size() - 1; next < order.size(); ++next)
      for (const int other : neighbours.Of(order[next]))
        if (!isPlaced[std::size_t(other)]) isPlaced[std::size_t(other)] = true, order.push_back(other);
  }
  return order;
}
