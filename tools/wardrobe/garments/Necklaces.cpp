#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Limb.h"

namespace {

class Necklace {
 public:
  Necklace(const DressForm& form, const Order& order)
      : form_(form), order_(order), drop_(order.length == "long" ? 1.5f : .5f),
        line_(Line(drop_, .1f)),  // on top of collars
        main_(MainFabric(order)), second_(Plain("metal", order.secondColour)) {}

  Garment Make() {
    using Step = void (Necklace::*)();
    static const std::pair<std::string_view, Step> steps[] = {
        {"open locket", &Necklace::OpenLocket}, {"opera glasses", &Necklace::OperaGlasses}, {"coral", &Necklace::ShellsAndCoral},
        {"locket", &Necklace::Locket},    {"lock with", &Necklace::Lock},    {"compass", &Necklace::Compass},
        {"moon", &Necklace::Moon},        {"foxglove", &Necklace::Foxglove}, {"medal", &Necklace::Medal},
        {"fringe", &Necklace::Waterfall}, {"diamonds", &Necklace::Choker},   {"old key", &Necklace::Key}};
    const auto step = std::ranges::find_if(steps, [&](const auto& known) { return order_.Has(known.first); });
    if (step != std::end(steps)) (this->*step->second)();
    else if (order_.cut == "strand") Strand();
    else AddChain(main_, .15f);
    worn_.presses = true;  // it lies on collars and sweaters, not in them
    return std::move(worn_);
  }

 private:
  // Around the neck, down in front by so much, and back to where it begins.
  Path Line(float drop, float lift) const {
    const bool isLong = drop > 1;  // then it hangs in a point
    Path line;
    for (const float angle : Steps(-Pi, Pi, 73)) {
      const float ahead = std::cos(angle), side = std::sin(angle);
      const float down = drop * (isLong ? std::pow(1 - std::abs(side), .85f) * float(ahead > 0) : SmoothStep(ahead, -.5f, 1));
      line.push_back(OnCloth({side * 1.08f, form_.neck - .14f - down - .1f * ahead, ahead * 1.1f + .15f}, lift).position);
    }
    return line;
  }

  // Below the collarbones it lies on what is worn there, which doesn't follow her skin.
  Mould::Laid OnCloth(Vec3 place, float lift) const {
    Mould::Laid laid = form_.OnBody(place, lift);
    Vec3& p = laid.position;
    const float low = SmoothStep(form_.neck - p.y, .6f, 1.1f), angle = form_.AngleOf(p);
    const float missing = form_.Radius(angle, p.y, lift + .05f) - std::hypot(p.x, p.z - form_.Centre(p.y));
    p += Vec3(std::sin(angle), 0, std::cos(angle)) * (std::max(0.f, missing) * low);
    laid.normal = Unit(Lerp(laid.normal, {std::sin(angle), 0, std::cos(angle)}, low));
    return laid;
  }
  Vec3 Out(Vec3 place) const { return OnCloth(place, 0).normal; }
  Vec3 Front() const { return line_[line_.size() / 2]; }

  void Add(Surface thing, const Fabric& fabric) { worn_.Add(MovingWithSkin(form_, std::move(thing)), fabric); }
  void AddChain(const Fabric& metal, float link) {
    Add(Chain(line_, link, link * .14f, [this](Vec3 place) { return Out(place); }), metal);
  }

  // In front, so far below the line, and flat on her.
  Ground::Spot Below(float by, float lift = .05f) const {
    const auto [position, normal] = OnCloth(Front() - Vec3(0, by, 0), lift);
    return {position, normal, form_.WeightsNear(position)};
  }
  void Pin(const Ground::Spot& spot, Surface thing, const Fabric& fabric, Vec3 place = {}) {
    worn_.Add(Pinned(Placed(std::move(thing), place), spot), fabric);
  }
  void AddEye(const Fabric& metal) { Pin(Below(.04f), Hoop({.05f, .07f}, .016f, 12), metal); }

  void Strand() {
    const bool isCoral = order_.fabric == "stone", isCandy = order_.fabric == "glass";
    Path places = Evenly(line_, isCandy ? .19f : .14f);
    places.pop_back();
    const auto size = [&](std::size_t i) {  // larger in front
      const float near = 1 - std::abs(float(i) / float(places.size()) * 2 - 1);
      return isCandy ? .094f : (isCoral ? .068f + .02f * std::sin(float(i) * 2.6f) : .06f + .016f * near);
    };
    if (!isCandy && !isCoral) return Add(Beads(places, size), main_);
    const Fabric colours[] = {main_, Plain(order_.fabric, order_.secondColour), isCandy ? Plain("glass", ColourOf("#FFD84D")) : main_,
                              isCandy ? Plain("glass", ColourOf("#8FD16A")) : main_};
    for (std::size_t colour = 0; colour < (isCandy ? 4u : 2u); ++colour) {
      Path some;
      std::vector<float> radii;
      for (std::size_t i = 0; i < places.size(); ++i)
        if ((isCandy ? i % 4 : std::size_t(i % 5 == 4)) == colour) some.push_back(places[i]), radii.push_back(size(i));
      Add(Beads(some, [&](std::size_t i) { return radii[i]; }), colours[colour]);
    }
  }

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

