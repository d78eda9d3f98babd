#include "wardrobe/cloth/Solids.h"

namespace {

// The outline moved inward; it may run either way round.
Shape Inset(const Shape& outline, float by) {
  if (by == 0) return outline;
  const std::size_t count = outline.size();
  float area = 0;
  for (std::size_t i = 0; i < count; ++i) {
    const Vec2 a = outline[i], b = outline[(i + 1) % count];
    area += a.x * b.y - a.y * b.x;
  }
  Shape inner;
  for (std::size_t i = 0; i < count; ++i) {
    const Vec2 along = outline[(i + 1) % count] - outline[(i + count - 1) % count];
    inner.push_back(outline[i] + Vec2(-along.y, along.x) * (std::copysign(by, area) / (along.Length() + 1e-9f)));
  }
  return inner;
}

Vec2 MiddleOf(const Shape& outline) {
  Vec2 sum;
  for (const Vec2 place : outline) sum += place;
  return sum / float(outline.size());
}

// Places in the middle have no direction of their own: seen from a little inside of the whole.
void FaceOutward(Surface& surface) {
  Vec3 middle;
  for (const Point& point : surface.points) middle += point.position / float(surface.points.size());
  surface.FaceAlong([&](const Point& point) { return point.position - middle; });
}

Weights Mirrored(const Weights& weights) {
  static const std::vector<int> twins = [] {
    std::vector<int> numbers;
    for (const Bone& bone : Bones()) {
      std::string name = bone.name;
      if (const std::size_t at = name.find(" L "); at != name.npos) name[at + 1] = 'R';
      if (name == "ball_L") name = "ball_R";
      numbers.push_back(BoneNumber(name));
    }
    return numbers;
  }();
  Weights result;
  for (std::size_t i = 0; i < twins.size(); ++i) result.of[std::size_t(twins[i])] += weights.of[i];
  return result;
}

}  // namespace

Surface Stacked(const Shape& outline, const std::vector<Level>& levels) {
  const Vec2 middle = MiddleOf(outline);
  std::vector<Point> points;
  float length = 0;
  for (std::size_t i = 0; i < levels.size(); ++i) {
    const Shape ring = Inset(outline, levels[i].inset);
    const auto at = [&](const Level& level, Vec2 place) {
      const Vec2 p = middle + (place - middle) * level.size;
      return Vec3(p.x, level.height, p.y);
    };
    if (i > 0) length += (at(levels[i], ring[0]) - at(levels[i - 1], Inset(outline, levels[i - 1].inset)[0])).Length();
    float around = 0;
    for (std::size_t k = 0; k <= ring.size(); ++k) {
      if (k > 0) around += (outline[k % ring.size()] - outline[k - 1]).Length();
      points.push_back({.position = at(levels[i], ring[k % ring.size()]), .uv = {around, length}});
    }
  }
  Surface stack = Grid(std::move(points), int(levels.size()));
  FaceOutward(stack);
  return stack;
}

Surface Solid(const Shape& outline, const Bulge& relief) {
  const float half = relief.thick / 2, rim = std::min(relief.rim, half);
  std::vector<Level> levels;
  for (const float side : {-1.f, 1.f}) {
    std::vector<Level> face = {{side * (half + relief.dome), {.001f, .001f}, rim}};
    if (relief.dome > 0)
      for (const float out : {.35f, .65f, .87f}) face.push_back({side * (half + relief.dome * std::sqrt(1 - out * out)), {out, out}, rim});
    face.push_back({side * half, {1, 1}, rim});
    face.push_back({side * (half - rim * .3f), {1, 1}, rim * .3f});
    face.push_back({side * (half - rim), {1, 1}, 0});
    if (side < 0) levels = std::move(face), levels.push_back(levels.back());  // here the picture begins anew
    else levels.insert(levels.end(), face.rbegin(), face.rend());
  }
  Surface solid = Stacked(outline, levels);
  for (std::size_t i = 0; i < solid.points.size(); ++i) {
    const bool isBehind = i / (outline.size() + 1) < levels.size() / 2;
    const Vec3 p = solid.points[i].position;
    solid.points[i].position = {p.x, p.z, p.y};
    solid.points[i].uv = {(isBehind ? -p.x : p.x) + p.y, p.z + p.y};  // to be read from both sides, and not drawn out along the rim
  }
  FaceOutward(solid);
  return solid;
}

