#include "wardrobe/garments/Last.h"

namespace {

// The left lower leg of the suit, twice as fine: shoes are looked at closely. The suit's triangles come in pairs, one for each quad.
Surface Foot(const DressForm& form, float height) {
  const Surface& suit = form.Suit();
  const auto isNear = [&](int i) {
    return suit.points[std::size_t(i)].skin.x > .02f && suit.points[std::size_t(i)].skin.y < form.floor + height;
  };
  std::vector<int> numbers(suit.points.size(), -1);
  std::vector<Point> points;
  std::vector<Quad> quads;
  for (std::size_t i = 0; i + 1 < suit.triangles.size(); i += 2) {
    const auto& [a, b, c] = suit.triangles[i];
    Quad quad{a, b, c, suit.triangles[i + 1][2]};
    if (!std::ranges::all_of(quad, isNear)) continue;
    for (int& corner : quad) {
      int& number = numbers[std::size_t(corner)];
      if (number < 0) number = int(points.size()), points.push_back(suit.points[std::size_t(corner)]);
      corner = number;
    }
    quads.push_back(quad);
  }
  const Subdivision finer(quads, int(points.size()));
  return {finer.Of(points), Triangulated(finer.Quads())};
}

void SmoothToes(Surface& foot, float floor) {
  const Neighbours neighbours(foot.triangles, foot.points.size());
  std::vector<Vec3> places;
  for (const Point& point : foot.points) places.push_back(point.position);
  for (int round = 0; round < 14; ++round) {
    const std::vector<Vec3> means = neighbours.Means(places);
    for (std::size_t i = 0; i < places.size(); ++i) {
      const Vec3 skin = foot.points[i].skin;
      if (skin.y < floor + .8f) places[i] = Lerp(places[i], means[i], .8f * SmoothStep(skin.z, .7f, 1.1f));
    }
  }
  for (std::size_t i = 0; i < places.size(); ++i) foot.points[i].position = places[i];
}

}  // namespace

Last::Last(const DressForm& form, const Kind& kind) : form_(form), surface_(Foot(form, kind.shaft > 1 ? 6 : 2.2f)) {
  for (const Point& point : surface_.points)
    if (Height(point.skin) < .5f) rear_ = std::min(rear_, point.skin.z), tip_ = std::max(tip_, point.skin.z);
  for (int toe = 1; toe <= 5; ++toe) ball_ += form.Wearer().Joint("toe" + std::to_string(toe) + "-1.L").z / 5;
  SmoothToes(surface_, form.floor);
  Shape(kind);
  for (const Point& point : surface_.points)
    if (Height(point.skin) < .25f) below_.push_back({point.position.x, point.position.z});
  const auto [left, right] = std::ranges::minmax(below_, {}, &Vec2::x);
  const auto [back, front] = std::ranges::minmax(below_, {}, &Vec2::y);
  middle_ = {(left.x + right.x) / 2, (back.y + front.y) / 2};
  for (Vec2& place : below_) place = place - (place - middle_) * (kind.inset / std::max(.1f, (place - middle_).Length()));
}

void Last::Shape(const Kind& kind) {
  const std::vector<Vec3> normals = surface_.Normals();
  float left = 99, right = -99;
  for (const Point& point : surface_.points)
    if (Height(point.skin) < .5f) left = std::min(left, point.skin.x), right = std::max(right, point.skin.x);
  for (std::size_t i = 0; i < normals.size(); ++i) {
    Point& point = surface_.points[i];
    Vec3& p = point.position;
    const float height = Height(point.skin);
    const float atToes = SmoothStep(point.skin.z, .7f, 1.3f), atShaft = SmoothStep(height, .8f, 1.2f);  // which leaves room for leggings
    p += normals[i] * Lerp(.035f + .03f * atToes, .1f, atShaft);
    p += normals[i] * std::max(0.f, .035f - Dot(p - point.skin, normals[i]));  // smooth toes sink in
    p.y = Lerp(p.y, form_.floor - .03f, SmoothStep(.16f - height, 0, .12f));
    if (kind.shaft == 0) {  // the edge of a low shoe lies close to her foot
      const float behindToes = 1 - SmoothStep(Along(point.skin), .76f, .9f);
      p = Lerp(p, form_.OnFoot(p, .07f), SmoothStep(height, .15f, .35f) * behindToes);
    }
    if (kind.shaft > 1) Widen(point);
    const float toe = height < .9f ? SmoothStep(Along(point.skin), .68f, 1) : 0;
    p.x += ((left + right) / 2 - .06f - p.x) * toe * (kind.isPointed ? .48f : .12f);
    p.z += toe * (kind.isPointed ? .20f : .04f);
  }
}

