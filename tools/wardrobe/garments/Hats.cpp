#include "wardrobe/cloth/Badges.h"
#include "wardrobe/cloth/Fluff.h"
#include "wardrobe/garments/HatBlock.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

class Hatter : HatBlock {
 public:
  using HatBlock::HatBlock;

  Garment Make() {
    using Step = void (Hatter::*)();
    static const std::map<std::string_view, Step> steps = {
        {"beret", &Hatter::Beret}, {"sunhat", &Hatter::SunHat}, {"bucket", &Hatter::BucketHat}, {"beanie", &Hatter::Beanie},
        {"cap", &Hatter::Cap},     {"shako", &Hatter::Shako},   {"fedora", &Hatter::Fedora},    {"conical", &Hatter::Conical}};
    (this->*steps.at(order_.cut))();
    return std::move(hat_);
  }

 private:
  // ---- of cloth
  static Vec3 Slouched(Vec3 p) { return p + Vec3(.16f * p.y, -.18f * std::max(0.f, p.x) * std::hypot(p.x, p.z), 0); }
  void Beret() {
    Tilt({-14, 0, 12});
    Add(Turned({{.001f, .68f}, {.4f, .67f}, {.85f, .56f}, {1.18f, .38f}, {1.33f, .21f}, {1.31f, .1f}, {1.14f, .03f}, {1.04f, 0},
                {1.03f, -.07f},
                {.97f, -.07f}},
               Slouched),
        main_);
    Add(Turned({{1.025f, .02f}, {1.06f, .01f}, {1.06f, -.09f}, {.99f, -.1f}}),
        Plain(order_.fabric, order_.mainColour * Color{.8f, .8f, .8f, 1}));
    HideHair(.06f);
    if (order_.Has("buttons")) return Owl();
    Wire({OnHead({.08f, .66f, 0}), OnHead({.1f, .8f, .02f})}, .026f, main_);
  }
  void Owl() {  // its eyes are buttons
    for (const float side : {1.f, -1.f}) {
      const Ground::Spot eye = Spot(side * .3f, .2f, 1.33f);
      Pin(eye, Solid(Circle(.17f), {.05f, .02f, .02f}), Plain("feather", order_.secondColour));
      Pin(eye, Solid(Circle(.105f), {.08f, .03f, .03f}), Plain("satin", ColourOf("#E39A2D")), {0, 0, .03f});
      Pin(eye, Solid(Circle(.045f, 12), {.08f, .01f, .02f}), Plain("satin", ColourOf("#1A1512")), {0, 0, .06f});
      Pin(Spot(side * .5f, .42f, 1.1f), Solid(Shape{{-.1f, -.05f}, {.1f, -.05f}, {side * .07f, .25f}}, {.06f, .015f}), main_);
    }
    Pin(Spot(0, .1f, 1.33f), Gem(.05f, .06f, .13f), Plain("satin", ColourOf("#E39A2D")));
    const Surface top =
        Turned({{.001f, .68f}, {.4f, .67f}, {.85f, .56f}, {1.18f, .38f}, {1.33f, .21f}, {1.31f, .1f}, {1.12f, .03f}}, Slouched);
    hat_.pieces.push_back(Fluff(top, {.count = 900, .length = .15f, .width = .1f, .fall = {0, -.7f, 0}}, main_));
  }

  void SunHat() {
    Tilt({-13, 0, 5});
    const auto wave = [](Vec3 p) {
      const float r = std::hypot(p.x, p.z), a = std::atan2(p.x, p.z);
      return p + Vec3(0, .14f * std::max(0.f, r - 1.05f) * (std::cos(2 * a) * .8f + .25f * std::sin(3 * a + 1)), 0);
    };
    Add(Turned({{.001f, .78f}, {.45f, .77f}, {.78f, .69f}, {.93f, .5f}, {1, .05f}, {1.06f, 0}, {1.5f, -.04f}, {2.05f, -.12f}, {2.5f, -.26f},
                {2.49f, -.3f}},
               wave),
        main_);
    Surface below = Turned({{2.49f, -.3f}, {2.0f, -.16f}, {1.06f, -.04f}, {.98f, -.03f}}, wave);
    below.FaceAlong([](const Point&) { return Vec3(0, -1, 0); });
    std::vector<Vec3> normals = below.Normals();
    for (Vec3& normal : normals) normal = Unit(normal + Vec3(0, .9f, .5f));  // straw lets light through
    hat_.pieces.push_back({.surface = std::move(below), .fabric = main_, .normals = std::move(normals)});
    AddRibbon(wave);
    HideHair(.04f, .5f);
  }
  // The ends of its bow lie on the brim: what would hang lower goes on outward, and is bent as the brim is.
  void AddRibbon(const std::function<Vec3(Vec3)>& bend) {
    Add(Turned({{.98f, .27f}, {1.01f, .26f}, {1.05f, .06f}, {1.01f, .04f}}), second_);
    const Vec3 out(std::sin(2.1f), 0, std::cos(2.1f));
    Surface bow = Bow({out * 1.04f + Vec3(0, .18f), out, Head()}, .42f, .75f);
    bow.Move([&](const Point& point) {
      const Vec3 p = point.position;
      const float far = std::hypot(p.x, p.z), farther = far + std::max(0.f, .05f - p.y), brim = .05f - .1f * (farther - 1);
      return OnHead(bend({p.x * farther / far, std::max(p.y, brim), p.z * farther / far}));
    });
    Add(std::move(bow), second_);
  }

