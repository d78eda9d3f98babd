#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Bodice.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

// Belts lie over whatever is worn around the waist, which gives way to them.
constexpr float Lift = .09f;

void AddBuckle(Garment& belt, const DressForm& form, const Fabric& metal, float high) {
  const Ground::Spot front = OnBelt(form, 0, form.waist, Lift + .06f);
  const auto pin = [&](Surface thing, Vec3 place) { belt.Add(Pinned(Placed(std::move(thing), place), front), metal); };
  Path frame;
  for (const Vec2 p : RoundedBox({}, {high * 1.35f, high * 1.3f}, .07f)) frame.push_back(p);
  pin(Cord(form, frame, .034f, 8, {.isClosed = true, .weights = Weights()}), {});
  pin(Solid(RoundedBox({}, {high * 1.3f, .035f}, .015f), {.04f, .012f}), {0, 0, .02f});
}

Garment OfLeather(const DressForm& form, const Order& order) {
  Garment belt;
  const Fabric metal = Plain("metal", order.secondColour);
  const float width = .3f;
  belt.Add(Belt(form, form.waist, Lift, width, nullptr, .03f), MainFabric(order));
  AddBuckle(belt, form, metal, width);
  const Ground::Spot keeper = OnBelt(form, .24f, form.waist, Lift + .035f);
  belt.Add(Pinned(Solid(RoundedBox({}, {.09f, width * 1.12f}, .02f), {.03f, .01f}), keeper), MainFabric(order));
  if (order.cut != "studs") return belt;
  const Surface stud = Placed(Gem(.045f, .06f, .01f, 4), {}, Quaternion::FromAxis({1, 0, 0}, 90));
  Surface studs;
  for (const float angle : Steps(.42f, 2 * Pi - .42f, 33))
    for (const float up : {-.07f, .07f}) studs.Add(Pinned(stud, OnBelt(form, angle, form.waist + up, Lift + .03f)));
  belt.pieces.push_back(Faceted(studs, metal));
  return belt;
}

Garment OfLinks(const DressForm& form, const Order& order) {
  Path around;
  for (const float angle : Steps(0, 2 * Pi, 97))
    around.push_back(OnBelt(form, angle, form.waist - .1f - .16f * std::cos(angle), Lift + .02f).position);
  const auto out = [&](Vec3 place) { return Vec3(place.x, 0, place.z - form.Centre(place.y)); };
  Garment belt;
  Surface chain = Chain(around, .26f, .032f, out);
  chain.Add(Chain({around[3], around[3] - Vec3(0, 1.3f, -.08f)}, .26f, .032f, [](Vec3) { return Vec3(0, 0, 1); }));  // what is left over
  chain.Add(Placed(Ball(.09f, 12), around[3] - Vec3(0, 1.38f, -.1f)));
  for (Point& point : chain.points) point.weights = form.WeightsAround(form.AngleOf(point.skin), form.waist);
  belt.Add(std::move(chain), MainFabric(order));
  belt.presses = true;  // a chain that hangs askew surrounds her nowhere
  return belt;
}

// Wide silk, held by a cord and tied behind.
Garment Obi(const DressForm& form, const Order& order) {
  constexpr float Over = Lift + .04f;  // so wide that cloth above and below her waist leans against it
  Garment belt;
  const Fabric silk = MainFabric(order), cord = Plain("satin", Lerp(order.mainColour, ColourOf("#E8C987"), .8f));
  const float height = form.waist + .12f, width = 1.05f;
  std::vector<Point> points;
  for (const float up : Steps(-.5f, .5f, 9))
    for (const float angle : Steps(-Pi, Pi, 97)) {
      const float y = height + up * width, fold = .02f * std::abs(std::sin(up * 3 * Pi));
      Ground::Spot spot = OnBelt(form, angle, y, Over + .03f + fold);
      points.push_back(
          {.position = spot.position, .skin = spot.position, .uv = {angle * 1.25f, y}, .weights = form.WeightsAround(angle, height)});
    }
  Surface sash = Grid(std::move(points), 9);
  sash.FaceAlong([&](const Point& p) { return Vec3(p.position.x, 0, p.position.z - form.Centre(p.position.y)); });
  belt.Add(sash.Hemmed(.05f), silk);
  belt.Add(Belt(form, height, Over + .08f, .1f, nullptr, .04f), cord);
  belt.Add(Bow(OnBelt(form, Pi, height + .1f, Over + .1f), 1.1f, 1.2f), silk);
  const Ground::Spot front = OnBelt(form, 0, height, Over + .12f);
  belt.Add(Pinned(Solid(Star({}, .14f, 0, 6), {.05f, .02f, .02f}), front), cord);
  return belt;
}

Garment MakeBelt(const DressForm& form, const Order& order) {
  return (order.cut == "chain" ? OfLinks : order.cut == "tie" ? Obi : OfLeather)(form, order);
}

const Makes belts({50}, MakeBelt);

}  // namespace
