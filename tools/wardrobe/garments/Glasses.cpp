#include "wardrobe/cloth/Solids.h"

namespace {

class Optician {
 public:
  Optician(const DressForm& form, const Order& order)
      : form_(form), order_(order), eye_(form.Wearer().EyeOf('L').middle), frame_(MainFabric(order)), isWire_(order.fabric == "metal") {}

  Garment Make() {
    if (order_.cut == "visor") Visor();
    else Frames();
    for (const float side : {1.f, -1.f}) AddTemple(side);
    if (order_.Has("bead chain")) AddBeadChain();
    return std::move(glasses_);
  }

 private:
  static Weights Head() { return OnlyBone("Bip01 Head"); }
  void Wire(const Path& path, float radius, const Fabric& fabric, bool isClosed = false) {
    glasses_.Add(Cord(form_, path, radius, 8, {.isClosed = isClosed, .weights = Head()}), fabric);
  }

  // The front bends around her face.
  Vec3 Place(Vec2 p, float ahead = 0) const {
    return {p.x, eye_.y + p.y, eye_.z + .40f - .15f * std::pow(std::abs(p.x) / .5f, 2.2f) * .5f + ahead};
  }

  // A lens as seen from the front, for her left eye: from its middle.
  Shape Lens() const {
    const float size = order_.length == "large" ? 1.15f : order_.length == "small" ? .72f : .95f;
    Shape shape;
    if (order_.cut == "heart") shape = Moved(Heart({}, .285f), {0, .03f});
    else if (order_.cut == "square") shape = RoundedBox({}, {.52f, .38f}, .09f, -.02f);
    else if (order_.cut == "oval") shape = Ellipse({}, {.29f, .17f});
    else if (order_.cut == "cateye")
      shape = Drawn({{-.25f, .08f}, {-.05f, .15f}, {.17f, .2f}, {.36f, .27f}, {.29f, .02f}, {.12f, -.16f}, {-.1f, -.17f}, {-.23f, -.07f}});
    else if (order_.cut == "aviator")
      shape = Drawn({{-.25f, .16f}, {0, .19f}, {.25f, .17f}, {.29f, .02f}, {.18f, -.2f}, {0, -.27f}, {-.16f, -.17f}, {-.26f, .02f}});
    else shape = Circle(.25f, 32);
    for (Vec2& place : shape) place = place * size;
    return shape;
  }

  Fabric Glass() const {
    const bool isClear = order_.cut == "square" || (order_.cut == "round" && order_.length == "medium");  // for reading
    Fabric glass = Plain("glass", isClear ? Color{.93f, .96f, 1, .16f} : Tint().WithAlpha(.74f));
    glass.isSheer = true;
    return glass;
  }
  Color Tint() const {
    if (order_.Has("panda")) return {.12f, .12f, .14f, 1};
    return order_.secondColour;
  }

  void Frames() {
    const Shape lens = Lens();
    const float thick = isWire_               ? .017f
                        : order_.Has("panda") ? .07f
                                              : .029f,
                x = std::max(eye_.x + .01f, -std::ranges::min_element(lens, {}, &Vec2::x)->x + .08f);
    const auto [inner, outer] = std::ranges::minmax(lens, {}, &Vec2::x);
    for (const float side : {1.f, -1.f}) {
      Path rim;
      for (const Vec2 p : lens) rim.push_back(Place({side * (x + p.x), p.y - .04f}));
      Wire(rim, thick, frame_, true);
      glasses_.Add(Pane(rim), Glass());
      if (order_.Has("citrus")) AddSlices(side, x);
      if (order_.Has("panda")) AddEar(side, x);
      if (order_.Has("tail fins")) AddTailFin(side, x + std::ranges::max_element(lens, {}, &Vec2::x)->x);
    }
    hinge_ = {x + outer.x, std::clamp(outer.y, -.02f, .2f) - .04f};
    Path bridge;
    for (const float t : Steps(-1, 1, 9)) bridge.push_back(Place({t * (x + inner.x), .03f + .05f * (1 - t * t)}, .02f));
    Wire(bridge, thick * .9f, frame_);
    if (order_.cut == "aviator") Wire({Place({-x + .02f, .17f}), Place({0, .185f}, .01f), Place({x - .02f, .17f})}, thick, frame_);
  }

