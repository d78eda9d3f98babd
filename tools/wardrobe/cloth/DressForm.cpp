#include "wardrobe/cloth/DressForm.h"

#include <stdexcept>

#include "base/Format.h"

DressForm::DressForm(const Figure& figure) : figure_(figure) {
  MakeSkin();
  MakeSuit();
  Measure();
  MakeHull();
  MakeColumn();
}

void DressForm::MakeSuit() {
  const std::vector<Quad>& tights = figure_.Data().parts.at("helper-tights");
  const std::vector<int> used = PointsOf(tights);
  std::vector<int> numbers(figure_.Points().size());
  std::vector<Vec3> places;
  std::vector<Weights> weights;
  for (const int i : used) {
    numbers[std::size_t(i)] = int(places.size());
    places.push_back(figure_.Points()[std::size_t(i)]);
    weights.push_back(figure_.Data().weights[std::size_t(i)]);
  }
  std::vector<Quad> quads = tights;
  for (Quad& quad : quads)
    for (int& corner : quad) corner = numbers[std::size_t(corner)];
  const Subdivision finer(quads, int(places.size()));
  places = finer.Of(places);
  weights = finer.Of(weights);
  for (std::size_t i = 0; i < places.size(); ++i) suit_.points.push_back({.position = places[i], .skin = places[i], .weights = weights[i]});
  suit_.triangles = Triangulated(finer.Quads());
  suitNormals_ = suit_.Normals();
  const Nearest skin(figure_.Skin());
  for (std::size_t i = 0; i < places.size(); ++i) {  // what rests on her shoulders goes exactly with them
    const float rests = SmoothStep(suitNormals_[i].y, .4f, .8f);
    suit_.points[i].weights = (weights[i] * (1 - rests)).Add(skin.Mean(figure_.Data().weights, places[i], 12, .05f), rests);
  }
  const float thigh = figure_.Joint("lowerleg01.L").y + 2;
  for (Point& point : suit_.points) {  // and what lies on her legs with these, or a bent knee comes through
    const float low = SmoothStep(thigh - point.position.y, 0, 1);
    if (low > 0) point.weights = (point.weights * (1 - low)).Add(SkinWeightsNear(point.position), low);
  }
  suitNeighbours_.emplace(finer.Quads(), places.size());
  body_.emplace(suit_);
}

void DressForm::MakeSkin() {
  const Subdivision& rounder = figure_.Rounder();
  const std::vector<Weights>& all = figure_.Data().weights;
  const std::vector<Vec3> places = rounder.Of(figure_.Skin());
  const std::vector<Weights> weights = rounder.Of(std::vector<Weights>(all.begin(), all.begin() + HumanData::SkinPoints));
  Surface skin{.triangles = Triangulated(rounder.Quads())};
  for (std::size_t i = 0; i < places.size(); ++i) skin.points.push_back({.position = places[i], .weights = weights[i]});
  skin_.emplace(skin);
}

void DressForm::Measure() {
  shoulder = figure_.Joint("upperarm01.L"), elbow = figure_.Joint("lowerarm01.L"), wrist = figure_.Joint("wrist.L");
  hip = figure_.Joint("upperleg01.L"), knee = figure_.Joint("lowerleg01.L"), ankle = figure_.Joint("foot.L");
  floor = 0;
  for (const Vec3 p : figure_.Skin()) floor = std::min(floor, p.y);
  neck = figure_.Joint("neck01").y;
  bust = figure_.Joint("spine01").y - .35f;
  waist = figure_.Joint("spine02").y - .20f;
  crotch = neck;
  for (const Point& point : suit_.points)
    if (std::abs(point.position.x) < .05f) crotch = std::min(crotch, point.position.y);
}