  // Scallops and twigs take turns around her neck.
  void ShellsAndCoral() {
    AddChain(Gold(), .12f);
    const Fabric coral = Plain("stone", order_.secondColour);
    int i = 0;
    for (const float angle : Steps(-1.15f, 1.15f, 9)) {
      const std::size_t at = std::size_t(std::lround((angle / (2 * Pi) + .5f) * float(line_.size() - 1)));
      const float size = 1.25f - .5f * std::abs(angle) / 1.15f;
      const auto [place, normal] = OnCloth(line_[at] - Vec3(0, .06f, 0), .05f);
      const Ground::Spot spot{place, normal, form_.WeightsNear(place)};
      if (i++ % 2 == 0) AddScallop(spot, size);
      else AddTwig(spot, size, coral);
    }
  }
  void AddScallop(const Ground::Spot& spot, float size) {
    Shape shell = {{-.07f, 0}, {.07f, 0}};
    for (const float angle : Steps(-1.05f, 1.05f, 22))
      shell.push_back(Vec2(std::sin(angle), -std::cos(angle)) * (.34f + .022f * std::cos(angle * 16)));
    std::reverse(shell.begin() + 2, shell.end());
    for (Vec2& p : shell) p = p * size;
    Pin(spot, Solid(shell, {.05f, .02f, .05f}), main_);
    for (const float angle : Steps(-.8f, .8f, 6))
      Pin(spot,
          Cord(form_,
               {Vec3(0, -.03f, .045f) * size, Vec3(std::sin(angle) * .17f, -std::cos(angle) * .17f, .085f) * size,
                Vec3(std::sin(angle) * .31f, -std::cos(angle) * .31f, .04f) * size},
               .011f, 5, {.weights = Weights()}),
          Plain("pearl", ColourOf("#D9B7B0")));
  }
  void AddTwig(const Ground::Spot& spot, float size, const Fabric& coral) {
    const Path branches[] = {{{0, .02f, 0}, {.01f, -.2f, .02f}, {-.03f, -.44f, .03f}},
                             {{0, -.12f, .01f}, {.12f, -.24f, .03f}, {.13f, -.38f, .03f}},
                             {{0, -.18f, .01f}, {-.13f, -.26f, .03f}, {-.17f, -.36f, .04f}},
                             {{.1f, -.22f, .03f}, {.2f, -.26f, .04f}, {.22f, -.32f, .04f}}};
    for (Path branch : branches) {
      for (Vec3& p : branch) p = p * size;
      Pin(spot, Cord(form_, Curved(branch, 4), .032f * size, 6, {.weights = Weights()}), coral);
      Pin(spot, Ball(.036f * size, 8), coral, branch.back());
    }
  }

  // Silver on a stiff ring, with a wish on it, bells and a tassel.
  void Lock() {
    Add(Cord(form_, line_, .035f, 8), main_);
    const Ground::Spot spot = Below(.24f);
    const Shape cloud = Drawn({{-.5f, .16f}, {-.3f, .26f}, {0, .2f}, {.3f, .26f}, {.5f, .16f}, {.44f, -.04f}, {.24f, -.1f}, {0, -.24f},
                               {-.24f, -.1f}, {-.44f, -.04f}});
    Pin(spot, Solid(cloud, {.1f, .03f, .03f}), main_);
    Pin(spot, Solid(Star({}, .12f, 0, 4), {.2f, .015f}), Plain("enamel", order_.secondColour), {0, .02f, 0});
    for (const float side : {1.f, -1.f}) Pin(spot, Ball(.05f, 8), main_, {side * .3f, -.17f, 0});
    const std::vector<Vec2> tassel = {{.001f, .04f}, {.05f, 0}, {.035f, -.05f}, {.05f, -.09f}, {.07f, -.3f}, {.001f, -.3f}};
    Pin(spot, Lathe(form_, tassel, {.weights = Weights(), .sides = 10}), Plain("silk", order_.secondColour), {0, -.29f, .07f});
  }

