#include "wardrobe/garments/NeckLine.h"

namespace {

class Pendant : NeckLine {
 public:
  using NeckLine::NeckLine;

  using Step = void (Pendant::*)();
  static Step StepOf(const Order& order) {
    static const std::pair<std::string_view, Step> steps[] = {
        {"open locket", &Pendant::OpenLocket}, {"opera glasses", &Pendant::OperaGlasses}, {"locket", &Pendant::Locket},
        {"lock with", &Pendant::Lock},         {"compass", &Pendant::Compass},            {"moon", &Pendant::Moon},
        {"foxglove", &Pendant::Foxglove},      {"medal", &Pendant::Medal},                {"old key", &Pendant::Key},
        {"barometer", &Pendant::Barometer}};
    const auto step = std::ranges::find_if(steps, [&](const auto& known) { return order.Has(known.first); });
    return step == std::end(steps) ? nullptr : step->second;
  }

  Garment Make() {
    (this->*StepOf(order_))();
    return std::move(worn_);
  }

 private:
  void Locket() {
    AddChain(main_, .13f), AddEye(main_);
    const Ground::Spot spot = Below(.36f);
    Pin(spot, Solid(Heart({}, .27f), {.09f, .035f, .04f}), main_);
    Pin(spot, Solid(Heart({}, .19f), {.2f, .01f}), Plain("metal", order_.mainColour * Color{1.15f, 1.12f, 1.05f, 1}));
    Pin(spot, Solid(RoundedBox({}, {.03f, .1f}, .012f), {.23f, .01f}), Plain("metal", ColourOf("#4A3517")), {0, .02f, 0});
  }

  void OpenLocket() {  // with a portrait, and a calendar of three weeks
    AddChain(main_, .13f), AddEye(main_);
    const Ground::Spot spot = Below(.36f);
    const Fabric inside = Plain("enamel", order_.secondColour), ink = Plain("enamel", ColourOf("#3A2A2E")),
                 red = Plain("enamel", ColourOf("#C52B37"));
    for (const float side : {1.f, -1.f}) {
      const Quaternion ajar = Quaternion::FromAxis({0, 1, 0}, side * -24);
      const Vec3 place(side * .25f, 0, .08f);
      Pin(spot, Placed(Solid(Ellipse({}, {.25f, .31f}), {.08f, .03f, .03f}), {}, ajar), main_, place);
      Pin(spot, Placed(Placed(Solid(Ellipse({}, {.2f, .26f}), {.02f, .005f}), {0, 0, .075f}), {}, ajar), inside, place);
      if (side > 0) {
        for (const float y : {.11f, 0.f, -.11f})
          for (const float x : {-.1f, -.05f, 0.f, .05f, .1f})
            Pin(spot, Placed(Placed(Ball(.018f, 6), {x, y, .09f}), {}, ajar), y < 0 && x > .07f ? ink : red, place);
      } else {
        Pin(spot, Placed(Placed(Solid(Ellipse({}, {.075f, .09f}), {.02f, .008f}), {0, .05f, .09f}), {}, ajar), ink, place);
        Pin(spot,
            Placed(Placed(Solid(Drawn({{-.14f, -.17f}, {-.09f, -.07f}, {.09f, -.07f}, {.14f, -.17f}}), {.02f, .008f}), {0, 0, .09f}), {},
                   ajar),
            ink, place);
      }
    }
    Pin(spot, Cord(form_, {{0, .2f, 0}, {0, -.2f, 0}}, .035f, 8, {.weights = Weights()}), main_, {0, 0, .04f});
  }

  void OperaGlasses() {
    AddChain(main_, .13f);
    const Ground::Spot spot = Below(.4f, .12f);
    const Fabric pearl = Plain("pearl", order_.secondColour), glass = Plain("glass", ColourOf("#27304A"));
    const Quaternion ahead = Quaternion::FromAxis({1, 0, 0}, 62);
    for (const float side : {1.f, -1.f}) {
      const Vec3 place(side * .27f, 0, .2f);
      const auto turned = [&](const std::vector<Vec2>& profile, const Fabric& fabric) {
        Pin(spot, Placed(Lathe(form_, profile, {.weights = Weights(), .sides = 24}), {}, ahead), fabric, place);
      };
      turned({{.15f, -.3f}, {.18f, -.28f}, {.18f, -.22f}, {.15f, -.2f}}, main_);
      turned({{.15f, -.21f}, {.17f, 0}, {.21f, .2f}}, pearl);
      turned({{.2f, .18f}, {.25f, .2f}, {.26f, .3f}, {.22f, .31f}}, main_);
      turned({{.001f, .28f}, {.23f, .29f}}, glass);
      turned({{.001f, -.29f}, {.16f, -.29f}}, glass);
      Pin(spot, Hoop({.05f, .09f}, .02f, 12), main_, {side * .27f, .26f, .1f});
    }
    for (const float y : {.1f, -.12f})
      Pin(spot, Cord(form_, {{-.2f, y, 0}, {.2f, y, 0}}, .035f, 8, {.weights = Weights()}), main_, {0, 0, .2f});
    Pin(spot, Ball(.075f, 12), main_, {0, 0, .24f});
  }

