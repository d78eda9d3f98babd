#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Limb.h"

namespace {

// Around her right wrist, and around her left ankle.
class Bracelet {
 public:
  Bracelet(const DressForm& form, const Order& order)
      : form_(form), order_(order), isAnklet_(order.category == 34), limb_(isAnklet_ ? Limb::AnkleOf(form) : Limb::WristOf(form, 'R')),
        main_(MainFabric(order)), second_(Plain("metal", order.secondColour)) {}

  Garment Make() {
    if (order_.Has("seven beads")) SevenBeads();
    else if (order_.length == "stack") Bangles();
    else if (order_.cut == "cuff") (order_.fabric == "pearl") ? PearlCuff() : SpikedCuff();
    else if (order_.cut == "strand") Add(Beads(Places(.11f), [](std::size_t) { return .052f; }, 12), main_);
    else if (order_.cut == "cord") Cords();
    else if (order_.fabric == "crystal") Tennis();
    else Charms();
    return std::move(worn_);
  }

 private:
  void Add(Surface thing, const Fabric& fabric) { worn_.Add(Moving(std::move(thing), limb_.Moves()), fabric); }
  void Pin(const Ground::Spot& spot, Surface thing, const Fabric& fabric, Vec3 place = {}) {
    worn_.Add(Pinned(Placed(std::move(thing), place), spot), fabric);
  }
  void Wire(float along, float lift, float thick, const Fabric& fabric) {
    Add(Cord(form_, limb_.Around(lift, along), thick, 8, {.weights = limb_.Moves()}), fabric);
  }
  Path Places(float step, float lift = .05f, float along = 0) const {
    Path places = Evenly(limb_.Around(lift, along), step);
    places.pop_back();
    return places;
  }
  Vec3 Out(Vec3 place) const { return Unit(place - limb_.At(0, 0).position); }

  void SevenBeads() {  // one for each day, the last of gold
    constexpr const char* Days[] = {"#E5543F", "#F0A03C", "#F6D24E", "#5FA66B", "#3F86B8", "#8A62B0", "#D0A54B"};
    Wire(0, .045f, .016f, main_);
    for (int day = 0; day < 7; ++day) {
      const Ground::Spot spot = limb_.At(-1.25f + 2.5f * float(day) / 6, .09f);
      Pin(spot, Ball(day == 6 ? .125f : .105f), Plain(day == 6 ? "metal" : "enamel", ColourOf(Days[day])));
    }
  }

  void Bangles() {
    for (const Vec2 bangle : {Vec2(-.3f, .05f), Vec2(-.2f, .07f), Vec2(-.1f, .06f), Vec2(-.01f, .08f), Vec2(.08f, .05f)}) {
      Path path = limb_.Around(bangle.y, bangle.x);
      for (std::size_t i = 0; i < path.size(); ++i)
        path[i] += limb_.Along() * (.035f * std::sin(float(i) * 2 * Pi / 40 + bangle.x * 19));  // none lies straight
      Add(Cord(form_, path, bangle.y * .45f, 8, {.weights = limb_.Moves()}), main_);
    }
  }

  // Rows of them between two bars.
  void PearlCuff() {
    for (const float along : {-.26f, -.135f, -.01f}) Add(Beads(Places(.125f, .06f, along), [](std::size_t) { return .062f; }), main_);
    for (const float along : {-.34f, .07f}) Wire(along, .06f, .03f, second_);
  }
  Surface Band(float from, float to, float lift) const {
    std::vector<Point> points;
    for (const auto& [along, out] :
         {std::pair{from, 0.f}, {from, .8f}, {from + .02f, 1.f}, {(from + to) / 2, 1.f}, {to - .02f, 1.f}, {to, .8f}, {to, 0.f}})
      for (const float angle : Steps(0, 2 * Pi, 41)) {
        const Ground::Spot spot = limb_.At(angle, lift * out, along);
        points.push_back(
            {.position = spot.position, .skin = spot.normal, .uv = {angle * .35f, along + out * lift}, .weights = spot.weights});
      }
    Surface band = Grid(std::move(points), 7);
    band.FaceAlong([](const Point& p) { return p.skin; });
    return band;
  }
  void SpikedCuff() {
    worn_.Add(Band(-.3f, .12f, .045f), main_);
    Surface spikes;
    for (const float along : {-.2f, .02f})
      for (const float angle : Steps(0, 2 * Pi - .45f, 14))
        spikes.Add(
            Pinned(Placed(Gem(.05f, .15f, .01f, 6), {}, Quaternion::FromAxis({1, 0, 0}, 90)), limb_.At(angle + along, .045f, along)));
    worn_.pieces.push_back(Faceted(spikes, second_));
  }

  void Cords() {
    Wire(0, .025f, .026f, main_), Wire(.04f, .022f, .02f, main_);
    if (order_.fabric == "shell") {
      for (const float angle : Steps(-1.5f, 1.5f, 7)) {
        const Ground::Spot spot = limb_.At(angle, .05f, .05f);
        Pin(spot, Solid(Drawn({{0, .1f}, {.075f, .02f}, {.045f, -.1f}, {-.045f, -.1f}, {-.075f, .02f}}), {.03f, .01f, .035f}), main_);
        Pin(spot, Solid(RoundedBox({}, {.018f, .14f}, .008f), {.1f, .005f}), Plain("shell", order_.secondColour));
      }
      return;
    }
    Pin(limb_.At(.25f, .05f), Ball(.06f), second_);
    for (const float side : {-.05f, .05f})
      Pin(limb_.At(-.25f, .04f), Cord(form_, {{0, 0, 0}, {side, -.12f, .02f}, {side * 1.6f, -.3f, .01f}}, .016f, 5, {.weights = Weights()}),
          main_);
  }

