#include "wardrobe/garments/HatBlock.h"
#include "wardrobe/garments/Trinkets.h"
#include "wardrobe/geometry/Neighbours.h"

namespace {

class SmallHats : HatBlock {
 public:
  using HatBlock::HatBlock;

  using Step = void (SmallHats::*)();
  static const std::map<std::string_view, Step>& Cuts() {
    static const std::map<std::string_view, Step> steps = {
        {"pillbox", &SmallHats::Pillbox}, {"fascinator", &SmallHats::Fascinator}, {"veil", &SmallHats::Veil},
        {"hairpin", &SmallHats::Hairpin}, {"tiara", &SmallHats::Tiara},           {"wreath", &SmallHats::Wreath},
        {"mask", &SmallHats::Mask}};
    return steps;
  }

  Garment Make() {
    (this->*Cuts().at(order_.cut))();
    return std::move(hat_);
  }

 private:
  void Pillbox() {
    Tilt({-16, 0, 10});
    centre_.y += .06f;
    Add(Turned({{.001f, .72f}, {.6f, .72f}, {.68f, .69f}, {.7f, .62f}, {.74f, .36f}, {.74f, .28f}, {.7f, .27f}}), main_);
    Fabric net = Plain("mesh", order_.secondColour);
    Surface veil = Turned({{.72f, .4f}, {.95f, .25f}, {1.1f, .02f}, {1.16f, -.28f}, {1.17f, -.55f}});
    Add(veil.Cut([&](const Point& p) { return 1.35f - std::abs(std::atan2(p.position.x, p.position.z - centre_.z)); }), net);
    Pin(Spot(.7f, .52f, .76f), Solid(Circle(.07f), {.04f, .02f, .02f}), Pearl());
    HideHair(.4f, 0, .66f);
  }
  void Fascinator() {
    Tilt({-14, 0, -24});
    if (order_.fabric == "feather") return AddPlumes({OnHead({0, .68f, .05f}), turn_ * Unit(Vec3(0, 1, .35f)), Head()});
    centre_.y += .21f;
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
    Path through = {OnHead({std::sin(over) * .98f, std::cos(over) * .79f + lift * .3f, -.2f}),
                    OnHead({std::sin(side * .8f) * wide * .9f, .58f, -.8f - lift + .3f * ahead}),
                    OnHead({std::sin(side * .9f) * wide, .2f, -1.12f - lift + .35f * ahead})};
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
    const float x = std::abs(p.x), top = .33f + .28f * x + .12f * std::exp(-Square(x / .12f)) - .25f * SmoothStep(x, .4f, .7f) - p.y;
    return std::min({top, p.y + .2f + .1f * std::cos(x * 7) - .2f * SmoothStep(x, .5f, .75f), .7f - x});
  }
  static Vec2 EyeHole(float angle, float side) {
    return {side * (.305f + .205f * std::cos(angle)), .115f * std::sin(angle) + .012f * std::cos(angle)};
  }
  static float OutsideEyes(Vec2 p) { return std::hypot((std::abs(p.x) - .305f) / .205f, (p.y - .06f * (std::abs(p.x) - .3f)) / .115f) - 1; }
  static constexpr Vec2 BetweenEyes{0, 7.24f};

  void Mask() {
    hat_.isInHair = false;
    const Figure& figure = form_.Wearer();
    const std::vector<Vec3>& base = figure.Data().base;
    const std::vector<Vec3> places = figure.Rounder().Of(figure.Skin()),
                            neutral = figure.Rounder().Of(std::vector<Vec3>(base.begin(), base.begin() + HumanData::SkinPoints));
    Surface face;
    for (std::size_t i = 0; i < places.size(); ++i)
      face.points.push_back({.position = places[i], .skin = neutral[i], .uv = places[i].Flat(), .weights = Head()});
    face.triangles = Triangulated(figure.Rounder().Quads());
    face = face.Cut([](const Point& p) { return std::min(p.skin.z - .55f, p.skin.y - 6.7f); });
    face.MoveOut(.06f);  // first: once cut, its edge has slivers that stand up
    const Surface mask = WithoutLinings(face.Carved([](const Point& p) {
      const Vec2 at = p.skin.Flat() - BetweenEyes;
      return std::min(InsideMask(at), OutsideEyes(at));
    }));
    std::vector<Shape> rims(3);
    for (const float angle : Steps(0, 2 * Pi - .05f, 125)) {
      Vec2 edge;
      while (InsideMask(edge) > 0) edge += Vec2(std::cos(angle), std::sin(angle)) * .002f;
      rims[0].push_back(edge);
    }
    for (const float angle : Steps(0, 2 * Pi - .1f, 62)) rims[1].push_back(EyeHole(angle, 1)), rims[2].push_back(EyeHole(angle, -1));
    for (const Shape& rim : rims) AddRim(mask, rim);
    Add(mask, main_);
  }
  // Skin goes on behind her lids and inside her nose: only what hangs together with her forehead is seen.
  static Surface WithoutLinings(Surface mask) {
    const Neighbours joined(mask.triangles, mask.points.size());
    std::vector<bool> isSeen(mask.points.size());
    const auto height = [](const Point& p) { return p.skin.y; };
    std::vector<int> next = {int(std::ranges::max_element(mask.points, {}, height) - mask.points.begin())};
    while (!next.empty()) {
      const int point = next.back();
      next.pop_back();
      if (isSeen[std::size_t(point)]) continue;
      isSeen[std::size_t(point)] = true;
      next.insert(next.end(), joined.Of(point).begin(), joined.Of(point).end());
    }
    std::erase_if(mask.triangles, [&](const Triangle& t) { return !isSeen[std::size_t(t[0])]; });
    return mask.Compact();
  }
  void AddRim(const Surface& mask, const Shape& rim) {
    Path line;
    for (const Vec2 place : rim) {
      const auto distance = [&](const Point& p) { return (p.skin.Flat() - BetweenEyes - place).Length(); };
      line.push_back(std::ranges::min_element(mask.points, {}, distance)->position);
    }
    line.push_back(line.front());
    line = Evenly(line, .045f);
    line.pop_back();
    const std::size_t count = line.size();
    Path soft;  // without the steps from one point of the mask to the next
    for (std::size_t i = 0; i < count; ++i) soft.push_back((line[(i + count - 1) % count] + line[i] * 2 + line[(i + 1) % count]) / 4);
    Wire(soft, .026f, Gold(), true);
  }
};

}  // namespace

bool IsHeadpiece(const Order& order) { return SmallHats::Cuts().contains(order.cut); }

Garment MakeHeadpiece(const DressForm& form, const Order& order) { return SmallHats(form, order).Make(); }