  // Silver on a stiff ring, with a wish on it, bells and a tassel.
  void Lock() {
    Add(Cord(form_, line_, .035f, 8), main_);
    const Ground::Spot spot = Below(.24f);
    const Shape cloud = Drawn({{-.5f, .16f}, {-.3f, .26f}, {0, .2f}, {.3f, .26f}, {.5f, .16f}, {.44f, -.04f}, {.24f, -.1f}, {0, -.24f},
                               {-.24f, -.1f}, {-.44f, -.04f}});
    Pin(spot, Solid(cloud, {.1f, .03f, .03f}), main_);
    Pin(spot, Solid(Star({}, .12f, 0, 4), {.2f, .015f}), Plain("enamel", order_.secondColour), {0, .02f, 0});
    for (const float side : {1.f, -1.f}) Pin(spot, Ball(.05f), main_, {side * .3f, -.12f, 0});
    const std::vector<Vec2> tassel = {{.001f, .04f}, {.05f, 0}, {.035f, -.05f}, {.05f, -.09f}, {.07f, -.3f}, {.001f, -.3f}};
    Pin(spot, Lathe(form_, tassel, {.weights = Weights(), .sides = 10}), Plain("silk", order_.secondColour), {0, -.29f, .07f});
  }

  void Key() {
    AddChain(main_, .13f);
    const Ground::Spot spot = Below(.42f, .12f);  // at its middle: her chest curves out below the chain
    for (const Vec3 ring : {Vec3(-.09f, .26f), Vec3(.09f, .26f), Vec3(0, .39f)}) Pin(spot, Hoop({.085f, .085f}, .024f, 18), main_, ring);
    Pin(spot, Solid(RoundedBox({}, {.07f, .62f}, .02f), {.06f, .02f}), main_, {0, -.13f, 0});
    for (const float y : {.16f, .08f}) Pin(spot, Solid(RoundedBox({}, {.13f, .04f}, .015f), {.1f, .02f}), second_, {0, y, 0});
    Pin(spot,
        Solid(Shape{{0, .11f}, {.2f, .11f}, {.2f, .03f}, {.12f, .03f}, {.12f, -.02f}, {.2f, -.02f}, {.2f, -.11f}, {0, -.11f}},
              {.045f, .01f}),
        main_, {.02f, -.3f, 0});
  }