  Surface Pane(const Path& rim) const {
    Vec3 middle;
    for (const Vec3 place : rim) middle += place / float(rim.size());
    std::vector<Point> points;
    for (const float out : {.001f, .5f, 1.f})
      for (std::size_t i = 0; i <= rim.size(); ++i) {
        const Vec3 place = Lerp(middle + Vec3(0, 0, .03f), rim[i % rim.size()], out);
        points.push_back({.position = place, .skin = place, .uv = place.Flat(), .weights = Head()});
      }
    Surface pane = Grid(std::move(points), 3);
    pane.FaceAlong([](const Point&) { return Vec3(0, 0, 1); });
    return pane;
  }

  // Each lens is half a fruit.
  void AddSlices(float side, float x) {
    const Fabric pith = Plain("acetate", ColourOf("#FFF3C4"));
    for (int i = 0; i < 8; ++i) {
      const Vec2 out(std::cos(float(i) * Pi / 4), std::sin(float(i) * Pi / 4)), middle(side * x, -.04f);
      Wire({Place(middle + out * .03f, .035f), Place(middle + out * .25f, .015f)}, .011f, pith);
    }
    Path rind;
    for (const Vec2 p : Circle(.255f, 28)) rind.push_back(Place(Vec2(side * x, -.04f) + p, .012f));
    Wire(rind, .014f, pith, true);
  }
  void AddEar(float side, float x) {
    const Surface ear = Placed(Solid(Circle(.12f), {.07f, .03f, .02f}), Place({side * (x + .17f), .31f}));
    glasses_.Add(Moving(ear, Head()), frame_);
    Path white;
    for (const Vec2 p : Circle(.2f, 28)) white.push_back(Place(Vec2(side * x, -.04f) + p, .05f));
    Wire(white, .02f, Plain("acetate", order_.secondColour), true);
  }

  void AddTailFin(float side, float x) {  // with its light, as on the car
    const Shape fin = Drawn({{-.12f, -.1f}, {.06f, -.02f}, {.2f, .2f}, {.12f, .22f}, {-.06f, .08f}, {-.2f, .04f}});
    const Quaternion turn = side > 0 ? Quaternion() : Quaternion::FromAxis({0, 1, 0}, 180);
    glasses_.Add(Moving(Placed(Solid(fin, {.07f, .025f}), Place({side * x, .2f}, .02f), turn), Head()), frame_);
    for (const float up : {0.f, .075f})
      glasses_.Add(Moving(Placed(Ball(.038f - up * .12f, 10), Place({side * (x + .02f + up), .21f + up}, .065f)), Head()),
                   Plain("enamel", ColourOf("#E2303A")));
    for (const float in : {.12f, .2f, .28f})
      glasses_.Add(Moving(Placed(Ball(.018f, 6), Place({side * (x - in), .17f - in * .35f}, .04f)), Head()),
                   Plain("crystal", ColourOf("#F4F8FF")));
  }

