#include "wardrobe/hair/Scalp.h"

#include "wardrobe/geometry/LeastSquares.h"

namespace {

constexpr float Axis = .35f;  // z of the upright line through the neutral head

// The head with a smooth skin drawn over the ears, or hair would stand off there.
std::vector<Vec3> WithoutEars(const Figure& figure) {
  std::vector<Vec3> rest = figure.Skin();
  const std::vector<Vec3>& base = figure.Data().base;
  const Neighbours neighbours(figure.Data().parts.at("body"), rest.size());
  std::vector<int> ears;
  for (int i = 0; i < HumanData::SkinPoints; ++i) {
    const Vec3 p = base[std::size_t(i)];
    if (std::abs(p.x) > .60f && p.y > 6.70f && p.y < 7.78f && p.z < .62f && p.z > -.45f) ears.push_back(i);
  }
  for (int round = 0; round < 600; ++round)
    for (const int i : ears) {
      Vec3 sum;
      for (const int other : neighbours.Of(i)) sum += rest[std::size_t(other)];
      rest[std::size_t(i)] = sum / float(neighbours.Of(i).size());
    }
  return rest;
}

}  // namespace

Scalp::Scalp(const DressForm& form) : form_(form) {
  const Figure& figure = form.Wearer();
  const std::vector<Vec3>& base = figure.Data().base;
  const std::vector<Vec3> rest = WithoutEars(figure);
  Surface skin;
  for (const Vec3 place : rest) skin.points.push_back({.position = place});
  skin.triangles = Triangulated(figure.Data().parts.at("body"));
  const std::vector<Vec3> normals = skin.Normals();
  std::vector<Vec3> neutral;
  for (std::size_t i = 0; i < rest.size(); ++i) {
    if (base[i].y < 2.2f || std::abs(base[i].x) > 2.8f) continue;
    points_.push_back(rest[i]), normals_.push_back(normals[i]), neutral.push_back(base[i]);
    moves_.push_back(figure.Points()[i] - base[i]);
    neutralHeights_.push_back(base[i].y), heights_.push_back(figure.Points()[i].y);
  }
  std::ranges::sort(neutralHeights_), std::ranges::sort(heights_);
  body_.emplace(points_), neutral_.emplace(std::move(neutral));
  FitEgg(rest);
}

void Scalp::FitEgg(const std::vector<Vec3>& rest) {
  std::vector<LeastSquares::Row> rows;
  for (std::size_t i = 0; i < rest.size(); ++i) {
    const Vec3 n = form_.Wearer().Data().base[i], p = rest[i];
    if (n.y > 7.35f && (n.z < .9f || n.y > 7.75f)) rows.push_back({{0, p.x * p.x}, {1, p.y * p.y}, {2, p.z * p.z}, {3, p.y}, {4, p.z}});
  }
  const std::vector<Vec3> ones(rows.size(), Vec3(1, 0, 0)), fit = LeastSquares(rows, 5, 1e-6f).Solve(ones);
  centre_ = {0, -fit[3].x / (2 * fit[1].x), -fit[4].x / (2 * fit[2].x)};
  const float size = 1 + fit[1].x * Square(centre_.y) + fit[2].x * Square(centre_.z);
  radii_ = {std::sqrt(size / fit[0].x), std::sqrt(size / fit[1].x), std::sqrt(size / fit[2].x)};
}

Vec3 Scalp::Scaled(Vec3 v, int power) const {
  for (; power > 0; --power) v = {v.x / radii_.x, v.y / radii_.y, v.z / radii_.z};
  return v;
}

Vec3 Scalp::OnHead(Vec3 neutral) const { return neutral + neutral_->Mean(moves_, neutral, 4, .02f); }

float Scalp::Height(float neutral) const {
  const auto at = std::ranges::lower_bound(neutralHeights_, neutral) - neutralHeights_.begin();
  return heights_[std::min(std::size_t(at), heights_.size() - 1)];
}

float Scalp::HairlineAt(float degrees) {
  return ::Along({0, 12, 22, 34, 45, 56, 67, 75, 80, 90, 96, 104, 135, 180},
                 {7.85f, 7.83f, 7.76f, 7.61f, 7.46f, 7.33f, 7.20f, 7.18f, 7.22f, 7.20f, 7.00f, 6.84f, 6.72f, 6.66f}, std::abs(degrees));
}