Surface Plate(Vec2 size) {
  std::vector<Point> points;
  for (const Vec2 at : {Vec2(0, 0), Vec2(1, 0), Vec2(0, 1), Vec2(1, 1)})
    points.push_back({.position = {(at.x - .5f) * size.x, (at.y - .5f) * size.y, 0}, .uv = {.004f + at.x * .992f, .004f + at.y * .992f}});
  Surface plate = Grid(std::move(points), 2);
  plate.FaceAlong([](const Point&) { return Vec3(0, 0, 1); });
  return plate;
}

Surface Ball(float radius, int sides) {
  std::vector<Point> points;
  const int rows = sides / 2 + 1;
  for (const float down : Steps(.001f, Pi - .001f, rows))
    for (const float around : Steps(0, 2 * Pi, sides + 1))
      points.push_back({.position = Vec3(std::sin(down) * std::sin(around), std::cos(down), std::sin(down) * std::cos(around)) * radius,
                        .uv = Vec2(around, -down) * radius});
  Surface ball = Grid(std::move(points), rows);
  FaceOutward(ball);
  return ball;
}

Surface Gem(float radius, float above, float below, int sides) {
  return Stacked(Circle(radius, sides), {{-below, {.001f, .001f}}, {0}, {above * .6f, {.62f, .62f}}, {above, {.001f, .001f}}});
}

Surface Hoop(Vec2 radii, float thick, int sides) {
  constexpr int Around = 6;
  std::vector<Point> points;
  for (const float angle : Steps(0, 2 * Pi, sides + 1)) {
    const Vec3 place(std::cos(angle) * radii.x, std::sin(angle) * radii.y),
        out = Unit(Vec3(std::cos(angle) * radii.y, std::sin(angle) * radii.x));
    for (const float turn : Steps(0, 2 * Pi, Around + 1))
      points.push_back({.position = place + (out * std::cos(turn) + Vec3(0, 0, 1) * std::sin(turn)) * thick,
                        .uv = {turn * thick, angle * radii.x},
                        .angle = angle});
  }
  Surface hoop = Grid(std::move(points), sides + 1);
  hoop.FaceAlong([&](const Point& p) { return p.position - Vec3(std::cos(p.angle) * radii.x, std::sin(p.angle) * radii.y); });
  return hoop;
}

namespace {

// From (0, 0, 0) upward, hollow toward z.
Surface Petal(float length) {
  std::vector<Point> points;
  for (const float t : Steps(0, 1, 6))
    for (const float across : Steps(-1, 1, 5)) {
      const float half = length * (.12f + .4f * std::pow(std::sin(Pi * (.06f + .74f * t)), .8f)),
                  notch = t == 1 ? .07f * std::abs(across) - .05f : 0;
      points.push_back({.position = Vec3(across * half, length * (t - notch), length * (.2f * across * across * t + .1f * t * t)),
                        .uv = {across * half, length * t}});
    }
  Surface petal = Grid(std::move(points), 6);
  petal.FaceAlong([](const Point&) { return Vec3(0, 0, 1); });
  return petal;
}

}  // namespace