  void AddBeadChain() {  // from ear to ear behind her neck, so that they are never lost
    const Vec3 ear(std::abs(EarTop().x) + .02f, EarTop().y - .12f, EarTop().z - .1f);
    Path chain = {
        ear, ear + Vec3(.14f, -.7f, .28f), {.9f, form_.neck + .1f, .5f}, {.95f, form_.neck - .2f, -.1f}, {0, form_.neck - .02f, -.95f}};
    for (std::size_t i = chain.size() - 1; i-- > 0;) chain.push_back(chain[i] * Vec3(-1, 1, 1));
    const Path places = Evenly(Curved(chain, 10), .11f);
    Surface gold, beads;
    for (std::size_t i = 0; i < places.size(); ++i) (i % 4 == 0 ? beads : gold).Add(Placed(Ball(i % 4 == 0 ? .055f : .028f, 8), places[i]));
    const auto hangs = [&](Surface thing) {
      for (Point& point : thing.points) {
        const float low = SmoothStep(form_.neck + .9f - point.skin.y, 0, .8f);
        point.weights = (Head() * (1 - low)).Add(OnlyBone("Bip01 Spine3"), low);
      }
      return thing;
    };
    glasses_.Add(hangs(std::move(gold)), Gold());
    glasses_.Add(hangs(std::move(beads)), Plain("pearl", order_.secondColour));
  }

  // One pane from ear to ear, with light in it.
  void Visor() {
    constexpr float Wide = .82f;
    const auto sheet = [&](float low, float high, float ahead) {
      std::vector<Point> points;
      for (const float up : Steps(0, 1, 5))
        for (const float x : Steps(-Wide, Wide, 33)) {
          const float nose = .1f * std::exp(-Square(x / .14f)), corner = .16f * SmoothStep(std::abs(x), .45f, Wide);
          const Vec3 place = Place({x, Lerp(low + float(low < 0) * (nose + corner), high, up)},
                                   ahead + .06f * std::cos(x * 1.6f) - .3f * Square(x) * x * x);
          points.push_back({.position = place, .skin = place, .uv = place.Flat(), .weights = Head()});
        }
      Surface pane = Grid(std::move(points), 5);
      pane.FaceAlong([](const Point&) { return Vec3(0, 0, 1); });
      return pane;
    };
    Fabric glass = Plain("metal", order_.secondColour.WithAlpha(.82f));
    glass.isSheer = true;
    glasses_.Add(sheet(-.2f, .17f, 0), glass);
    glasses_.Add(sheet(.15f, .25f, .02f).Hemmed(.04f), frame_);
    hinge_ = {Wide - .04f, .17f};
  }

  // To where the ear meets the head, and down behind it.
  void AddTemple(float side) {
    const Vec3 start = Place({side * hinge_.x, hinge_.y}), ear(side * (std::abs(EarTop().x) - .03f), EarTop().y + .03f, EarTop().z);
    Path temple = {start};
    for (const float t : {.2f, .4f, .6f, .8f}) temple.push_back(Beside(Lerp(start, ear, t)));
    temple.push_back(ear), temple.push_back(ear + Vec3(side * -.03f, -.2f, -.16f));
    Wire(Curved(temple, 4), isWire_ ? .016f : .022f, frame_);
  }
  // No nearer to the middle than her head is wide there.
  Vec3 Beside(Vec3 place) const {
    float wide = std::abs(place.x);
    for (const Vec3 skin : form_.Wearer().Skin())
      if (std::hypot(skin.y - place.y, skin.z - place.z) < .09f) wide = std::max(wide, std::abs(skin.x) + .03f);
    return {std::copysign(wide, place.x), place.y, place.z};
  }
  Vec3 EarTop() const {
    Vec3 highest(0, -99, 0);
    for (std::size_t i = 0; i < HumanData::SkinPoints; ++i) {
      const Vec3 neutral = form_.Wearer().Data().base[i], place = form_.Wearer().Points()[i];
      if (neutral.x > .79f && neutral.y > 7 && neutral.y < 7.6f && neutral.z < .45f && neutral.z > -.1f && place.y > highest.y)
        highest = place;
    }
    return highest;
  }

  const DressForm& form_;
  const Order& order_;
  const Vec3 eye_;
  const Fabric frame_;
  const bool isWire_;
  Vec2 hinge_;
  Garment glasses_;
};

Garment MakeGlasses(const DressForm& form, const Order& order) { return Optician(form, order).Make(); }

const Makes glasses({22}, MakeGlasses);

}  // namespace