// A shaft doesn't follow the calf.
void Last::Widen(Point& point) const {
  const Vec3 axis = form_.LegAxis(point.skin.y), out(point.position.x - axis.x, 0, point.position.z - axis.z);
  const float wide = ::Along({.8f, 2.4f, 3.4f, 5}, {.20f, .52f, .64f, .72f}, Height(point.skin));
  point.position += Unit(out) * std::max(0.f, wide - out.Length());
}

float Last::Drop(float z) const {
  const float t = std::clamp((z - form_.ankle.z) / (ball_ - form_.ankle.z), 0.f, 1.f);
  return .5f * t + .5f * SmoothStep(t, 0, 1);
}

// The edge of the foot's hull in a direction from its middle.
Vec2 Last::Outline(float angle) const {
  float nearest = 9;
  for (const float other : Steps(angle - 1.4f, angle + 1.4f, 41)) {
    const Vec2 out(std::sin(other), std::cos(other));
    float reach = 0;
    for (const Vec2 place : below_) reach = std::max(reach, (place.x - middle_.x) * out.x + (place.y - middle_.y) * out.y);
    nearest = std::min(nearest, reach / std::cos(other - angle));
  }
  return {std::sin(angle) * nearest, std::cos(angle) * nearest};
}

Surface Last::Slab(const Level& top, const Level& bottom, float share) const {
  constexpr int Sides = 64;
  constexpr Vec2 rings[] = {{.02f, 0},   {.2f, 0},    {.4f, 0},    {.6f, 0},  {.8f, 0}, {.96f, 0},  // how wide, how far down
                            {.99f, .1f}, {.99f, .5f}, {.99f, .9f}, {.96f, 1}, {.8f, 1}, {.6f, 1},  {.4f, 1}, {.2f, 1}, {.02f, 1}};
  std::vector<Vec2> outline;
  for (const float angle : Steps(0, 2 * Pi, Sides + 1)) outline.push_back(Outline(angle) * share);
  std::vector<Point> points;
  for (const Vec2 ring : rings)
    for (std::size_t i = 0; i < outline.size(); ++i) {
      const float z = middle_.y + outline[i].y * ring.x;
      const Vec3 place(middle_.x + outline[i].x * ring.x, Lerp(top(z), bottom(z), ring.y), z);
      points.push_back({.position = place, .skin = place, .uv = {float(i) * .1f, place.y}, .weights = OnlyBone("Bip01 L Foot")});
    }
  Surface slab = Grid(std::move(points), int(std::size(rings)));
  slab.FaceAlong([&](const Point& p) { return Vec3(p.position.x - middle_.x, 0, p.position.z - middle_.y); });
  return slab;
}

Vec3 Last::HeelPlace() const { return {form_.ankle.x * .3f + middle_.x * .7f, form_.floor, rear_ + .30f}; }

Path Last::Edge() const {
  Path edge;
  for (const float angle : Steps(0, 2 * Pi, 49)) {
    const Vec2 out = Outline(angle);
    edge.push_back({middle_.x + out.x, form_.floor, middle_.y + out.y});
  }
  edge.pop_back();
  return edge;
}

Path Last::Across(float k) const {
  constexpr int Places = 7;
  std::array<Vec3, Places> highest;
  highest.fill({0, -99, 0});
  const float middle = HeelPlace().x, instep = form_.ankle.y - form_.floor + .4f;
  for (const Point& p : surface_.points) {
    const int place = int(std::floor((p.position.x - middle) / .06f + Places / 2.f));
    if (std::abs(Along(p.skin) - k) > .03f || place < 0 || place >= Places || Height(p.skin) > instep) continue;
    if (p.position.y > highest[std::size_t(place)].y) highest[std::size_t(place)] = p.position;
  }
  Path path;
  for (const Vec3 place : highest)
    if (place.y > -90) path.push_back(place + Vec3(0, .015f, .01f));
  return path;
}

float Last::RearAt(float height) const {
  float rear = 99;
  for (const Point& p : surface_.points)
    if (std::abs(p.position.y - height) < .1f) rear = std::min(rear, p.position.z);
  return rear - .01f;
}