float Scalp::AboveHairline(Vec3 neutral) { return neutral.y - HairlineAt(std::atan2(neutral.x, neutral.z - Axis) * 180 / Pi); }

Vec3 Scalp::Direction(float around, float up) {
  const float a = around * Pi / 180, u = up * Pi / 180;
  return {std::sin(a) * std::cos(u), std::sin(u), std::cos(a) * std::cos(u)};
}

Vec3 Scalp::Outward(Vec3 place) const {
  Vec3 out = Scaled(place - centre_, 2);
  out.y *= SmoothStep(place.y, centre_.y - .3f, centre_.y + .5f);
  return Unit(out);
}

Path Scalp::Arc(Vec3 from, Vec3 to, const Bow& bow) const {
  const Vec3 middle = Unit(from + to + Vec3(0, bow.over, 0)) * 1.15f;
  Path path;
  for (const float t : Steps(0, 1, bow.steps)) {
    const Vec3 direction = Unit(from * Square(1 - t) + middle * (2 * t * (1 - t)) + to * (t * t));
    const float lift = bow.lift * Lerp(bow.start, 1.f, SmoothStep(t, 0, .25f));
    path.push_back(Out(On(direction, lift), lift * .8f));
  }
  return path;
}

Vec3 Scalp::Out(Vec3 place, float distance) const {
  const Vec3 normal = Unit(body_->Mean(normals_, place, 6, .02f)), skin = body_->Mean(points_, place, 6, .02f);
  return place + normal * std::max(0.f, distance - Dot(place - skin, normal));
}

Path Scalp::Draped(Path path, const std::function<float(Vec3)>& distance) const {
  for (int pass = 0; pass < 3; ++pass) {
    std::vector<Vec3> moves;
    for (const Vec3 place : path) moves.push_back(Out(place, distance(place)) - place);
    for (int round = 0; round < (pass < 2 ? 4 : 0); ++round) {
      const std::vector<Vec3> old = moves;
      for (std::size_t i = 0; i < old.size(); ++i)
        moves[i] = (old[i > 0 ? i - 1 : 0] + old[i] * 2 + old[std::min(i + 1, old.size() - 1)]) * .25f;
    }
    for (std::size_t i = 0; i < path.size(); ++i) path[i] += moves[i];
  }
  for (int round = 0; round < 3; ++round) {  // what the skin's unevenness has left
    const Path old = path;
    for (std::size_t i = 1; i + 1 < old.size(); ++i) path[i] = (old[i - 1] + old[i] * 2 + old[i + 1]) * .25f;
  }
  return path;
}

Weights Scalp::WeightsAt(Vec3 place) const {
  const float chin = Height(6.2f), low = std::clamp((chin - place.y) / (chin - Height(5.2f)), 0.f, 1.f);
  return (OnlyBone("Bip01 Head") * (1 - low)).Add(OnlyBone("Bip01 Neck1"), low * .35f).Add(OnlyBone("Bip01 Spine3"), low * .65f);
}

Surface Scalp::Cap(float back) const {
  const Figure& figure = form_.Wearer();
  const std::vector<Vec3> places = figure.Rounder().Of(figure.Skin());
  const std::vector<Vec3> neutral =
      figure.Rounder().Of(std::vector<Vec3>(figure.Data().base.begin(), figure.Data().base.begin() + HumanData::SkinPoints));
  Surface skin;
  for (std::size_t i = 0; i < places.size(); ++i)
    skin.points.push_back({.position = places[i],
                           .skin = neutral[i],
                           .along = AboveHairline(neutral[i]) - back * SmoothStep(neutral[i].z, .6f, .9f),
                           .weights = OnlyBone("Bip01 Head")});
  skin.triangles = Triangulated(figure.Rounder().Quads());
  const std::vector<Vec3> normals = skin.Normals();
  for (std::size_t i = 0; i < places.size(); ++i)
    skin.points[i].position += normals[i] * (.022f * std::clamp(skin.points[i].along / .15f, .12f, 1.f));
  const auto besideEars = [](Vec3 neutral) { return neutral.y < 7.42f ? .775f - std::abs(neutral.x) : 1; };
  return skin.Cut([&](const Point& p) { return p.skin.y > 6.6f ? std::min(p.along, besideEars(p.skin)) : -1; }).Compact();
}