  void AddDisc(const Ground::Spot& spot, float radius, const Fabric& rim, const Fabric& face) {
    Pin(spot, Solid(Circle(radius, 36), {.08f, .03f}), rim);
    Pin(spot, Solid(Circle(radius * .84f, 36), {.11f, .01f}), face);
  }
  void Compass() {
    AddChain(main_, .13f), AddEye(main_);
    const Ground::Spot spot = Below(.36f);
    AddDisc(spot, .29f, main_, Plain("enamel", order_.secondColour));
    Pin(spot, Solid(Star({}, .2f, 0, 4), {.125f, .01f}), main_);
    const Quaternion lean = Quaternion::FromAxis({0, 0, 1}, -30);
    Pin(spot, Placed(Solid(Shape{{0, .21f}, {-.035f, 0}, {.035f, 0}}, {.15f, .005f}), {}, lean), Plain("enamel", ColourOf("#D8343C")));
    Pin(spot, Placed(Solid(Shape{{0, -.21f}, {-.035f, 0}, {.035f, 0}}, {.15f, .005f}), {}, lean), Plain("enamel", ColourOf("#F7F4EC")));
  }
  void Barometer() {  // it points at a storm
    AddChain(main_, .13f), AddEye(main_);
    const Ground::Spot spot = Below(.36f);
    AddDisc(spot, .29f, main_, Plain("enamel", order_.secondColour));
    const Fabric ink = Plain("enamel", ColourOf("#2B3440"));
    for (const float angle : Steps(-120, 120, 9)) {
      const Quaternion turn = Quaternion::FromAxis({0, 0, 1}, angle);
      Pin(spot, Placed(Solid(Box({-.012f, .15f}, {.024f, .065f}), {.125f, .004f}), {}, turn), ink);
    }
    const Shape hand = {{0, .2f}, {-.028f, 0}, {-.045f, -.09f}, {.045f, -.09f}, {.028f, 0}};
    Pin(spot, Placed(Solid(hand, {.15f, .005f}), {}, Quaternion::FromAxis({0, 0, 1}, 105)), Plain("enamel", ColourOf("#D8343C")));
    Pin(spot, Solid(Circle(.045f), {.18f, .02f}), main_);
  }
  void Moon() {
    const Fabric& silver = Silver();
    AddChain(silver, .12f), AddEye(silver);
    const Ground::Spot spot = Below(.38f);
    Pin(spot, Solid(Circle(.3f, 36), {.07f, .03f, .07f}), Plain("pearl", order_.secondColour));
    const Vec3 craters[] = {
        {-.09f, .08f, .08f}, {.1f, .02f, .055f}, {-.03f, -.13f, .06f}, {.08f, .16f, .035f}, {-.18f, -.05f, .035f}};  // x, y and radius
    for (const Vec3 c : craters)
      Pin(spot, Solid(Circle(c.z), {.2f - .4f * (c.x * c.x + c.y * c.y), .015f}),
          Plain("pearl", order_.mainColour * Color{.86f, .87f, .9f, 1}), {c.x, c.y, 0});
    if (order_.Has("bat")) AddBat(spot);
  }
  void AddBat(const Ground::Spot& spot) {  // flies past
    const Shape half = {{0, .06f}, {.035f, .13f}, {.06f, .05f}, {.14f, .09f}, {.25f, .17f}, {.4f, .1f},
                        {.34f, .03f}, {.27f, -.03f}, {.2f, 0}, {.12f, -.07f}, {.07f, -.04f}, {0, -.14f}};
    Shape other = half;
    for (Vec2& place : other) place.x = -place.x;
    Pin(spot, Solid(Joined(half, other, true), {.04f, .012f}), Plain("enamel", ColourOf("#221D29")), {.05f, .04f, .17f});
  }

  void Foxglove() {
    const Fabric green = Plain("enamel", order_.secondColour);
    AddChain(Gold(), .12f);
    const Ground::Spot spot = Below(.1f, .12f);
    Pin(spot, Cord(form_, {{0, .08f, 0}, {.02f, -.3f, 0}, {-.02f, -.7f, 0}}, .02f, 6, {.weights = Weights()}), green);
    const std::vector<Vec2> bell = {{.001f, .02f}, {.045f, 0}, {.07f, -.08f}, {.09f, -.18f}, {.13f, -.24f}, {.115f, -.235f}, {.07f, -.15f},
                                    {.001f, -.1f}};
    int i = 0;
    for (const float y : {-.12f, -.26f, -.42f, -.58f}) {
      const float side = i++ % 2 == 0 ? 1 : -1;
      Pin(spot, Placed(Lathe(form_, bell, {.weights = Weights(), .sides = 12}), {}, Quaternion::FromAxis({0, 0, 1}, side * 38)), main_,
          {side * .05f, y, .02f});
    }
    Pin(spot, Solid(Drawn({{0, 0}, {.1f, .08f}, {.28f, .03f}, {.12f, -.06f}}), {.02f, .006f, .01f}), green, {.02f, .04f, .02f});
  }

  void Medal() {
    const Fabric ribbon = Plain("satin", order_.secondColour);
    for (const float half : {-1.f, 1.f}) {
      Path side = {line_[half < 0 ? line_.size() - 2 : 1]};  // over the end of the other one
      for (std::size_t i = 0; i <= line_.size() / 2; ++i) side.push_back(line_[half < 0 ? i : line_.size() - 1 - i]);
      const auto across = [&](std::size_t i) {
        return Cross(side[std::min(i + 1, side.size() - 1)] - side[i == 0 ? 0 : i - 1], Out(side[i]));
      };
      worn_.Add(Band(form_, side, across, .2f, .012f), ribbon);
    }
    const Ground::Spot spot = Below(.42f);
    Pin(spot, Hoop({.07f, .07f}, .02f, 14), main_, {0, .36f, 0});
    AddDisc(spot, .32f, main_, Plain("metal", order_.mainColour * Color{1.12f, 1.1f, 1.05f, 1}));
    Pin(spot, Solid(Star({}, .2f), {.15f, .02f}), main_);
  }
};

}  // namespace

bool IsPendant(const Order& order) { return Pendant::StepOf(order) != nullptr; }

Garment MakePendant(const DressForm& form, const Order& order) { return Pendant(form, order).Make(); }