std::array<Surface, 2> Peony(float size) {
  std::array<Surface, 2> petals;
  int ring = 0;
  for (const auto& [count, length, closed] :
       {std::tuple{9, .44f, 12.f}, {8, .37f, 30.f}, {7, .3f, 48.f}, {5, .22f, 64.f}, {3, .14f, 78.f}}) {
    const Quaternion overNext = Quaternion::FromAxis({0, 1, 0}, 11);
    const Surface petal = Placed(Petal(size * length), {}, Quaternion::FromAxis({1, 0, 0}, closed) * overNext);
    for (int i = 0; i < count; ++i)
      petals[std::size_t(ring % 2)].Add(Placed(petal, {0, 0, size * .03f * float(ring)},
                                               Quaternion::FromAxis({0, 0, 1}, (float(i) + .5f * float(ring)) * 360 / float(count))));
    ++ring;
  }
  return petals;
}

Piece Faceted(const Surface& thing, const Fabric& fabric) {
  Piece piece{.fabric = fabric};
  for (const Triangle& t : thing.triangles) {
    const int first = int(piece.surface.points.size());
    for (const int corner : t) piece.surface.points.push_back(thing.points[std::size_t(corner)]);
    piece.surface.triangles.push_back({first, first + 1, first + 2});
    const auto at = [&](int i) { return piece.surface.points[std::size_t(first + i)].position; };
    piece.normals.insert(piece.normals.end(), 3, Unit(Cross(at(1) - at(0), at(2) - at(0))));
  }
  return piece;
}

// ---- along a line

Path Evenly(const Path& path, float step) {
  float length = 0;
  for (std::size_t i = 1; i < path.size(); ++i) length += (path[i] - path[i - 1]).Length();
  return Even(path, 1 + std::max(1, int(std::round(length / step))));
}

Surface Beads(const Path& places, const std::function<float(std::size_t)>& radius, int sides) {
  Surface beads;
  for (std::size_t i = 0; i < places.size(); ++i) beads.Add(Placed(Ball(radius(i), sides), places[i]));
  return beads;
}

Surface Chain(const Path& path, float link, float thick, const std::function<Vec3(Vec3)>& out) {
  const Path places = Evenly(path, link * .74f);
  const Surface ring = Hoop({link / 2 - thick, link * .3f}, thick, 10);
  Surface chain;
  for (std::size_t i = 0; i + 1 < places.size(); ++i) {
    const Vec3 middle = (places[i] + places[i + 1]) / 2, along = Unit(places[i + 1] - places[i]);
    const Vec3 face = out(middle), side = Unit(Cross(along, face));
    const Vec3 forward = i % 2 == 0 ? Cross(side, along) : side;
    chain.Add(Placed(ring, middle, Quaternion::Looking(forward, Cross(forward, along))));
  }
  return chain;
}

// ---- onto her

Surface Placed(Surface thing, Vec3 place, const Quaternion& turn) {
  for (Point& point : thing.points) point.position = place + turn * point.position, point.skin = place;
  return thing;
}

Surface Moving(Surface thing, const Weights& weights) {
  for (Point& point : thing.points) point.weights = weights;
  return thing;
}

Surface MovingWithSkin(const DressForm& form, Surface thing) {
  constexpr int Broad = 30;  // or one bead would rise with an arm, and the next one stay
  for (std::size_t i = 0; i < thing.points.size(); ++i) {
    Point& point = thing.points[i];
    point.weights = i > 0 && point.skin == thing.points[i - 1].skin ? thing.points[i - 1].weights : form.WeightsNear(point.skin, Broad);
  }
  return thing;
}

Surface Pinned(Surface thing, const Ground::Spot& spot) {
  return Moving(Placed(std::move(thing), spot.position, Quaternion::Looking(spot.normal)), spot.weights);
}

Surface AsPair(const Surface& left) {
  Surface right = left, pair = left;
  for (Point& point : right.points) {
    point.position.x *= -1, point.skin.x *= -1;
    point.weights = Mirrored(point.weights);
  }
  for (Triangle& triangle : right.triangles) std::swap(triangle[1], triangle[2]);
  return pair.Add(right);
}