float DressForm::HemHeight(std::string_view length) const {
  const std::pair<std::string_view, float> heights[] = {
      {"crop", waist + .9f}, {"waist", waist}, {"hip", crotch + .45f}, {"mini", crotch - 1.35f}, {"short", crotch - 1},
      {"knee", knee.y - .1f}, {"midi", knee.y - 2}, {"calf", knee.y - 2.4f}, {"ankle", ankle.y + .35f}, {"floor", floor + .12f},
      {"full", floor + .12f}};
  for (const auto& [name, height] : heights)
    if (name == length) return height;
  throw std::runtime_error(Format("no garment is as long as \"{0}\"", length));
}

float DressForm::Armhole(Vec3 p) const { return std::abs(p.x) - (shoulder.x * .93f + .5f * std::max(0.f, shoulder.y - .85f - p.y)); }

float DressForm::OnArm(Vec3 p) const {
  const Vec3 thumb = figure_.Joint("finger1-3.L");
  return std::max(Armhole(p), .8f - (Vec3(std::abs(p.x), p.y, p.z) - thumb).Length());
}

Vec3 DressForm::OnFoot(Vec3 place, float lift) const {
  const float atInstep = SmoothStep(std::abs(place.z - 1), .5f, .15f) * SmoothStep(place.y - floor, .3f, .5f);
  return OnSkin(place, lift + .03f * atInstep).position;
}

DressForm::ArmPlace DressForm::AlongArm(Vec3 p) const {
  const float side = p.x < 0 ? -1 : 1, upper = (elbow - shoulder).Length();
  const Vec3 q(p.x * side, p.y, p.z), down = (elbow - shoulder) / upper, on = Unit(wrist - elbow);
  const float first = Dot(q - shoulder, down), second = Dot(q - elbow, on), bend = SmoothStep(second, -.35f, .35f);
  const float length = first < upper - .3f ? first : Lerp(std::min(first, upper), upper + second, bend);
  const Vec3 axis = length < upper ? shoulder + down * length : elbow + on * (length - upper);
  return {length, {axis.x * side, axis.y, axis.z}};
}

Vec3 DressForm::LegAxis(float y) const {
  return {Along({ankle.y, knee.y, hip.y}, {ankle.x, knee.x, hip.x}, y), y, Along({ankle.y, knee.y, hip.y}, {.28f, .42f, .25f}, y)};
}

float DressForm::Centre(float y) const {
  return Along({floor, knee.y, hip.y, waist, bust, neck}, {.35f, .35f, .25f, .45f, .35f, .2f}, y);
}

// ---- taut cloth around the trunk

namespace {

constexpr int Sides = 96;
constexpr float RowHeight = .125f;

float AngleOfSide(int side) { return -Pi + 2 * Pi * float(side) / Sides; }

using Row = std::array<float, Sides>;

// How far a taut loop around these places lies from the centre, at each angle.
Row Loop(const std::vector<Vec2>& places) {
  Row reach, row;
  for (int i = 0; i < Sides; ++i) {
    const float x = std::sin(AngleOfSide(i)), z = std::cos(AngleOfSide(i));
    float farthest = 0;
    for (const Vec2 p : places) farthest = std::max(farthest, p.x * x + p.y * z);
    reach[std::size_t(i)] = farthest;
  }
  for (int i = 0; i < Sides; ++i) {
    float least = 99;
    for (int j = 0; j < Sides; ++j)
      if (const float bend = std::cos(AngleOfSide(i) - AngleOfSide(j)); bend > .05f) least = std::min(least, reach[std::size_t(j)] / bend);
    row[std::size_t(i)] = least;
  }
  return row;
}

void Soften(DressForm::Hull& hull) {  // no rings in satin
  const DressForm::Hull old = hull;
  for (std::size_t row = 0; row < hull.size(); ++row)
    for (std::size_t i = 0; i < Sides; ++i) {
      const auto at = [&](std::size_t r, std::size_t side) {
        const bool isEnd = r == 0 || r + 1 == old.size();
        return isEnd ? old[r][side] : old[r][side] * .5f + (old[r - 1][side] + old[r + 1][side]) * .25f;
      };
      hull[row][i] = at(row, i) * .5f + (at(row, (i + 1) % Sides) + at(row, (i + Sides - 1) % Sides)) * .25f;
    }
}

}  // namespace

