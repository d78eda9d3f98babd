#include "wardrobe/garments/HatBlock.h"

HatBlock::HatBlock(const DressForm& form, const Order& order)
    : form_(form), order_(order), main_(MainFabric(order)), second_(Plain("satin", order.secondColour)) {
  const std::vector<Vec3>& neutral = form.Wearer().Data().base;
  Vec3 low(99, 99, 99), high(-99, -99, -99);
  int count = 0;
  for (std::size_t i = 0; i < HumanData::SkinPoints; ++i) {
    const Vec3 p = form.Wearer().Points()[i];
    if (neutral[i].y < 7.75f) continue;
    low.z = std::min(low.z, p.z), high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
    if (std::abs(neutral[i].y - 7.92f) < .05f) centre_.y += p.y, ++count;
  }
  centre_ = {0, centre_.y / float(count) - .22f, (low.z + high.z) / 2};  // hats sit a little lower
  radii_ = {high.x + Room, (high.z - low.z) / 2 + Room};
  high_ = (high.y - centre_.y) / .62f;
  hat_.isInHair = true;
}

Ground::Spot HatBlock::Spot(float angle, float height, float out) const {
  return {At(angle, height, out), turn_ * Unit(Vec3(std::sin(angle) / radii_.x, 0, std::cos(angle) / radii_.y)), Head()};
}

Surface HatBlock::Turned(const Profile& profile, const std::function<Vec3(Vec3)>& bend) const {
  Surface piece = Lathe(form_, profile, {.weights = Head(), .sides = 56});
  piece.Move([&](const Point& p) { return OnHead(bend ? bend(p.position) : p.position); });
  return piece;
}

Path HatBlock::Around(float height, float out, float from, float to, int count) const {
  Path path;
  for (const float angle : Steps(from, to, count + 1)) path.push_back(At(angle, height, out));
  if (to - from > 6.2f) path.pop_back();
  return path;
}

void HatBlock::Pin(const Ground::Spot& spot, Surface thing, const Fabric& fabric, Vec3 place) {
  Add(Pinned(Placed(std::move(thing), place), spot), fabric);
}

void HatBlock::Wire(const Path& path, float radius, const Fabric& fabric, bool isClosed) {
  Add(Cord(form_, path, radius, 8, {.isClosed = isClosed, .weights = Head()}), fabric);
}

void HatBlock::HideHair(float above, float behind, float within) {
  hat_.covers = [=, turn = turn_.Inverse(), centre = centre_, radii = radii_](Vec3 p) {
    const Vec3 place = turn * (p - centre);
    const float lower = behind * std::clamp(-place.z / radii.y, 0.f, 1.f);
    return std::min(place.y - above + lower, within - std::hypot(place.x / radii.x, place.z / radii.y));
  };
}

Surface HatBlock::Peak(float reach, float drop) const {
  constexpr int Columns = 25;
  std::vector<Point> points;
  for (const float side : {1.f, -1.f})
    for (const float out : side > 0 ? Steps(0, 1, 7) : Steps(1, 0, 7))
      for (const float angle : Steps(-1.12f, 1.12f, Columns)) {
        const float far = reach * std::pow(std::cos(angle * 1.38f), .7f) * out;
        const Vec3 place = OnHead({std::sin(angle) * (1 + far * .55f),
                                   .03f - drop * far / reach - .16f * std::sin(angle) * std::sin(angle) * out + side * .014f,
                                   std::cos(angle) * (1 + far)});
        points.push_back({.position = place, .skin = place, .uv = {angle, out}, .weights = Head()});
      }
  Surface peak = Grid(std::move(points), 14);
  peak.FaceAlong([&, i = 0](const Point&) mutable { return Vec3(0, i++ < Columns * 7 ? 1.f : -1.f, 0); });
  return peak;
}
