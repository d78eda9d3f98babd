#include "wardrobe/garments/HatBlock.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

class Milliner : HatBlock {
 public:
  using HatBlock::HatBlock;

  using Step = void (Milliner::*)();
  static const std::map<std::string_view, Step>& Cuts() {
    static const std::map<std::string_view, Step> steps = {
        {"peaked", &Milliner::Peaked},       {"bellhop", &Milliner::Bellhop}, {"saucer", &Milliner::Saucer},
        {"thimble", &Milliner::Thimble},     {"rays", &Milliner::Rays},       {"lantern", &Milliner::Lantern},
        {"toadstool", &Milliner::Toadstool}, {"fin", &Milliner::Fin},         {"sleepmask", &Milliner::SleepMask}};
    return steps;
  }
  Garment Make() {
    (this->*Cuts().at(order_.cut))();
    return std::move(hat_);
  }

 private:
  Fabric Trim() const { return Plain("metal", order_.secondColour); }

  // ---- of those who open doors
  void Peaked() {
    Tilt({-8, 0, 0});
    Add(Turned(
            {{.001f, .74f}, {.7f, .75f}, {1.2f, .66f}, {1.27f, .58f}, {1.22f, .5f}, {1.05f, .26f}, {1.06f, -.03f}, {1.02f, -.04f}}),
        main_);
    Add(Turned({{1.05f, .24f}, {1.085f, .23f}, {1.085f, .04f}, {1.05f, .03f}}),
        Plain("velvet", order_.mainColour * Color{.55f, .55f, .55f, 1}));
    Add(Peak(.62f, .2f), Plain("vinyl", ColourOf("#17181D")));
    for (const float height : {.05f, .24f}) Wire(Around(height, 1.09f), .03f, Trim(), true);
    Path cord;
    for (const float angle : Steps(-1.25f, 1.25f, 21)) cord.push_back(At(angle, .1f - .03f * std::cos(angle * 2), 1.13f));
    Wire(cord, .045f, Trim());
    for (const float side : {1.f, -1.f}) Pin(Spot(side * 1.25f, .13f, 1.1f), Ball(.07f, 10), Trim());
    const Ground::Spot badge = Spot(0, .4f, 1.13f);
    Pin(badge, Solid(Star({}, .2f, 0, 8), {.05f, .015f, .02f}), Trim());
    Pin(badge, Solid(Circle(.09f), {.09f, .02f, .02f}), Plain("enamel", order_.mainColour));
    HideHair(0);
  }

  void Bellhop() {  // small, round, and a little to one side
    Tilt({-10, 0, -11});
    centre_ += Vec3(.1f, .14f, .05f);
    constexpr float Wide = .82f;
    Add(Turned({{.001f, .86f}, {Wide - .06f, .86f}, {Wide, .8f}, {Wide, .3f}, {Wide - .05f, .28f}}), main_);
    for (const float height : {.33f, .42f, .76f}) Wire(Around(height, Wide + .01f), .032f, Trim(), true);
    Pin({OnHead({0, .86f, 0}), turn_ * Vec3(0, 1, 0), Head()}, Ball(.09f, 12), Trim());
    for (int i = -2; i <= 2; ++i) Pin(Spot(float(i) * .34f, .59f, Wide + .01f), Ball(.055f, 10), Trim());
    Path strap = {At(1.5f, .3f, Wide)};
    for (const Vec3 p : {Vec3(.95f, -.6f, .2f), Vec3(.72f, -1.22f, .42f), Vec3(.26f, -1.62f, .7f), Vec3(-.26f, -1.62f, .7f),
                         Vec3(-.72f, -1.22f, .42f), Vec3(-.95f, -.6f, .2f)})
      strap.push_back(centre_ + p - Vec3(.1f, .14f, .05f));
    strap.push_back(At(-1.5f, .3f, Wide));
    Add(Band(form_, Curved(strap, 7), {0, .3f, 1}, .075f, .012f, {.weights = Head()}), Plain("leather", ColourOf("#1B1A1F")));
    HideHair(.45f, 0, .6f);
  }