  void Tennis() {
    const Path places = Places(.115f, .045f);
    Surface stones;
    for (std::size_t i = 0; i < places.size(); ++i) {
      const Ground::Spot spot = limb_.At(2 * Pi * float(i) / float(places.size()), .045f);
      stones.Add(Pinned(Placed(Gem(.056f, .035f, .03f, 8), {}, Quaternion::FromAxis({1, 0, 0}, 90)), spot));
    }
    worn_.pieces.push_back(Faceted(stones, main_));
    Wire(0, .02f, .03f, Silver());
  }

  // A chain, and what hangs from it.
  void Charms() {
    const float drop = .05f;
    Add(Chain(limb_.Around(drop), .13f, .02f, [this](Vec3 place) { return Out(place); }), main_);
    if (order_.Has("bell")) return Pin(limb_.At(0, .06f), Bell(), main_, {0, -.08f, .03f});
    if (order_.Has("discs")) {
      for (const float angle : Steps(-1.6f, 1.6f, 7))
        Pin(limb_.At(angle, .07f), Solid(Circle(.07f, 14), {.02f, .006f, .01f}), second_, {0, -.1f, .01f});
      return;
    }
    std::vector<Surface> charms;
    if (order_.Has("scissors")) {
      charms = {Scissors(), Key(), Thimble(), Key()};
    } else if (order_.Has("kettle")) {
      charms = {Cup(), Kettle(), Ball(.05f), Solid(Heart({}, .09f), {.035f, .012f, .015f})};
    } else {
      charms = {Solid(Heart({}, .1f), {.035f, .012f, .015f}), Solid(Star({}, .12f), {.035f, .012f}), Ball(.075f), Key(),
                Solid(Drawn({{0, .1f}, {.08f, 0}, {0, -.1f}, {-.08f, 0}}), {.04f, .012f, .015f})};
    }
    for (std::size_t i = 0; i < charms.size(); ++i) {
      const Ground::Spot spot = limb_.At(-1.1f + 2.2f * float(i) / float(charms.size() - 1), .07f);
      Pin(spot, Hoop({.035f, .045f}, .01f, 10), main_, {0, -.05f, 0});
      Pin(spot, std::move(charms[i]), main_, {0, -.2f, .01f});
    }
  }
  Surface Turned(const std::vector<Vec2>& profile) const { return Lathe(form_, profile, {.weights = Weights(), .sides = 14}); }
  Surface Bell() const {
    return Turned(
        {{.001f, .07f}, {.04f, .055f}, {.055f, -.01f}, {.085f, -.06f}, {.08f, -.07f}, {.03f, -.05f}, {.03f, -.09f}, {.001f, -.1f}});
  }
  Surface Thimble() const {
    return Turned({{.001f, .09f}, {.05f, .08f}, {.065f, 0}, {.08f, -.08f}, {.09f, -.09f}, {.08f, -.1f}, {.001f, -.09f}});
  }
  Surface Cup() const { return Turned({{.001f, -.07f}, {.045f, -.07f}, {.07f, 0}, {.075f, .06f}, {.06f, .05f}, {.001f, -.03f}}); }
  Surface Kettle() const {
    Surface kettle = Turned({{.001f, .1f}, {.024f, .09f}, {.024f, .07f}, {.012f, .06f}, {.06f, .045f}, {.065f, .03f}, {.1f, 0},
                             {.115f, -.05f}, {.1f, -.095f}, {.001f, -.1f}});
    kettle.Add(Placed(Hoop({.095f, .11f}, .012f, 20), {0, .04f, 0}));
    const auto spout = [](std::size_t i) { return .034f - .009f * float(i); };
    return kettle.Add(Cord(form_, {{.09f, -.05f, 0}, {.15f, -.02f, 0}, {.18f, .06f, 0}}, spout, 8, {.weights = Weights()}));
  }
  static Surface Key() {
    Surface key = Placed(Hoop({.055f, .055f}, .016f, 12), {0, .07f, 0});
    key.Add(Placed(Solid(Shape{{-.013f, .1f}, {.013f, .1f}, {.013f, -.02f}, {.06f, -.02f}, {.06f, -.05f}, {.013f, -.05f}, {.013f, -.07f},
                               {.05f, -.07f}, {.05f, -.1f}, {-.013f, -.1f}},
                         {.022f, .004f}),
                   {0, -.07f, 0}));
    return key;
  }
  static Surface Scissors() {
    Surface scissors;
    for (const float side : {1.f, -1.f}) {
      const Quaternion lean = Quaternion::FromAxis({0, 0, 1}, side * 16);
      scissors.Add(Placed(Hoop({.045f, .06f}, .016f, 12), {side * .05f, .1f, 0}));
      scissors.Add(Placed(Solid(Shape{{-.018f, .1f}, {.018f, .1f}, {.015f, -.06f}, {0, -.2f}, {-.015f, -.06f}}, {.02f, .004f}),
                          {0, -.02f, side * .01f}, lean));
    }
    return scissors;
  }

  const DressForm& form_;
  const Order& order_;
  const bool isAnklet_;
  const Limb limb_;
  const Fabric main_, second_;
  Garment worn_;
};

Garment MakeBracelet(const DressForm& form, const Order& order) { return Bracelet(form, order).Make(); }

const Makes bracelets({34, 72}, MakeBracelet);

}  // namespace
