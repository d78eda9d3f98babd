#include "wardrobe/garments/ShoeTrims.h"

#include "wardrobe/cloth/Badges.h"
#include "wardrobe/cloth/Fluff.h"
#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

class Trimmer {
 public:
  Trimmer(const DressForm& form, const Order& order, const Last& last, const Surface& upper)
      : form_(form), order_(order), last_(last), upper_(upper), second_(Plain(order.fabric, order.secondColour)) {
    for (const Point& p : upper.points)
      top_ = std::max(top_, last.Height(p.skin)), edge_ = std::min(edge_, IsInstep(p) ? last.Along(p.skin) : 1);
  }

  Garment Make() {
    using Step = void (Trimmer::*)();
    static const std::pair<std::string_view, Step> steps[] = {
        {"bow", &Trimmer::SmallBow},           {"ribbon", &Trimmer::SmallBow},      {"pearl buckle", &Trimmer::PearlBuckle},
        {"penny strap", &Trimmer::PennyStrap}, {"orange tips", &Trimmer::Penguin},  {"elastic", &Trimmer::Elastic},
        {"buckles", &Trimmer::Buckles},        {"fringe", &Trimmer::Fringe},        {"spat", &Trimmer::Spats},
        {"saddle", &Trimmer::Saddle},          {"padded", &Trimmer::Padding},       {"chunky", &Trimmer::Teeth},
        {"air heel", &Trimmer::AirHeel},       {"scoop", &Trimmer::Scoop},          {"splash", &Trimmer::Splash},
        {"radio waves", &Trimmer::Waves},      {"seat plate", &Trimmer::SeatPlate}, {"up the calf", &Trimmer::Crossed},
        {"row of pearls", &Trimmer::Pearls},   {"hooks", &Trimmer::Hooks},         {"side zip", &Trimmer::Zip}};
    for (const auto& [words, step] : steps)
      if (order_.Has(words)) (this->*step)();
    return std::move(made_);
  }

 private:
  bool IsInstep(const Point& p) const {
    return std::abs(p.position.x - last_.HeelPlace().x) < .15f && last_.Height(p.skin) > .2f && last_.Along(p.skin) > .35f;
  }

  // Another layer of leather: k runs from heel to toes, h is the height above the ground.
  void Panel(const std::function<float(float k, float h)>& where, const Fabric& fabric, float lift = .014f) {
    Surface layer = upper_;
    layer.MoveOut(lift);  // first: once cut, its edge has slivers that stand up
    layer = layer.Carved([&](const Point& p) { return where(last_.Along(p.skin), last_.Height(p.skin)); }, 1).Compact();
    made_.Add(layer.Hemmed(lift), fabric);
  }
  // On top of the foot, just in front of the opening or farther ahead.
  Ground::Spot OnVamp(float ahead) const {
    const Path path = last_.Across(edge_ + ahead);
    return {path.at(path.size() / 2), Unit({.1f, 1, .8f}), OnlyBone("Bip01 L Foot")};
  }
  // On her outer side, in front or behind.
  Ground::Spot Outside(float height, float ahead) const {
    const auto outward = [&](const Point& p) {
      const float off = std::abs(last_.Height(p.skin) - height);
      return off < .12f ? p.position.x + ahead * p.position.z - off : -99;
    };
    const Point& farthest = *std::ranges::max_element(upper_.points, {}, outward);
    return {farthest.position, Unit({1, 0, ahead}), farthest.weights};
  }

