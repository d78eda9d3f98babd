#include "wardrobe/cloth/Badges.h"
#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Limb.h"

namespace {

// On her left wrist. The dial's own space has x to the right, y to twelve o'clock.
class Watchmaker {
 public:
  Watchmaker(const DressForm& form, const Order& order)
      : order_(order), wrist_(Limb::WristOf(form, 'L')), face_(wrist_.At(0, .05f, -.06f)), main_(MainFabric(order)),
        second_(Plain(order.fabric == "rubber" ? "rubber" : "metal", order.secondColour)) {}

  Garment Make() {
    AddStrap();
    if (order_.cut == "square") Digital();
    else Dial();
    return std::move(watch_);
  }

 private:
  void Pin(Surface thing, const Fabric& fabric, Vec3 place = {}, float turn = 0) {
    const Quaternion up = Quaternion::Looking(face_.normal, -wrist_.Along()), round = Quaternion::FromAxis({0, 0, 1}, -turn);
    const Surface onDial = Placed(std::move(thing), round * place, round);
    watch_.Add(Moving(Placed(onDial, face_.position, up), face_.weights), fabric);
  }

  void AddStrap() {
    const bool isMetal = order_.fabric == "metal";
    const float half = order_.cut == "square" ? .13f : .1f;
    std::vector<Point> points;
    for (const Vec2 at :
         {Vec2(-half, 0), Vec2(-half, .03f), Vec2(-half * .8f, .045f), Vec2(half * .8f, .045f), Vec2(half, .03f), Vec2(half, 0)})
      for (int i = 0; i <= 60; ++i) {
        const float link = isMetal && i % 3 == 0 ? .018f : 0;  // between the links of a bracelet
        const Ground::Spot spot = wrist_.At(float(i) * Pi / 30, std::max(0.f, at.y - link), -.06f + at.x);
        points.push_back({.position = spot.position, .skin = spot.normal, .uv = {float(i) * .04f, at.x}, .weights = spot.weights});
      }
    Surface strap = Grid(std::move(points), 6);
    strap.FaceAlong([](const Point& p) { return p.skin; });
    watch_.Add(std::move(strap), main_);
  }

  // The case as seen from the front, or so much of it.
  Shape Case(float radius) const {
    if (order_.cut == "tank") return RoundedBox({}, {radius * 1.5f, radius * 2.1f}, radius * .22f);
    return Circle(radius, 32);
  }

  void Dial() {
    const bool isThirteen = order_.Has("thirteen"), isLeather = order_.fabric == "leather" || order_.fabric == "canvas";
    const float radius = order_.length == "small" ? .2f : .25f;
    const Fabric body = isLeather ? second_ : main_, face = Plain("satin", FaceColour()),
                 hands = IsPale(FaceColour()) ? Plain("satin", ColourOf("#2A211B")) : Plain("metal", ColourOf("#F2E3B8"));
    Pin(Solid(Case(radius), {.1f, .035f}), body, {0, 0, .02f});
    Pin(Solid(Case(radius * .84f), {.11f, .01f}), face, {0, 0, .025f});
    Pin(Ball(.028f, 8), body, {radius * (order_.cut == "tank" ? .75f : 1) + .02f, 0, .02f});
    if (order_.Has("moon")) AddMoon(radius);
    if (order_.Has("crystal rim")) AddCrystals(radius);
    const int marks = isThirteen ? 13 : 12;
    for (int i = 0; i < marks; ++i) {
      const float turn = float(i) * 2 * Pi / float(marks);
      const float far = order_.cut == "tank" ? std::min(.52f / std::abs(std::sin(turn)), .75f / std::abs(std::cos(turn))) : .7f;
      Pin(Solid(RoundedBox({}, {.014f, i == 0 ? .05f : .032f}, .004f), {.015f, .004f}), hands, {0, radius * far, .08f}, turn * 180 / Pi);
    }
    const Vec2 time = Time();
    Pin(Solid(RoundedBox({}, {.024f, radius * .46f}, .008f), {.014f, .004f}), hands, {0, radius * .2f, .088f}, time.x);
    Pin(Solid(RoundedBox({}, {.016f, radius * .66f}, .006f), {.014f, .004f}), hands, {0, radius * .29f, .096f}, time.y);
  }
  Vec2 Time() const {  // where the hands stand, in degrees: hours, then minutes
    if (order_.Has("midnight")) return {0, 0};
    if (order_.Has("thirteen")) return {360.f * 12 / 13, 0};
    return order_.Has("ten to") ? Vec2(295, 300) : Vec2(335, 66);
  }
  Color FaceColour() const {
    if (order_.fabric == "canvas") return ColourOf("#24262B");
    return order_.fabric == "leather" ? ColourOf("#FBF5E8") : order_.secondColour;
  }
  static bool IsPale(Color colour) { return colour.g > .6f; }

  void AddMoon(float radius) {
    Pin(Solid(Circle(radius * .27f, 20), {.02f, .004f}), Pearl(), {0, -radius * .36f, .078f});
    Pin(Solid(Circle(radius * .22f, 20), {.02f, .004f}), Plain("satin", order_.secondColour), {radius * .13f, -radius * .31f, .082f});
    for (const Vec2 star : {Vec2(-.38f, -.12f), Vec2(.42f, -.3f), Vec2(.3f, .1f)})
      Pin(Solid(Star({}, radius * .09f, 0, 4), {.02f, .002f}), Plain("metal", ColourOf("#F2E3B8")),
          {star.x * radius, star.y * radius, .078f});
  }
  void AddCrystals(float radius) {
    Surface stones;
    for (int i = 0; i < 20; ++i) {
      const float angle = float(i) * Pi / 10;
      stones.Add(Placed(Gem(.034f, .03f, .01f), {std::sin(angle) * radius * .94f, std::cos(angle) * radius * .94f, .085f},
                        Quaternion::FromAxis({1, 0, 0}, 90)));
    }
    Pin(std::move(stones), Plain("crystal", ColourOf("#DCE9F7")));
    watch_.pieces.back() = Faceted(watch_.pieces.back().surface, watch_.pieces.back().fabric);
  }

  void Digital() {
    Pin(Solid(RoundedBox({}, {.46f, .42f}, .1f), {.12f, .04f}), main_, {0, 0, .02f});
    Pin(Solid(RoundedBox({}, {.37f, .3f}, .05f), {.125f, .01f}), Plain("glass", ColourOf("#0C0D10")), {0, 0, .025f});
    Pin(Solid(RoundedBox({}, {.4f, .335f}, .06f), {.12f, .01f}), second_, {0, 0, .022f});
    Surface digits = Solid(Box({-.17f, -.075f}, {.34f, .15f}), {.002f, 0});
    for (Point& point : digits.points)
      point.uv = {.01f + (point.position.x + .17f) / .34f * .98f, .01f + (point.position.y + .075f) / .15f * .98f};
    Pin(std::move(digits), Lettered("59.8", order_.secondColour, .44f), {0, 0, .0915f});
    for (const float y : {.1f, -.1f}) Pin(Solid(RoundedBox({}, {.04f, .07f}, .01f), {.05f, .01f}), second_, {.24f, y, .02f});
  }

  const Order& order_;
  const Limb wrist_;
  const Ground::Spot face_;
  const Fabric main_, second_;
  Garment watch_;
};

Garment MakeWatch(const DressForm& form, const Order& order) { return Watchmaker(form, order).Make(); }

const Makes watches({73}, MakeWatch);

}  // namespace
