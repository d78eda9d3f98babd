#include "wardrobe/geometry/Subdivision.h"

#include <algorithm>
#include <map>

namespace {

using Shares = std::vector<std::pair<int, float>>;

void Add(Shares& to, const Shares& from, float share) {
  for (const auto& [point, part] : from) {
    const auto known = std::ranges::find(to, point, &std::pair<int, float>::first);
    if (known != to.end()) known->second += part * share;
    else to.push_back({point, part * share});
  }
}

struct Side {
  Edge ends;
  std::vector<int> faces;
  bool IsBorder() const { return faces.size() == 1; }
  Shares Middle() const { return {{ends[0], .5f}, {ends[1], .5f}}; }
};

// Which sides and quads meet where.
struct Net {
  std::vector<Shares> faces;  // their middles
  std::vector<Side> sides;
  std::vector<Quad> sidesOf;  // each quad
  std::vector<std::vector<int>> facesAt, sidesAt;  // each point

  Net(const std::vector<Quad>& quads, std::size_t pointCount) : facesAt(pointCount), sidesAt(pointCount) {
    for (const Quad& quad : quads) {
      const int face = int(faces.size());
      faces.push_back({{quad[0], .25f}, {quad[1], .25f}, {quad[2], .25f}, {quad[3], .25f}});
      for (const int corner : quad) facesAt[std::size_t(corner)].push_back(face);
      Quad& own = sidesOf.emplace_back();
      for (std::size_t i = 0; i < 4; ++i) own[i] = SideOf(quad[i], quad[(i + 1) % 4], face);
    }
  }

  Shares Point(int point) const {
    const auto& around = sidesAt[std::size_t(point)];
    const float n = float(facesAt[std::size_t(point)].size());
    const bool isBorder = std::ranges::any_of(around, [&](int i) { return sides[std::size_t(i)].IsBorder(); });
    Shares shares;
    Add(shares, {{point, 1}}, n == 0 ? 1 : isBorder ? .5f : (n - 3) / n);
    for (const int i : around) {
      const Side& side = sides[std::size_t(i)];
      if (!isBorder) Add(shares, side.Middle(), 2 / (n * n));
      else if (side.IsBorder()) Add(shares, side.Middle(), .25f);
    }
    if (isBorder) return shares;
    for (const int face : facesAt[std::size_t(point)]) Add(shares, faces[std::size_t(face)], 1 / (n * n));
    return shares;
  }

  Shares OnSide(const Side& side) const {
    if (side.IsBorder()) return side.Middle();
    Shares shares;
    Add(shares, side.Middle(), .5f);
    for (const int face : side.faces) Add(shares, faces[std::size_t(face)], .5f / float(side.faces.size()));
    return shares;
  }

 private:
  int SideOf(int a, int b, int face) {
    const auto [place, isNew] = numbers_.try_emplace({std::min(a, b), std::max(a, b)}, int(sides.size()));
    if (isNew) {
      sides.push_back({place->first, {}});
      for (const int end : {a, b}) sidesAt[std::size_t(end)].push_back(place->second);
    }
    sides[std::size_t(place->second)].faces.push_back(face);
    return place->second;
  }

  std::map<Edge, int> numbers_;
};

}  // namespace

Subdivision::Subdivision(const std::vector<Quad>& quads, int pointCount) {
  const Net net(quads, std::size_t(pointCount));
  for (int point = 0; point < pointCount; ++point) shares_.push_back(net.Point(point));
  for (const Side& side : net.sides) shares_.push_back(net.OnSide(side));
  shares_.insert(shares_.end(), net.faces.begin(), net.faces.end());
  const int firstSide = pointCount, firstFace = pointCount + int(net.sides.size());
  for (std::size_t face = 0; face < quads.size(); ++face)
    for (std::size_t i = 0; i < 4; ++i)
      quads_.push_back(
          {quads[face][i], firstSide + net.sidesOf[face][i], firstFace + int(face), firstSide + net.sidesOf[face][(i + 3) % 4]});
}