  // ---- of an evening
  void Saucer() {  // over one eye, with a pen in it
    Tilt({12, 0, 22});
    centre_ += Vec3(.24f, .43f, .3f);
    Add(Turned(
            {{.001f, .56f}, {.3f, .56f}, {.42f, .5f}, {.5f, .38f}, {.9f, .34f}, {1.12f, .3f}, {1.13f, .27f}, {.9f, .29f}, {.001f, .32f}}),
        main_);
    Wire(Around(.285f, 1.13f), .03f, Trim(), true);
    const Surface veil = Turned({{1.02f, .28f}, {1.16f, .05f}, {1.2f, -.25f}, {1.18f, -.6f}});
    Add(veil.Cut([&](const Point& p) { return p.position.z - centre_.z - .15f; }),
        Plain("mesh", order_.mainColour * Color{.7f, .7f, .8f, 1}));
    Shape left, right;
    for (const float t : Steps(0, 1, 16)) {
      const float wide = .15f * std::pow(std::sin(3.1f * (.05f + .95f * t)), .6f), bend = -.7f * t * t;
      left.push_back({bend - wide, 1.9f * t}), right.push_back({bend + wide * .7f, 1.9f * t});
    }
    const Ground::Spot spot{OnHead({.42f, .4f, .1f}), Unit(Vec3(.2f, .15f, 1)), Head()};
    Pin(spot, Placed(Solid(Joined(left, right, true), {.018f, .005f}), {}, Quaternion::FromAxis({0, 0, 1}, -38)),
        Plain("feather", order_.secondColour));
    Pin(spot, Ball(.1f, 12), Trim(), {0, .02f, .06f});
    HideHair(.12f, 0, 1.1f);
  }

  void Thimble() {
    Tilt({-4, 0, -20});
    centre_ += Vec3(.3f, .33f, .2f);
    const Fabric dimpled = MakeFabric("metal", "polka", order_.mainColour, order_.mainColour * Color{.5f, .5f, .55f, 1});
    Surface wall = Turned({{.36f, 1.5f}, {.46f, 1.42f}, {.52f, 1.2f}, {.6f, .62f}, {.61f, .55f}});
    for (Point& point : wall.points) point.uv = point.uv * 3.4f;
    Add(std::move(wall), dimpled);
    Add(Turned({{.001f, 1.54f}, {.2f, 1.54f}, {.36f, 1.5f}}), main_);
    Add(Turned({{.6f, .6f}, {.64f, .56f}, {.66f, .34f}, {.72f, .3f}, {.73f, .25f}, {.68f, .22f}, {.001f, .3f}}), main_);
    Wire(Around(.45f, .665f), .05f, second_, true);
    Add(Bow(Spot(.55f, .45f, .7f), .42f, .5f), second_);
    Wire({OnHead({-.62f, .5f, .5f}), OnHead({.1f, 1.05f, .68f}), OnHead({.95f, 1.75f, .5f})}, .024f,
         Plain("metal", ColourOf("#E6E9EF")));  // and its needle
  }

  // ---- that stand off her head
  void Rays() {  // they receive everything
    Tilt({-16, 0, 0});
    for (const float height : {.14f, .28f}) Wire(Around(height, 1.02f, -1.75f, 1.75f), .034f, main_);
    const Vec3 middle = OnHead({0, -.1f, -.1f});
    for (int i = -7; i <= 7; ++i) {
      const float angle = float(i) * .2f, length = i % 2 == 0 ? 1.25f : .72f;
      const Vec3 out = turn_ * Vec3(std::sin(angle), std::cos(angle), 0), from = middle + out * 1.1f, to = middle + out * (1.35f + length);
      Add(Cord(form_, {from, Lerp(from, to, .5f), to}, [](std::size_t k) { return .045f - .014f * float(k); }, 7, {.weights = Head()}),
          main_);
      Add(Moving(Placed(Ball(i % 2 == 0 ? .085f : .055f, 10), to), Head()), i % 2 == 0 ? Plain("enamel", order_.secondColour) : main_);
    }
    for (const float radius : {1.42f, 1.78f}) {  // waves on their way
      Path arc;
      for (const float angle : Steps(-1.42f, 1.42f, 33)) arc.push_back(middle + turn_ * Vec3(std::sin(angle), std::cos(angle), 0) * radius);
      Wire(arc, .026f, main_);
    }
  }