  void BucketHat() {
    Tilt({-12, 0, 0});
    Add(Turned({{.001f, .76f}, {.6f, .76f}, {.84f, .72f}, {.89f, .66f}, {1.06f, .08f}, {1.09f, 0}, {1.5f, -.4f}, {1.48f, -.43f},
                {1.06f, -.04f}}),
        main_);
    for (const float t : {.12f, .34f, .56f, .78f})
      Add(Cord(form_, Around(-.01f - .4f * t, 1.11f + .41f * t), .012f, 4, {.isClosed = true, .weights = Head()}), second_);
    Wire(Around(.685f, .88f), .016f, second_, true);
    HideHair(.04f, .3f);
  }

  void Beanie() {
    Tilt({-14, 0, 0});
    Add(Turned({{.001f, .82f}, {.34f, .79f}, {.66f, .67f}, {.9f, .47f}, {1.04f, .2f}, {1.06f, 0}, {1.06f, -.1f}}), main_);
    const Fabric rib = Plain("rib", order_.mainColour);
    Add(Turned({{1.05f, .2f}, {1.1f, .17f}, {1.12f, .05f}, {1.1f, -.12f}, {1.03f, -.14f}}), rib);
    const Fabric wool = Plain("fleece", order_.secondColour);
    const Surface core = Moving(Placed(Ball(.22f, 16), OnHead({0, .95f, 0})), Head());
    Add(core, wool);
    hat_.pieces.push_back(Fluff(core, {.count = 700, .length = .1f, .width = .05f, .fall = {0, 0, 0}}, wool));
    HideHair(0);
  }

  // ---- with a peak
  void Cap() {
    Tilt({-7, 0, 0});
    const Profile crown = {{.001f, .74f}, {.3f, .72f}, {.62f, .61f}, {.87f, .42f}, {1.01f, .18f}, {1.06f, 0}, {1.03f, -.03f}};
    Add(Turned(crown), main_);
    Add(Peak(.72f, .12f), main_);
    Pin({OnHead({0, .74f, 0}), turn_ * Vec3(0, 1, 0), Head()}, Solid(Circle(.06f), {.05f, .02f, .02f}), main_);
    const Fabric seam = Plain("cotton", order_.mainColour * Color{.7f, .7f, .7f, 1});
    for (int i = 0; i < 6; ++i) {  // six panels
      Path path;
      for (const Vec2 at : crown) path.push_back(At(float(i) * Pi / 3, at.y, at.x * 1.005f));
      Wire(path, .01f, seam);
    }
    if (order_.Has("letter")) AddLetter();
    HideHair(0);
  }
  void AddLetter() {
    std::vector<Point> points;
    for (const float up : Steps(.13f, .47f, 6))
      for (const float across : Steps(-.2f, .2f, 7)) {
        const float out = Along({0, .18f, .42f, .61f}, {1.06f, 1.01f, .87f, .62f}, up) + .03f;
        const Vec3 place = At(across, up, out);
        const Vec2 uv(.02f + (across + .2f) / .4f * .96f, .02f + (up - .13f) / .34f * .96f);
        points.push_back({.position = place, .skin = place, .uv = uv, .weights = Head()});
      }
    Surface letter = Grid(std::move(points), 6);
    letter.FaceAlong([](const Point&) { return Vec3(0, 0, 1); });
    Add(std::move(letter), Lettered("Q", order_.secondColour, 1));
  }
  void Shako() {
    Tilt({-5, 0, 0});
    Add(Turned({{.001f, 1}, {.85f, 1}, {1.06f, .97f}, {1.05f, .86f}, {1.03f, .4f}, {1.06f, -.03f}, {1.02f, -.04f}}), main_);
    for (const float y : {.92f, .07f})
      Add(Turned({{1.03f, y + .07f}, {1.085f, y + .06f}, {1.085f, y - .06f}, {1.03f, y - .07f}}), second_);
    Add(Peak(.5f, .14f), Plain("vinyl", ColourOf("#15161C")));
    const Fabric& gold = Gold();
    Pin(Spot(0, .5f, 1.03f), Solid(Star({}, .3f, 0, 8), {.05f, .015f, .02f}), gold);
    Pin(Spot(0, .5f, 1.05f), Solid(Circle(.12f), {.08f, .03f, .03f}), Plain("enamel", order_.mainColour));
    Path loop;
    for (const float x : Steps(-1.2f, 1.2f, 25)) loop.push_back(At(x, .76f - .48f * std::cos(x * 1.3f), 1.05f));
    Wire(loop, .03f, gold);
    const Surface plume = Moving(Placed(Ball(.13f, 12), OnHead({0, 1.02f, .93f})), Head());
    hat_.pieces.push_back(
        Fluff(plume, {.count = 420, .length = .4f, .width = .07f, .fall = {0, .9f, 0}}, Plain("feather", ColourOf("#F5F1E6"))));
    HideHair(0);
  }

