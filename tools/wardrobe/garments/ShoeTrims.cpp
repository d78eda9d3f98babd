#include "wardrobe/garments/ShoeTrims.h"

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
        {"bow", &Trimmer::SmallBow},        {"ribbon", &Trimmer::SmallBow},   {"pearl buckle", &Trimmer::PearlBuckle}, {"penny strap", &Trimmer::PennyStrap},
        {"orange tips", &Trimmer::Penguin}, {"elastic", &Trimmer::Elastic},   {"buckles", &Trimmer::Buckles},          {"fringe", &Trimmer::Fringe},
        {"spat", &Trimmer::Spats},          {"saddle", &Trimmer::Saddle},
        {"padded", &Trimmer::Padding},      {"chunky", &Trimmer::Teeth},      {"air heel", &Trimmer::AirHeel}};
    for (const auto& [words, step] : steps)
      if (order_.Has(words)) (this->*step)();
    return std::move(made_);
  }

 private:
  static Fabric Gold() { return Plain("metal", ColourOf("#D0A54B")); }
  bool IsInstep(const Point& p) const { return std::abs(p.position.x - last_.HeelPlace().x) < .15f && last_.Height(p.skin) > .2f && last_.Along(p.skin) > .35f; }

  // Another layer of leather: k runs from heel to toes, h is the height above the ground.
  void Panel(const std::function<float(float k, float h)>& where, const Fabric& fabric, float lift = .014f) {
    Surface layer = upper_.Carved([&](const Point& p) { return where(last_.Along(p.skin), last_.Height(p.skin)); }, 1).Compact();
    layer.MoveOut(lift);
    made_.Add(layer.Hemmed(lift), fabric);
  }
  // On top of the foot, just in front of the opening or farther ahead.
  Ground::Spot OnVamp(float ahead) const {
    const Path path = last_.Across(edge_ + ahead);
    return {path.at(path.size() / 2), Unit({.1f, 1, .8f}), OnlyBone("Bip01 L Foot")};
  }
  // On her outer side, in front or behind.
  Ground::Spot Outside(float height, float ahead) const {
    const auto outward = [&](const Point& p) { return std::abs(last_.Height(p.skin) - height) < .12f ? p.position.x + ahead * p.position.z : -99; };
    const Point& farthest = *std::ranges::max_element(upper_.points, {}, outward);
    return {farthest.position, Unit({1, 0, ahead}), farthest.weights};
  }

  void SmallBow() { made_.Add(Bow(OnVamp(.05f), .26f, 0), Plain("satin", order_.secondColour)); }
  void PearlBuckle() {
    const Ground::Spot spot = OnVamp(.08f);
    for (int i = 0; i < 8; ++i) {
      const float angle = float(i) * Pi / 4;
      made_.Add(Pinned(Placed(Ball(.042f, 8), {std::sin(angle) * .13f, std::cos(angle) * .1f, .03f}), spot), Plain("pearl", ColourOf("#F8F0E0")));
    }
    made_.Add(Pinned(Placed(Ball(.065f, 10), {0, 0, .03f}), spot), Plain("pearl", ColourOf("#F8F0E0")));
  }
  void PennyStrap() {
    Panel([&](float k, float h) { return std::min({k - edge_ - .01f, edge_ + .12f - k, h - .12f}); }, Plain(order_.fabric, order_.mainColour * Color{.8f, .8f, .8f, 1}), .03f);
    made_.Add(Pinned(Placed(Solid(RoundedBox({}, {.16f, .05f}, .02f), {.03f, .01f}), {0, 0, .035f}), OnVamp(.07f)), Plain("satin", order_.mainColour * Color{.35f, .35f, .35f, 1}));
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
    Panel([&](float k, float h) { return std::min({k - .2f, .42f - k - .1f * std::max(0.f, .6f - h), h - .3f}); }, Plain("rib", ColourOf("#55535C")));
  }
  void Buckles() {
    const Fabric silver = Plain("metal", ColourOf("#C9CED6"));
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
      teeth.Add(Placed(Solid(Shape{{-.055f, .02f}, {.055f, .02f}, {0, -.17f}}, {.05f, .012f}), place, Quaternion::Looking(Unit((place - last_.HeelPlace()) * Vec3(1, 0, .3f)))));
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
  void Fringe() {
    const Surface edge = upper_.Cut([&](const Point& p) { return last_.Height(p.skin) - top_ + .22f; });
    made_.pieces.push_back(Fluff(edge, {.count = 420, .length = 1.25f, .width = .07f, .fall = {0, -5, 0}}, Plain(order_.fabric, order_.mainColour * Color{.85f, .85f, .85f, 1})));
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

Garment ShoeTrims(const DressForm& form, const Order& order, const Last& last, const Surface& upper) { return Trimmer(form, order, last, upper).Make(); }