void DressForm::MakeHull() {
  std::vector<Vec3> places;
  for (const Point& point : suit_.points)
    if (Armhole(point.position) < 0) places.push_back(point.position);
  for (const Vec3 p : figure_.Skin())
    if (p.y < 2 && std::abs(p.x) < 2 && Armhole(p) < 0) places.push_back(p);
  for (float y = floor; y < neck; y += RowHeight) {
    std::vector<Vec2> near;
    for (const Vec3 p : places)
      if (std::abs(p.y - y) < .14f) near.push_back({p.x, p.z - Centre(y)});
    hull_.push_back(Loop(near));
  }
  for (int i = 0; i < 2; ++i) {
    const Hull old = hull_;
    for (std::size_t row = 1; row + 1 < hull_.size(); ++row)
      for (std::size_t side = 0; side < Sides; ++side)
        hull_[row][side] = std::max(old[row][side], (old[row - 1][side] + old[row + 1][side]) / 2);
  }
  for (std::size_t row = 0; float(row) * RowHeight < crotch - floor; ++row)  // cloth falls over the toes without a step
    for (std::size_t side = 0; side < Sides; ++side)
      hull_[row + 1][side] = std::max(hull_[row + 1][side], hull_[row][side] - .13f * RowHeight);
  for (int i = 0; i < 6; ++i) Soften(hull_);
  for (Row& row : hull_)
    for (float& radius : row) radius += .012f;
}

DressForm::Hull DressForm::Hanging(float ease, float slope, std::optional<float> top, std::optional<float> rise) const {
  Hull hull = hull_;
  const int first = std::min(int(hull.size()) - 2, int((top.value_or(bust + .2f) - floor) / RowHeight));
  for (int row = first; row >= 0; --row)
    for (std::size_t side = 0; side < Sides; ++side)
      hull[std::size_t(row)][side] = std::max(hull[std::size_t(row)][side], hull[std::size_t(row) + 1][side] - slope * RowHeight);
  for (int row = int((crotch - floor) / RowHeight); rise && row < first; ++row)
    for (std::size_t side = 0; side < Sides; ++side)
      hull[std::size_t(row) + 1][side] = std::max(hull[std::size_t(row) + 1][side], hull[std::size_t(row)][side] - *rise * RowHeight);
  for (Row& row : hull)
    for (float& radius : row) radius += ease;
  return hull;
}

float DressForm::At(const Hull& hull, float angle, float y) const {
  const float turned = angle + Pi - 2 * Pi * std::floor((angle + Pi) / (2 * Pi));
  const float a = turned / (2 * Pi) * Sides, b = std::clamp((y - floor) / RowHeight, 0.f, float(hull.size()) - 1.001f);
  const std::size_t side = std::size_t(a) % Sides, next = (side + 1) % Sides, row = std::size_t(b);
  const float across = a - std::floor(a), up = b - float(row);
  return Lerp(Lerp(hull[row][side], hull[row][next], across), Lerp(hull[row + 1][side], hull[row + 1][next], across), up);
}

void DressForm::MakeColumn() {
  std::vector<Vec3> places;
  const auto add = [&](Vec3 p, const Weights& weights) {
    places.push_back({AngleOf(p) * 1.3f, p.y, 0});
    columnWeights_.push_back(weights);
  };
  for (const int i : PointsOf(figure_.Data().parts.at("helper-skirt")))
    if (const Vec3 p = figure_.Points()[std::size_t(i)]; p.y < hip.y + .6f) add(p, figure_.Data().weights[std::size_t(i)]);
  for (const Point& point : suit_.points)
    if (Armhole(point.position) < -.02f && point.position.y > hip.y + .4f) add(point.position, point.weights);
  column_.emplace(std::move(places));
}

Weights DressForm::WeightsAround(float angle, float y) const {
  return column_->Mean(columnWeights_, {std::remainder(angle, 2 * Pi) * 1.3f, std::max(y, floor + 1.2f), 0}, 8, .05f);
}