  void SmallBow() { made_.Add(Bow(OnVamp(.05f), .26f, 0), Plain("satin", order_.secondColour)); }
  void PearlBuckle() {
    const Ground::Spot spot = OnVamp(.08f);
    for (int i = 0; i < 8; ++i) {
      const float angle = float(i) * Pi / 4;
      made_.Add(Pinned(Placed(Ball(.042f, 8), {std::sin(angle) * .13f, std::cos(angle) * .1f, .03f}), spot),
                Pearl());
    }
    made_.Add(Pinned(Placed(Ball(.065f, 10), {0, 0, .03f}), spot), Pearl());
  }
  void PennyStrap() {
    Panel(
        [&](float k, float h) {
          return std::min({k - edge_ - .01f, edge_ + .12f - k, h - .12f});
        },
        Plain(order_.fabric, order_.mainColour * Color{.8f, .8f, .8f, 1}), .03f);
    made_.Add(Pinned(Placed(Solid(RoundedBox({}, {.16f, .05f}, .02f), {.03f, .01f}), {0, 0, .035f}), OnVamp(.07f)),
              Plain("satin", order_.mainColour * Color{.35f, .35f, .35f, 1}));
  }
  void Penguin() {  // a white front between black wings
    Panel([&](float k, float h) { return std::min({k - edge_ - .03f, .86f - k, h - .34f}); }, second_);
    Panel([](float k, float) { return k - .87f; }, Plain("leather", ColourOf("#F08A2E")));
  }
  void Saddle() { Panel([&](float k, float) { return std::min(k - .36f, .68f - k); }, second_); }
  void Spats() {
    Panel([&](float k, float) { return .58f - k; }, second_);
    for (const float height : {.14f, .3f, .46f}) made_.Add(Pinned(Ball(.04f, 8), Outside(height, -.35f)), Gold());
  }
  void Elastic() {
    Panel(
        [&](float k, float h) {
          return std::min({k - .2f, .42f - k - .1f * std::max(0.f, .6f - h), h - .3f});
        },
        Plain("rib", ColourOf("#55535C")));
  }
  void Buckles() {
    const Fabric& silver = Silver();
    for (const float height : {1.15f, 1.75f, 2.35f, 2.95f}) {
      Panel([&](float, float h) { return .13f - std::abs(h - height); }, second_, .035f);
      made_.Add(Pinned(Placed(Hoop({.15f, .13f}, .03f, 16), {0, 0, .06f}), Outside(height, .6f)), silver);
    }
  }
  void Padding() {  // rings full of air, for the moon
    constexpr float Lowest = .55f, High = .55f;
    Surface rings = upper_.Cut([&](const Point& p) { return last_.Height(p.skin) - Lowest; });
    const std::vector<Vec3> normals = rings.Normals();
    std::size_t i = 0;
    rings.Move([&](const Point& p) {
      const float bulge = std::abs(std::sin((last_.Height(p.skin) - Lowest) / High * Pi));
      return p.position + normals[i++] * (.015f + .10f * std::sqrt(bulge));
    });
    made_.Add(std::move(rings), MainFabric(order_));
  }
  void Teeth() {  // they bite into the sole
    Surface teeth;
    for (const Vec3 place : Evenly(last_.Edge(), .14f))
      teeth.Add(Placed(Solid(Shape{{-.055f, .02f}, {.055f, .02f}, {0, -.17f}}, {.05f, .012f}), place,
                       Quaternion::Looking(Unit((place - last_.HeelPlace()) * Vec3(1, 0, .3f)))));
    made_.Add(Moving(std::move(teeth), OnlyBone("Bip01 L Foot")), second_);
  }
  void AirHeel() {  // windows in the sole
    const Path edge = last_.Edge();
    for (const std::size_t at : {16u, 18u, 20u, 22u}) {
      const Vec3 out = Unit((edge[at] - last_.HeelPlace()) * Vec3(1, 0, 1));
      const Ground::Spot spot{edge[at] - Vec3(0, .13f, 0), out, OnlyBone("Bip01 L Foot")};
      made_.Add(Pinned(Solid(RoundedBox({}, {.15f, .12f}, .04f), {.05f, .02f}), spot), Plain("glass", ColourOf("#9FE3F5")));
    }
  }
  void Scoop() {  // with a cherry, already melting a little
    const Ground::Spot spot = OnVamp(.1f);
    const Fabric ice = Plain("enamel", ColourOf("#F796B8"));
    made_.Add(Pinned(Placed(Ball(.25f, 18), {0, 0, .13f}), spot), ice);
    for (const Vec3 drop :
         {Vec3(-.2f, -.03f, .03f), Vec3(-.1f, -.19f, .03f), Vec3(.09f, -.2f, .02f), Vec3(.2f, -.05f, .02f), Vec3(0, .18f, .03f)})
      made_.Add(Pinned(Placed(Ball(.085f, 10), drop), spot), ice);
    made_.Add(Pinned(Placed(Ball(.08f, 12), {0, .02f, .4f}), spot), Plain("enamel", ColourOf("#C4182C")));
    made_.Add(Pinned(Cord(form_, {{0, .02f, .46f}, {.03f, .05f, .58f}}, .012f, 5, {.weights = Weights()}), spot),
              Plain("satin", ColourOf("#5B7F3A")));
  }
  void Splash() {  // the puddle applauds
    const Ground::Spot spot = OnVamp(.16f);
    Surface drops;
    for (int i = 0; i < 9; ++i) {
      const float angle = float(i) * 2 * Pi / 9, high = .2f + .09f * float(i % 3);
      const Vec3 out(std::cos(angle), std::sin(angle), 0);
      drops.Add(Placed(Gem(.042f, high, .03f, 6), out * .13f,
                       Quaternion::FromAxis({out.y * -1, out.x, 0}, 32) * Quaternion::FromAxis({1, 0, 0}, 90)));
      drops.Add(Placed(Ball(.035f, 8), out * (.21f + .1f * high) + Vec3(0, 0, high + .1f)));
    }
    made_.Add(Pinned(std::move(drops), spot), Plain("crystal", order_.secondColour));
  }
  void Waves() {  // from a transmitter on her toes
    const Ground::Spot spot = OnVamp(.1f);
    const Fabric red = Plain("enamel", order_.secondColour), gold = MainFabric(order_);
    made_.Add(Pinned(Placed(Ball(.06f, 10), {0, 0, .08f}), spot), red);
    for (const float radius : {.15f, .26f, .37f})
      for (const float side : {0.f, Pi}) {
        Path arc;
        for (const float angle : Steps(side - .95f, side + .95f, 13))
          arc.push_back({std::cos(angle) * radius, std::sin(angle) * radius, .07f - .4f * Square(std::cos(angle) * radius)});
        made_.Add(Pinned(Cord(form_, arc, .026f, 6, {.weights = Weights()}), spot), gold);
      }
  }
  void SeatPlate() {
    const Ground::Spot spot = OnVamp(.1f);
    made_.Add(Pinned(Placed(Solid(RoundedBox({}, {.4f, .27f}, .04f), {.05f, .015f}), {0, 0, .03f}), spot),
              Plain("metal", order_.secondColour));
    made_.Add(Pinned(Placed(Plate({.34f, .21f}), {0, 0, .06f}), spot), Sign("F 12", ColourOf("#3A1D12"), order_.secondColour, .62f));
    made_.pieces.back().isWritten = true;
  }
  void Crossed() {  // ribbons from the shoe to below the knee
    constexpr float High = 3.3f;
    const Surface calf = form_.Suit().Cut([&](const Point& p) { return std::min(p.skin.x, form_.floor + High + 1 - p.skin.y); });
    const Ground ground(calf, [&](float y) { return form_.LegAxis(y); });
    const Fabric ribbon = Plain("satin", order_.secondColour);
    for (const float way : {1.f, -1.f}) {
      Ground::Line line;
      for (const float t : Steps(0, 1, 90))
        line.push_back({std::remainder(way * (Pi + t * 3 * Pi), 2 * Pi), form_.floor + Lerp(.75f, High, t)});
      made_.Add(ground.Strap(line, .15f, .025f), ribbon);
    }
    made_.Add(Bow(ground.At({0, form_.floor + High}, .02f), .36f, .75f), ribbon);
  }
  void Hooks() {  // laced up to the top of the shaft
    const Ground ground(upper_, [this](float y) { return form_.LegAxis(y); });
    const Fabric laces = Plain("cotton", order_.secondColour);
    const float low = form_.floor + 1.15f, high = form_.floor + top_ - .12f;
    const int rows = int((high - low) / .27f);
    for (int i = 0; i < rows; ++i) {
      const float y = Lerp(low, high, float(i) / float(rows - 1)), next = y + (i + 1 < rows ? (high - low) / float(rows - 1) : 0);
      for (const float side : {.3f, -.3f}) {
        made_.Add(
            ground.Seam({{side, y}, {side / 2, Lerp(y, next, .25f)}, {0, (y + next) / 2}, {-side / 2, Lerp(y, next, .75f)}, {-side, next}},
                        .022f, .02f),
            laces);
        made_.Add(ground.Button({side, y}, .05f, .06f), Gold());
      }
    }
  }
  void Zip() {  // up to the top of the shaft, on her outer side, where one sees it from the front, too
    constexpr float Aside = .95f;
    const Ground ground(upper_, [this](float y) { return form_.LegAxis(y); });
    const float low = form_.floor + 1.3f, high = form_.floor + top_ - .06f;
    made_.Add(ground.Strap(Upright(Aside, low, high, 40), .08f, .025f), Silver());
    made_.Add(ground.Strap(Upright(Aside, high - .45f, high - .12f, 4), .15f, .05f), Silver());
  }
  void Pearls() {  // along both edges of the strap, and the one that she kept
    const Fabric pearl = Plain("pearl", order_.secondColour);
    for (const float ahead : {.02f, .2f}) {
      const Path across = last_.Across(edge_ + ahead);
      if (across.size() > 2)
        made_.Add(Moving(Beads(Evenly(across, .115f), [](std::size_t) { return .056f; }), OnlyBone("Bip01 L Foot")), pearl);
    }
    made_.Add(Pinned(Placed(Ball(.14f, 14), {0, 0, .06f}), OnVamp(.11f)), pearl);
  }
  void Fringe() {
    const Surface edge = upper_.Cut([&](const Point& p) { return last_.Height(p.skin) - top_ + .22f; });
    made_.pieces.push_back(Fluff(edge, {.count = 420, .length = 1.25f, .width = .07f, .fall = {0, -5, 0}},
                                 Plain(order_.fabric, order_.mainColour * Color{.85f, .85f, .85f, 1})));
  }

  const DressForm& form_;
  const Order& order_;
  const Last& last_;
  const Surface& upper_;
  const Fabric second_;
  float top_ = 0, edge_ = 1;  // where the shaft ends, and how far ahead the instep is covered
  Garment made_;
};

}  // namespace

Garment ShoeTrims(const DressForm& form, const Order& order, const Last& last, const Surface& upper) {
  return Trimmer(form, order, last, upper).Make();
}
