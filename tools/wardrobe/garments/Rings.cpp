#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Limb.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

// Around a finger, and round whatever shape that has.
class Hoops {
 public:
  explicit Hoops(const Limb& finger) : finger_(finger) {}

  Ground::Spot At(float angle, float lift, float along = 0) const {
    const Path around = finger_.Around(0, along);
    Vec3 middle;
    for (const Vec3 place : around) middle += place / float(around.size());
    float radius = 0;
    for (const Vec3 place : around) radius += (place - middle).Length() * 1.03f / float(around.size());
    Ground::Spot spot = finger_.At(angle, 0, along);
    spot.position = middle + spot.normal * (radius + lift);
    return spot;
  }
  Surface Shank(const DressForm& form, float along, float thick) const {
    Path path;
    for (const float angle : Steps(0, 2 * Pi, 41)) path.push_back(At(angle, thick * .5f, along).position);
    path.pop_back();
    return Cord(form, path, thick, 10, {.isClosed = true, .weights = finger_.Moves()});
  }

 private:
  const Limb& finger_;
};

void AddStone(Garment& ring, const Hoops& finger, const Fabric& stone, const Fabric& gold) {
  const Ground::Spot top = finger.At(0, .04f);
  const Quaternion up = Quaternion::FromAxis({1, 0, 0}, 90);
  ring.pieces.push_back(Faceted(Pinned(Placed(Gem(.125f, .09f, .05f, 8), {}, up), top), stone));
  Surface claws;
  for (int i = 0; i < 4; ++i)
    claws.Add(Placed(Ball(.022f), {.118f * std::cos(float(i) * Pi / 2 + Pi / 4), .118f * std::sin(float(i) * Pi / 2 + Pi / 4), .02f}));
  ring.Add(Pinned(std::move(claws), top), gold);
}

void AddDimples(Garment& ring, const Hoops& finger, Color metal) {
  Surface dimples;
  for (const float along : {-.04f, 0.f, .04f})
    for (int i = 0; i < 14; ++i)
      dimples.Add(Disc(finger.At((float(i) + along * 12.5f) * 2 * Pi / 14, .041f, along), .014f, .003f));
  ring.Add(std::move(dimples), Plain("metal", metal * Color{.5f, .48f, .44f, 1}));
}

// Turned, and upright on her finger.
Surface OnTop(const DressForm& form, const Hoops& finger, const std::vector<Vec2>& profile) {
  const Surface thing = Lathe(form, profile, {.weights = Weights(), .sides = 24});
  return Pinned(Placed(thing, {}, Quaternion::FromAxis({1, 0, 0}, 90)), finger.At(0, .03f));
}

// Flat on her finger, with an olive, for the last bell.
void AddGlass(Garment& ring, const Hoops& finger, const Order& order, const Fabric& gold) {
  const Ground::Spot top = finger.At(0, .05f);
  const auto pin = [&](const Shape& outline, float thick, const Fabric& fabric) {
    ring.Add(Pinned(Solid(outline, {thick, .012f}), top), fabric);
  };
  pin({{-.21f, .27f}, {.21f, .27f}, {.02f, .03f}, {-.02f, .03f}}, .05f, gold);
  pin({{-.15f, .225f}, {.15f, .225f}, {0, .06f}}, .075f, Plain("enamel", order.mainColour));
  pin(RoundedBox({0, -.09f}, {.035f, .28f}, .01f), .05f, gold);
  pin(Ellipse({0, -.23f}, {.13f, .035f}), .05f, gold);
  ring.Add(Pinned(Placed(Ball(.045f), {.03f, .17f, .05f}), top), Plain("enamel", ColourOf("#6F8F35")));
  ring.Add(
      Pinned(Placed(Solid(RoundedBox({}, {.016f, .3f}, .006f), {.02f, .004f}), {.08f, .25f, .055f}, Quaternion::FromAxis({0, 0, 1}, -32)),
             top),
      gold);
}

void AddThimble(Garment& ring, const DressForm& form, const Hoops& finger, const Order& order) {
  const Fabric gold = MakeFabric("metal", "polka", order.mainColour, order.mainColour * Color{.55f, .48f, .4f, 1});
  Surface wall = OnTop(form, finger, {{.125f, .03f}, {.118f, .06f}, {.1f, .2f}, {.08f, .27f}});
  for (Point& point : wall.points) point.uv = point.uv * 13;
  ring.Add(std::move(wall), gold);
  ring.Add(OnTop(form, finger, {{.08f, .268f}, {.05f, .285f}, {.001f, .29f}}), Plain("metal", order.mainColour));
  ring.Add(OnTop(form, finger, {{.001f, 0}, {.14f, 0}, {.15f, .015f}, {.14f, .035f}, {.12f, .04f}}), Plain("enamel", order.secondColour));
}

Garment MakeRing(const DressForm& form, const Order& order) {
  const Limb limb = Limb::FingerOf(form, order.cut == "signet" ? 5 : order.cut == "cocktail" ? 3 : 4);
  const Hoops finger(limb);
  const Fabric main = MainFabric(order), second = Plain("metal", order.secondColour);
  Garment ring;
  if (order.HasAny({"olive", "thimble on top"})) {
    const Fabric& gold = Gold();
    ring.Add(finger.Shank(form, 0, .026f), gold);
    if (order.Has("olive")) AddGlass(ring, finger, order, gold);
    else AddThimble(ring, form, finger, order);
    return ring;
  }
  if (order.cut == "cocktail") {
    ring.Add(finger.Shank(form, 0, .024f), second);
    AddStone(ring, finger, main, second);
  } else if (order.length == "wide") {
    for (const float along : {-.075f, -.04f, 0.f, .04f, .075f})
      ring.Add(finger.Shank(form, along, .027f), std::abs(along) > .07f ? second : main);
    AddDimples(ring, finger, order.mainColour);
  } else {
    ring.Add(finger.Shank(form, 0, order.Has("knot") ? .02f : .026f), order.Has("knot") ? second : main);
  }
  const Ground::Spot top = finger.At(0, .03f);
  if (order.cut == "signet") ring.Add(Pinned(Solid(Ellipse({}, {.085f, .1f}), {.045f, .015f}), top), main);
  if (order.Has("knot"))
    for (const float side : {1.f, -1.f})
      ring.Add(Pinned(Placed(Hoop({.055f, .04f}, .017f, 14), {side * .035f, 0, .01f}, Quaternion::FromAxis({0, 0, 1}, side * 35)), top),
               main);
  return ring;
}

const Makes rings({26}, MakeRing);

}  // namespace