  void Key() {
    AddChain(main_, .13f);
    const Ground::Spot spot = Below(0);
    for (const Vec3 ring : {Vec3(-.09f, -.16f), Vec3(.09f, -.16f), Vec3(0, -.03f)}) Pin(spot, Hoop({.085f, .085f}, .024f, 18), main_, ring);
    Pin(spot, Solid(RoundedBox({}, {.07f, .62f}, .02f), {.06f, .02f}), main_, {0, -.55f, 0});
    for (const float y : {-.26f, -.34f}) Pin(spot, Solid(RoundedBox({}, {.13f, .04f}, .015f), {.1f, .02f}), second_, {0, y, 0});
    Pin(spot,
        Solid(Shape{{0, .11f}, {.2f, .11f}, {.2f, .03f}, {.12f, .03f}, {.12f, -.02f}, {.2f, -.02f}, {.2f, -.11f}, {0, -.11f}},
              {.045f, .01f}),
        main_, {.02f, -.72f, 0});
  }

  void AddDisc(const Ground::Spot& spot, float radius, const Fabric& rim, const Fabric& face) {
    Pin(spot, Solid(Circle(radius), {.08f, .03f}), rim);
    Pin(spot, Solid(Circle(radius * .84f), {.11f, .01f}), face);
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
  void Moon() {
    const Fabric& silver = Silver();
    AddChain(silver, .12f), AddEye(silver);
    const Ground::Spot spot = Below(.38f);
    Pin(spot, Solid(Circle(.3f), {.07f, .03f, .07f}), Plain("pearl", order_.secondColour));
    const Vec3 craters[] = {
        {-.09f, .08f, .08f}, {.1f, .02f, .055f}, {-.03f, -.13f, .06f}, {.08f, .16f, .035f}, {-.18f, -.05f, .035f}};  // x, y and radius
    for (const Vec3 c : craters)
      Pin(spot, Solid(Circle(c.z), {.2f - .4f * (c.x * c.x + c.y * c.y), .015f}),
          Plain("pearl", order_.mainColour * Color{.86f, .87f, .9f, 1}), {c.x, c.y, 0});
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
      Path side;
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

  // Crystals fall from a line of larger ones, longest in the middle.
  void Waterfall() {
    const Fabric light = main_, blue = Plain("crystal", order_.secondColour);
    Surface first, second;
    for (const float angle : Steps(-1.15f, 1.15f, 17)) {
      const std::size_t at = std::size_t(std::lround((angle / (2 * Pi) + .5f) * float(line_.size() - 1)));
      const int count = 2 + int(std::lround(4 * std::pow(std::cos(angle * 1.3f), 2.f)));
      for (int i = 0; i < count; ++i) {
        const auto [place, normal] = OnCloth(line_[at] - Vec3(0, .165f * float(i), 0), .05f);
        const float size = i == 0 ? .085f : .064f;
        (i % 2 == 0 ? first : second)
            .Add(Placed(Gem(size, size, i + 1 == count ? size * 2.2f : size, 6), place, Quaternion::Looking(normal)));
      }
    }
    AddChain(Silver(), .12f);
    worn_.pieces.push_back(Faceted(MovingWithSkin(form_, std::move(first)), light));
    worn_.pieces.push_back(Faceted(MovingWithSkin(form_, std::move(second)), blue));
  }

  void Choker() {
    const Vec3 low = form_.Wearer().Joint("neck01"), high = form_.Wearer().Joint("neck03");
    const Limb neck(form_.Wearer(), {Lerp(low, high, .55f), low - high, {0, 0, 1}, .95f, "neck02"});
    const Path around = neck.Around(.02f);
    worn_.Add(Band(form_, {around.begin(), around.end() - 1}, {0, 1, 0}, .2f, .02f, {.isClosed = true, .weights = neck.Moves()}), main_);
    for (const float angle : {-.4f, 0.f, .4f}) {
      const float size = angle == 0 ? 1 : .75f;
      const Shape diamond = {{0, .15f * size}, {-.09f * size, 0}, {0, -.15f * size}, {.09f * size, 0}};
      worn_.Add(Pinned(Placed(Solid(diamond, {.04f, .012f, .02f}), {0, -.15f, 0}), neck.At(angle, .04f)), second_);
    }
  }

  const DressForm& form_;
  const Order& order_;
  const float drop_;
  const Path line_;
  const Fabric main_, second_;
  Garment worn_;
};

Garment MakeNecklace(const DressForm& form, const Order& order) { return Necklace(form, order).Make(); }

const Makes necklaces({25}, MakeNecklace);

}  // namespace