  void Fedora() {
    Tilt({-7, 0, 5});
    const auto pinch = [](Vec3 p) {  // in front, and a fold on top
      const float r = std::hypot(p.x, p.z), high = SmoothStep(p.y, .25f, .6f),
                  dent = high * std::exp(-Square(p.x / .3f)) * .2f * SmoothStep(1 - r, 0, .25f);
      const float side = 1 - .16f * high * SmoothStep(p.z, 0, .8f), brim = std::max(0.f, r - 1.08f);
      return Vec3(p.x * side, p.y - dent + brim * (.42f * Square(p.x / r) - .3f * std::max(0.f, p.z / r)), p.z);
    };
    Add(Turned({{.001f, .82f}, {.3f, .82f}, {.55f, .8f}, {.78f, .72f}, {.9f, .5f}, {1, .04f}, {1.06f, 0}, {1.35f, -.01f}, {1.72f, .02f},
                {1.715f, -.02f}, {1.35f, -.045f}, {1, -.04f}},
               pinch),
        main_);
    Add(Turned({{.955f, .25f}, {1.0f, .24f}, {1.035f, .05f}, {1, .03f}}), second_);
    Pin(Spot(1.5f, .15f, 1.0f), Solid(RoundedBox({}, {.14f, .2f}, .02f), {.05f, .015f}), second_);
    HideHair(.05f, .2f);
  }
  void Conical() {
    Tilt({-5, 0, 0});
    high_ = 1.15f;  // it stands off her head
    Add(Turned({{.001f, 1.0f}, {.1f, .98f}, {.5f, .75f}, {1.2f, .33f}, {2.05f, -.2f}, {2.04f, -.23f}, {1.2f, .28f}, {.4f, .75f}}), main_);
    for (const float r : {.5f, .88f, 1.28f, 1.67f, 2.03f})
      Wire(Around(.745f - (r - .5f) * .605f + .015f, r), .014f, Plain("straw", order_.mainColour * Color{.78f, .72f, .62f, 1}), true);
    for (const float side : {1.f, -1.f}) {  // a ribbon below her chin
      Path path = {At(side * 1.35f, .35f, 1.05f)};
      for (const Vec3 p : {Vec3(.92f, -.9f, .25f), Vec3(.72f, -1.6f, .42f), Vec3(.28f, -2.02f, .62f), Vec3(0, -2.08f, .68f)})
        path.push_back(centre_ + p * Vec3(side, 1, 1));
      Add(Band(form_, Curved(path, 6), {0, .2f, 1}, .1f, .012f, {.weights = Head()}), second_);
    }
    HideHair(.1f);
  }
};

Garment MakeHat(const DressForm& form, const Order& order) {
  if (IsHeadscarf(order)) return MakeHeadscarf(form, order);
  if (IsHeaddress(order)) return MakeHeaddress(form, order);
  return IsHeadpiece(order) ? MakeHeadpiece(form, order) : Hatter(form, order).Make();
}

const Makes hats({24}, MakeHat);

}  // namespace