  void Lantern() {  // from the deep sea
    Tilt({-12, 0, 0});
    Path band;
    for (const float angle : Steps(-1.62f, 1.62f, 31)) band.push_back(OnHead({std::sin(angle) * 1.02f, std::cos(angle) * .66f, .12f}));
    Add(Band(form_, band, {0, 0, 1}, .34f, .05f, {.weights = Head()}), main_);
    const Vec3 root = OnHead({0, .66f, .14f});
    const Path rod = Curved(
        {root, root + Vec3(0, .75f, .1f), root + Vec3(.02f, 1.18f, .75f), root + Vec3(.03f, .98f, 1.35f), root + Vec3(.03f, .6f, 1.5f)}, 8);
    Add(Cord(form_, rod, [](std::size_t i) { return .055f - .0009f * float(i); }, 8, {.weights = Head()}), main_);
    const Vec3 light = rod.back() - Vec3(0, .17f, 0);
    Add(Moving(Placed(Ball(.2f, 18), light), Head()), Plain("enamel", order_.secondColour));
    Fabric glow = Plain("glass", order_.secondColour.WithAlpha(.3f));
    glow.isSheer = true;
    Add(Moving(Placed(Ball(.33f, 18), light), Head()), glow);
    for (const float side : {1.f, -1.f})  // and small fins
      Pin({At(side * 1.5f, .3f, 1.02f), Unit({side * .35f, 0, 1}), Head()},
          Solid(Drawn({{0, -.16f}, {side * .3f, -.22f}, {side * .5f, .02f}, {side * .36f, .08f}, {side * .42f, .3f}, {0, .2f}}),
                {.04f, .012f}),
          main_);
  }

  static constexpr std::initializer_list<float> DomeHeights = {-.1f, .15f, .5f, .8f, .98f, 1.05f},
                                                DomeRadii = {1.78f, 1.74f, 1.46f, 1, .5f, .001f};
  void Toadstool() {
    Tilt({-9, 0, 7});
    Profile dome;
    for (const float height : Steps(1.05f, -.1f, 15)) dome.push_back({Along(DomeHeights, DomeRadii, height), height});
    dome.push_back({1.7f, -.15f});
    Add(Turned(dome), main_);
    const Fabric cream = Plain("velvet", order_.secondColour),
                 gills = MakeFabric("cotton", "awning", order_.secondColour, order_.secondColour * Color{.78f, .7f, .6f, 1});
    Surface below = Turned({{1.71f, -.14f}, {1.3f, .02f}, {.97f, .05f}});
    for (Point& point : below.points) point.uv.x = point.angle * 8 / Pi;
    Add(std::move(below), gills);
    Add(Turned({{.98f, .12f}, {1.07f, .05f}, {1.08f, -.12f}, {1.02f, -.14f}}), cream);
    for (const Vec3 dot :
         {Vec3(.1f, .72f, .2f), Vec3(-.75f, .55f, .17f), Vec3(.85f, .4f, .2f), Vec3(.12f, .3f, .15f), Vec3(-.3f, .12f, .12f),
          Vec3(-1.2f, .2f, .19f), Vec3(1.5f, .7f, .14f), Vec3(1.45f, .12f, .13f), Vec3(.62f, .05f, .1f), Vec3(-.95f, .88f, .15f),
          Vec3(2.3f, .4f, .2f), Vec3(3.1f, .6f, .18f), Vec3(-2.2f, .4f, .2f), Vec3(-1.75f, .7f, .12f)})
      AddSpot(dot.x, dot.y, dot.z, cream);
    HideHair(.06f);
  }
  void AddSpot(float angle, float height, float radius, const Fabric& fabric) {  // flat on the dome
    const auto at = [&](float y) { return At(angle, y, Along(DomeHeights, DomeRadii, y)); };
    const Vec3 up = Unit(at(height + .04f) - at(height - .04f)), side = turn_ * Vec3(std::cos(angle), 0, -std::sin(angle));
    Pin({at(height), Unit(Cross(side, up)), Head()}, Solid(Circle(radius, 16), {.07f, .025f, .03f}), fabric);
  }

