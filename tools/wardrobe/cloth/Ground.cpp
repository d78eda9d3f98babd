#include "wardrobe/cloth/Ground.h"

#include "wardrobe/cloth/Cutting.h"

Ground::Ground(const Surface& cloth, Axis axis) : cloth_(cloth), axis_(std::move(axis)), normals_(cloth.Normals()) {
  for (const Triangle& t : cloth_.triangles) {
    Flat& flat = flats_.emplace_back();
    for (std::size_t i = 0; i < 3; ++i) {
      const Vec3 p = cloth_.points[std::size_t(t[i])].position, out = p - axis_(p.y);
      float angle = std::atan2(out.x, out.z);
      if (i > 0) angle -= 2 * Pi * std::round((angle - flat.corners[0].x) / (2 * Pi));  // none runs across the back
      flat.corners[i] = {angle, p.y};
      flat.radii[i] = std::hypot(out.x, out.z);
    }
  }
}

int Ground::PointNear(Vec2 place) const {
  const auto distance = [&](const Point& point) {
    const Vec3 out = point.position - axis_(point.position.y);
    const float turn = std::remainder(std::atan2(out.x, out.z) - place.x, 2 * Pi);
    return std::hypot(turn * std::hypot(out.x, out.z), point.position.y - place.y);
  };
  return int(std::ranges::min_element(cloth_.points, {}, distance) - cloth_.points.begin());
}

Ground::Spot Ground::At(Vec2 place, float lift) const {
  float farthest = 0;
  std::array<float, 3> shares{1, 0, 0};
  Triangle on{};
  for (std::size_t i = 0; i < flats_.size(); ++i) {
    const auto& [a, b, c] = flats_[i].corners;
    const Vec2 p(place.x - 2 * Pi * std::round((place.x - a.x) / (2 * Pi)), place.y), u = b - a, v = c - a, d = p - a;
    const float area = u.x * v.y - u.y * v.x, s = (d.x * v.y - d.y * v.x) / area, t = (u.x * d.y - u.y * d.x) / area;
    if (!(s >= -.001f && t >= -.001f && s + t <= 1.002f)) continue;
    const auto& radii = flats_[i].radii;
    const float radius = radii[0] * (1 - s - t) + radii[1] * s + radii[2] * t;
    if (radius > farthest) farthest = radius, shares = {1 - s - t, s, t}, on = cloth_.triangles[i];
  }
  if (farthest == 0) on.fill(PointNear(place));
  Spot spot;
  for (std::size_t i = 0; i < 3; ++i) {
    const Point& corner = cloth_.points[std::size_t(on[i])];
    spot.position += corner.position * shares[i];
    spot.normal += normals_[std::size_t(on[i])] * shares[i];
    spot.weights.Add(corner.weights, shares[i]);
  }
  spot.normal = Unit(spot.normal);
  spot.position += spot.normal * lift;
  return spot;
}

namespace {

// Rows of points, each row around or across one place of a line.
Surface Along(const std::vector<Ground::Spot>& spots, const std::vector<Vec2>& outline) {  // of sideways and out
  std::vector<Point> points;
  float length = 0;
  for (std::size_t i = 0; i < spots.size(); ++i) {
    const Vec3 before = spots[i > 0 ? i - 1 : 0].position, after = spots[std::min(i + 1, spots.size() - 1)].position;
    const auto& [position, out, weights] = spots[i];
    if (i > 0) length += (position - before).Length();
    const Vec3 side = Unit(Cross(after - before, out));
    for (const Vec2 at : outline)
      points.push_back({.position = position + side * at.x + out * at.y, .skin = position, .uv = {at.x, length}, .weights = weights});
  }
  Surface strip = Grid(std::move(points), int(spots.size()));
  std::size_t i = 0;
  strip.FaceAlong([&](const Point&) { return spots[i++ / outline.size()].normal; });
  return strip;
}

}  // namespace

Surface Ground::Seam(const Line& line, float radius, float lift) const {
  std::vector<Spot> spots;
  for (const Vec2 place : line) spots.push_back(At(place, lift));
  return Along(spots, {{-radius, -.04f}, {-radius * .7f, radius * .7f}, {radius * .7f, radius * .7f}, {radius, -.04f}});
}

Surface Ground::Strap(const Line& line, float width, float thick) const {
  std::vector<Spot> spots;
  for (const Vec2 place : line) spots.push_back(At(place));
  const float half = width / 2;
  return Along(spots,
               {{-half, -.01f}, {-half, thick * .7f}, {-half * .85f, thick}, {half * .85f, thick}, {half, thick * .7f}, {half, -.01f}});
}

Surface Ground::Patch(const std::function<Vec2(float, float)>& place, int columns, int rows, float lift) const {
  std::vector<Point> points;
  std::vector<Vec3> out;
  for (int row = -1; row <= rows; ++row)  // the first and the last of each are the edge once more, sunk into the cloth
    for (int column = -1; column <= columns; ++column) {
      const int x = std::clamp(column, 0, columns - 1), y = std::clamp(row, 0, rows - 1);
      const bool isSunk = x != column || y != row, isEdge = x == 0 || y == 0 || x + 1 == columns || y + 1 == rows;
      const Vec2 at = place(float(x) / float(columns - 1), float(y) / float(rows - 1));
      const Spot spot = At(at, isSunk ? -.02f : isEdge ? lift * .6f : lift);
      points.push_back({.position = spot.position, .skin = spot.position, .uv = {at.x * 1.25f, at.y}, .weights = spot.weights});
      out.push_back(spot.normal);
    }
  Surface patch = Grid(std::move(points), rows + 2);
  std::size_t i = 0;
  patch.FaceAlong([&](const Point&) { return out[i++]; });
  return patch;
}

Surface Ground::Button(Vec2 place, float radius, float height) const {
  constexpr int Sides = 10;
  const Spot spot = At(place);
  const Vec3 side = Unit(Cross(spot.normal, {0, 1, 0})), up = Cross(side, spot.normal);
  std::vector<Point> points;
  for (const auto [r, h] : {Vec2(1, -.01f), Vec2(1, height * .6f), Vec2(.75f, height), Vec2(.6f, height * .75f), Vec2(.001f, height * .7f)})
    for (int i = 0; i <= Sides; ++i) {
      const float angle = 2 * Pi * float(i) / Sides;
      const Vec3 across = (side * std::cos(angle) + up * std::sin(angle)) * (r * radius);
      points.push_back({.position = spot.position + across + spot.normal * h,
                        .skin = spot.position,
                        .uv = {across.x, across.y},
                        .weights = spot.weights});
    }
  Surface button = Grid(std::move(points), 5);
  button.FaceAlong([&](const Point&) { return spot.normal; });
  return button;
}

Ground::Line Curved(const Ground::Line& through, int steps) {
  Path path;
  for (const Vec2 place : through) path.push_back({place.x, place.y, 0});
  Ground::Line line;
  for (const Vec3 place : Curved(path, steps)) line.push_back({place.x, place.y});
  return line;
}

Ground::Line Upright(float angle, float from, float to, int count) {
  Ground::Line line;
  for (const float y : Steps(from, to, count)) line.push_back({angle, y});
  return line;
}
