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
        {"beret", &Hatter::Beret},     {"sunhat", &Hatter::SunHat},   {"bucket", &Hatter::BucketHat}, {"fascinator", &Hatter::Fascinator},
        {"beanie", &Hatter::Beanie},   {"cap", &Hatter::Cap},         {"pillbox", &Hatter::Pillbox},  {"fedora", &Hatter::Fedora},
        {"conical", &Hatter::Conical}, {"hairpin", &Hatter::Hairpin}, {"tiara", &Hatter::Tiara},      {"mask", &Hatter::Mask},
        {"shako", &Hatter::Shako},     {"wreath", &Hatter::Wreath},
        {"veil", &Hatter::Veil}};
    (this->*steps.at(order_.cut))();
    return std::move(hat_);
  }

 private:
  // ---- of cloth
  static Vec3 Slouched(Vec3 p) { return p + Vec3(.16f * p.y, -.18f * std::max(0.f, p.x) * std::hypot(p.x, p.z), 0); }
  void Beret() {
    Tilt({-14, 0, 12});
    Add(Turned({{.001f, .68f}, {.4f, .67f}, {.85f, .56f}, {1.18f, .38f}, {1.33f, .21f}, {1.31f, .1f}, {1.12f, .03f}, {.98f, 0},
                {.97f, -.07f},
                {.93f, -.07f}},
               Slouched),
        main_);
    Add(Turned({{.965f, .02f}, {1.0f, .01f}, {1.0f, -.09f}, {.95f, -.1f}}),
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
                {2.49f, -.3f}, {2.0f, -.16f}, {1.06f, -.04f}, {.98f, -.03f}},
               wave),
        main_);
    AddRibbon(.06f, .26f, true);
    HideHair(.06f);
  }
  void AddRibbon(float low, float high, bool hasBow) {
    const float wide = 1.03f;
    Add(Turned({{wide - .05f, high + .01f}, {wide - .02f, high}, {wide + .02f, low}, {wide - .02f, low - .02f}}), second_);
    if (hasBow) Add(Bow(Spot(2.1f, (low + high) / 2 + .02f, 1.04f), .42f, .75f), second_);
  }

  void BucketHat() {
    Tilt({-12, 0, 0});
    Add(Turned({{.001f, .76f}, {.6f, .76f}, {.84f, .72f}, {.88f, .66f}, {1.01f, .08f}, {1.05f, 0}, {1.5f, -.4f}, {1.48f, -.43f},
                {1.02f, -.04f}}),
        main_);
    for (const float t : {.12f, .34f, .56f, .78f})
      Add(Cord(form_, Around(-.01f - .4f * t, 1.07f + .445f * t), .012f, 4, {.isClosed = true, .weights = Head()}), second_);
    Wire(Around(.685f, .88f), .016f, second_, true);
    HideHair(.04f);
  }

  void Beanie() {
    Tilt({-14, 0, 0});
    Add(Turned({{.001f, .82f}, {.34f, .79f}, {.66f, .67f}, {.88f, .47f}, {.99f, .2f}, {1.02f, 0}, {1.02f, -.1f}}), main_);
    const Fabric rib = Plain("rib", order_.mainColour);
    Add(Turned({{1.01f, .2f}, {1.07f, .17f}, {1.09f, .05f}, {1.07f, -.12f}, {1, -.14f}}), rib);
    const Fabric wool = Plain("fleece", order_.secondColour);
    const Surface core = Moving(Placed(Ball(.22f, 16), OnHead({0, .95f, 0})), Head());
    Add(core, wool);
    hat_.pieces.push_back(Fluff(core, {.count = 700, .length = .1f, .width = .05f, .fall = {0, 0, 0}}, wool));
    HideHair(0);
  }

  // ---- with a peak
  void Cap() {
    Tilt({-7, 0, 0});
    const Profile crown = {{.001f, .74f}, {.3f, .72f}, {.62f, .61f}, {.85f, .42f}, {.97f, .18f}, {1, 0}, {.97f, -.03f}};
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
        const float out = Along({0, .18f, .42f, .61f}, {1, .97f, .85f, .62f}, up) + .035f;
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
    Add(Turned({{.001f, 1}, {.85f, 1}, {1.06f, .97f}, {1.05f, .86f}, {1, .4f}, {1, -.03f}, {.96f, -.04f}}), main_);
    for (const float y : {.92f, .07f})
      Add(Turned({{1, y + .07f}, {1.05f + .03f * y, y + .06f}, {1.05f + .03f * y, y - .06f}, {1, y - .07f}}), second_);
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
    HideHair(.05f);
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

  // ---- small ones
  void Pillbox() {
    Tilt({-16, 0, 10});
    centre_.y += .06f;
    Add(Turned({{.001f, .72f}, {.6f, .72f}, {.68f, .69f}, {.7f, .62f}, {.74f, .36f}, {.7f, .34f}, {.001f, .4f}}), main_);
    Fabric net = Plain("mesh", order_.secondColour);
    Surface veil = Turned({{.72f, .4f}, {.95f, .25f}, {1.1f, .02f}, {1.16f, -.28f}, {1.17f, -.55f}});
    Add(veil.Cut([&](const Point& p) { return 1.35f - std::abs(std::atan2(p.position.x, p.position.z - centre_.z)); }), net);
    Pin(Spot(.7f, .52f, .76f), Solid(Circle(.07f), {.04f, .02f, .02f}), Pearl());
  }
  void Fascinator() {
    Tilt({-14, 0, -24});
    if (order_.fabric == "feather") return AddPlumes({OnHead({0, .68f, .05f}), turn_ * Unit(Vec3(0, 1, .35f)), Head()});
    centre_.y += .14f;
    Add(Turned({{.001f, .66f}, {.34f, .66f}, {.46f, .6f}, {.44f, .56f}, {.001f, .58f}}), Plain("satin", order_.mainColour));
    const Ground::Spot spot{OnHead({0, .68f, .05f}), turn_ * Unit(Vec3(0, 1, .35f)), Head()};
    auto [outer, inner] = Peony(1);
    Pin(spot, std::move(outer), Plain("silk", order_.secondColour)), Pin(spot, std::move(inner), Plain("silk", order_.mainColour));
    Surface veil = Turned({{.42f, .58f}, {.8f, .44f}, {1.02f, .2f}, {1.08f, -.1f}});
    Add(veil.Cut([&](const Point& p) { return .8f - std::abs(std::atan2(p.position.x, p.position.z - centre_.z) - .3f); }),
        Plain("mesh", order_.secondColour));
  }
  void AddPlumes(const Ground::Spot& spot) {
    const Fabric bars = Plain("feather", order_.secondColour);
    for (int i = 0; i < 5; ++i) {
      const float length = 1.5f - .16f * float(i), lean = -44 + 15 * float(i);
      Shape left, right;
      for (const float t : Steps(0, 1, 14)) {
        const float wide = .13f * std::pow(std::sin(3.1f * (.05f + .95f * t)), .6f), bend = .35f * t * t;
        left.push_back({bend - wide, length * t}), right.push_back({bend + wide, length * t});
      }
      const Quaternion turn = Quaternion::FromAxis({0, 0, 1}, lean) * Quaternion::FromAxis({1, 0, 0}, 35);
      Pin(spot, Placed(Solid(Joined(left, right, true), {.014f, .004f}), {}, turn), i % 2 == 0 ? main_ : bars, {0, 0, .04f * float(i)});
    }
    Pin(spot, Solid(Circle(.13f), {.08f, .03f, .04f}), Plain("satin", order_.secondColour), {0, 0, .12f});
  }
  // Two layers of tulle that fall from a comb with pearls over her back.
  void Veil() {
    Tilt({-10, 0, 0});
    const float hem = form_.HemHeight(order_.length);
    for (const Vec2 layer : {Vec2(hem, 0), Vec2(form_.bust - .3f, .14f)}) {  // where it ends, and how far outside it lies
      const Surface tulle = VeilLayer(layer.x, layer.y);
      Path edge;
      for (const Point& p : tulle.points)
        if (p.along == 1) edge.push_back(p.position);
      Add(Cord(form_, edge, .018f, 5, {.weightsAt = [this](Vec3 p) { return OfVeil(p); }}), second_);
      Add(tulle, main_);
    }
    Path comb;
    for (const float angle : Steps(-.62f, .62f, 15)) comb.push_back(OnHead({std::sin(angle) * 1.02f, std::cos(angle) * .77f, -.14f}));
    Add(Moving(Beads(comb, [](std::size_t i) { return i % 2 == 0 ? .075f : .052f; }), Head()), Pearl());
  }
  Weights OfVeil(Vec3 place) const {
    const float low = SmoothStep(form_.neck + .9f - place.y, 0, 1.6f);
    return (Head() * (1 - low)).Add(OnlyBone("Bip01 Spine3"), low);
  }
  // From the comb over the back of her head; "side": -1 on her right to 1.
  Path VeilColumn(float side, float hem, float lift) const {
    const float over = side * .66f, wide = 1 + lift, ahead = side * side;
    Path through = {OnHead({std::sin(over) * .98f, std::cos(over) * .68f + lift * .3f, -.2f}),
                    OnHead({std::sin(side * .9f) * wide, .2f, -1.02f - lift + .35f * ahead})};
    for (const float y : Steps(form_.neck, hem, 3)) {
      const float fall = (form_.neck - y) / (form_.neck - form_.waist);
      through.push_back({side * (1.35f + .8f * fall) * wide, y, -1.25f - .45f * fall - lift + .45f * ahead});
    }
    Path column = Even(Curved(through, 6), VeilRows);
    for (std::size_t i = 0; i < VeilRows; ++i)
      column[i] += Vec3(.05f * std::sin(side * 25), 0, .1f * std::cos(side * 21 + lift * 9)) *
                   SmoothStep(float(i) / (VeilRows - 1), .1f, .8f);
    return column;
  }
  Surface VeilLayer(float hem, float lift) const {
    constexpr int Columns = 61;
    std::vector<Path> columns;
    for (const float side : Steps(-1, 1, Columns)) columns.push_back(VeilColumn(side, hem, lift));
    std::vector<Point> points;
    for (std::size_t row = 0; row < VeilRows; ++row)
      for (std::size_t i = 0; i < Columns; ++i) {
        const Vec3 place = columns[i][row];
        points.push_back({.position = place,
                          .skin = place,
                          .uv = {float(i) * .08f, -float(row) * .25f},
                          .along = float(row) / (VeilRows - 1),
                          .weights = OfVeil(place)});
      }
    Surface tulle = Grid(std::move(points), VeilRows);
    tulle.FaceAlong([](const Point&) { return Vec3(0, 0, -1); });
    return tulle;
  }
  static constexpr int VeilRows = 24;

  void Hairpin() {
    const Ground::Spot spot = Spot(.95f, .3f, .98f);
    const Fabric red = Plain("enamel", order_.secondColour);
    Wire({At(1.2f, .21f, .8f), At(.95f, .3f, 1.03f), At(.7f, .39f, 1.06f)}, .026f, main_);
    for (int i = 0; i < 6; ++i)
      Pin(spot,
          Placed(Solid(Drawn({{0, .05f}, {.09f, .16f}, {0, .26f}, {-.09f, .16f}}), {.03f, .01f, .015f}), {},
                 Quaternion::FromAxis({0, 0, 1}, float(i) * 60)),
          main_, {0, 0, .04f});
    Pin(spot, Ball(.075f, 12), red, {0, 0, .08f});
    for (const float x : {-.14f, 0.f, .14f}) {
      const float length = .5f + .14f * std::cos(x * 9);
      Pin(spot, Cord(form_, {{x, -.12f, .06f}, {x, -.12f - length, .08f}}, .01f, 5, {.weights = Weights()}), main_);
      for (const float t : {.35f, .68f, 1.f}) Pin(spot, Ball(t == 1 ? .055f : .036f, 8), red, {x, -.12f - length * t, .08f});
    }
  }
  void Tiara() {
    Tilt({-24, 0, 0});
    Wire(Around(.2f, .99f, -1.75f, 1.75f), .026f, main_);
    Wire(Around(.3f, .985f, -1.2f, 1.2f, 36), .016f, main_);
    const Fabric crystal = Plain("crystal", order_.secondColour);
    for (int i = -4; i <= 4; ++i) {
      const float angle = float(i) * .26f, high = .5f * std::pow(std::cos(angle * 1.15f), 1.4f) + .1f;
      for (const float side : {-.13f, .13f})
        Wire({At(angle + side, .22f, .99f), At(angle + side * .7f, .2f + high * .55f, 1), At(angle, .2f + high, .98f)}, .015f, main_);
      hat_.pieces.push_back(Faceted(Pinned(Gem(.05f, .05f, .08f), Spot(angle, .2f + high * .45f, 1.01f)), crystal));
      Pin(Spot(angle, .22f + high, .98f), Ball(i == 0 ? .05f : .034f, 8), i == 0 ? crystal : main_);
    }
  }
  void Wreath() {
    Tilt({-14, 0, 0});
    Wire(Around(.16f, 1, -2.8f, 2.8f), .022f, main_);
    const Fabric green = Plain("metal", order_.secondColour);
    for (int i = 0; i < 42; ++i) {
      const float side = i % 2 == 0 ? 1.f : -1.f, along = .16f + 2.5f * float(i / 2) / 21;
      const Ground::Spot spot = Spot(side * along, .16f, 1.02f);
      for (const float lean : {28.f, 112.f}) {  // the tips point to the front
        const Surface leaf = Placed(Solid(Drawn({{0, 0}, {.085f, .16f}, {0, .36f}, {-.085f, .16f}}), {.014f, .005f, .018f}), {},
                                    Quaternion::FromAxis({0, 0, 1}, side * lean) * Quaternion::FromAxis({1, 0, 0}, 16));
        Pin(spot, leaf, i % 6 < 4 ? main_ : green);
      }
    }
  }

  // ---- over her eyes, cut from her own face. Places are those of the neutral head, from between the eyes.
  static float InsideMask(Vec2 p) {
    const float x = std::abs(p.x), top = .33f + .28f * x + .12f * std::exp(-Square(x / .12f)) - p.y;
    return std::min({top, p.y + .2f + .1f * std::cos(x * 7) - .2f * SmoothStep(x, .5f, .75f), .7f - x});
  }
  static Vec2 EyeHole(float angle, float side) {
    return {side * (.305f + .205f * std::cos(angle)), .115f * std::sin(angle) + .012f * std::cos(angle)};
  }
  static float OutsideEyes(Vec2 p) { return std::hypot((std::abs(p.x) - .305f) / .205f, (p.y - .06f * (std::abs(p.x) - .3f)) / .115f) - 1; }
  static constexpr Vec2 BetweenEyes{0, 7.24f};

  void Mask() {
    const Figure& figure = form_.Wearer();
    const std::vector<Vec3>& base = figure.Data().base;
    const std::vector<Vec3> places = figure.Rounder().Of(figure.Skin()),
                            neutral = figure.Rounder().Of(std::vector<Vec3>(base.begin(), base.begin() + HumanData::SkinPoints));
    Surface face;
    for (std::size_t i = 0; i < places.size(); ++i)
      face.points.push_back({.position = places[i], .skin = neutral[i], .uv = places[i].Flat(), .weights = Head()});
    face.triangles = Triangulated(figure.Rounder().Quads());
    Surface mask = face.Cut([](const Point& p) { return std::min(p.skin.z - .55f, p.skin.y - 6.7f); }).Carved([](const Point& p) {
      const Vec2 at = p.skin.Flat() - BetweenEyes;
      return std::min(InsideMask(at), OutsideEyes(at));
    });
    mask.MoveOut(.06f);
    std::vector<Shape> rims(3);
    for (const float angle : Steps(0, 2 * Pi - .2f, 32)) {
      Vec2 edge;
      while (InsideMask(edge) > 0) edge += Vec2(std::cos(angle), std::sin(angle)) * .01f;
      rims[0].push_back(edge);
    }
    for (const float angle : Steps(0, 2 * Pi - .4f, 16)) rims[1].push_back(EyeHole(angle, 1)), rims[2].push_back(EyeHole(angle, -1));
    for (const Shape& rim : rims) AddRim(mask, rim);
    Add(mask.Hemmed(.03f), main_);
  }
  void AddRim(const Surface& mask, const Shape& rim) {
    Path line;
    for (const Vec2 place : rim) {
      const auto distance = [&](const Point& p) { return (p.skin.Flat() - BetweenEyes - place).Length(); };
      line.push_back(std::ranges::min_element(mask.points, {}, distance)->position);
    }
    line = Curved(line, 3, true);
    line.pop_back();
    Wire(line, .026f, Gold(), true);
  }
};

Garment MakeHat(const DressForm& form, const Order& order) {
  if (IsHeadscarf(order)) return MakeHeadscarf(form, order);
  return IsHeaddress(order) ? MakeHeaddress(form, order) : Hatter(form, order).Make();
}

const Makes hats({24}, MakeHat);

}  // namespace