  void Fin() {  // a bathing cap, politely
    Tilt({-13, 0, 0});
    Add(Turned({{.001f, .7f}, {.4f, .67f}, {.73f, .54f}, {.93f, .36f}, {1.05f, .1f}, {1.07f, -.12f}, {1.03f, -.14f}}), main_);
    const Shape fin = Curve({{.8f, -.05f}, {.55f, .5f}, {.1f, 1.15f}, {-.55f, 1.5f}, {-.42f, 1}, {-.45f, .45f}, {-.62f, -.05f}}, false, 6);
    const Surface upright = Placed(Solid(fin, {.2f, .09f}), {}, Quaternion::FromAxis({0, 1, 0}, -90));
    Add(Moving(Placed(upright, OnHead({0, .6f, -.05f}), turn_), Head()), main_);
    Wire(Around(-.06f, 1.08f), .035f, second_, true);
    for (const float side : {1.f, -1.f})
      for (const float back : {.95f, 1.12f, 1.29f})  // gills
        Wire({At(side * back, .3f, .98f), At(side * (back + .05f), .18f, 1.04f), At(side * back, .04f, 1.07f)}, .02f, second_);
    HideHair(-.05f);
  }

  // ---- pushed up, since she has heard something
  static constexpr float MaskEnd = 1.02f;  // on both sides, an angle
  static float MaskEdge(float angle, float up) {  // lower above the nose than on her brow
    const float nose = up < 0 ? .54f : .3f, round = std::sqrt(std::max(0.f, 1 - std::pow(std::abs(angle) / MaskEnd, 4.f)));
    return .06f + up * .27f * round * (1 - nose * std::exp(-Square(angle / .15f)));
  }
  void SleepMask() {
    Tilt({-4, 0, 0});
    constexpr int Columns = 41, Rows = 9;
    std::vector<Point> points;
    for (const float up : Steps(-1, 1, Rows))
      for (const float angle : Steps(-MaskEnd, MaskEnd, Columns)) {
        const float padded = .07f * std::sqrt(std::max(0.f, (1 - up * up) * (1 - Square(angle / MaskEnd))));
        const Vec3 place = At(angle, MaskEdge(angle, up), .97f + padded);
        points.push_back({.position = place, .skin = place, .uv = {angle * 1.3f, up * .3f}, .weights = Head()});
      }
    Surface mask = Grid(std::move(points), Rows);
    mask.FaceAlong([](const Point&) { return Vec3(0, 0, 1); });
    Add(mask.Hemmed(.03f), main_);
    Path rim;
    for (const float up : {1.f, -1.f})
      for (const float angle : Steps(-up, up, 30)) rim.push_back(At(angle, MaskEdge(angle, up), .985f));
    Wire(rim, .022f, second_, true);
    for (const float side : {1.f, -1.f}) {
      AddClosedEye(side);
      Add(Band(form_, Around(.06f, 1.05f, side * .95f, side * Pi, 16), {0, 1, 0}, .11f, .012f, {.weights = Head()}), second_);
    }
  }
  void AddClosedEye(float side) {
    Path lid;
    for (const float t : Steps(-1, 1, 13)) lid.push_back(At(side * (.43f + .2f * t), .03f - .1f * (1 - t * t), 1.05f));
    Wire(lid, .02f, second_);
    for (const int i : {1, 4, 6, 8, 11}) {
      const Vec3 root = lid[std::size_t(i)];
      Wire({root, root + turn_ * Vec3(side * .012f * float(i - 6), -.1f, .01f)}, .014f, second_);
    }
  }
};

}  // namespace

bool IsHeaddress(const Order& order) { return order.category == 24 && Milliner::Cuts().contains(order.cut); }

Garment MakeHeaddress(const DressForm& form, const Order& order) { return Milliner(form, order).Make(); }
