#include "wardrobe/cloth/Fluff.h"
#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/ShoeTrims.h"

namespace {

bool IsOneOf(std::string_view word, std::initializer_list<std::string_view> words) { return std::ranges::find(words, word) != words.end(); }

bool IsOpen(const Order& order) { return IsOneOf(order.cut, {"sandal", "espadrille", "slipper", "wedge"}); }

float ShaftOf(const Order& order) {
  return order.length == "knee" ? 4.4f : order.length == "calf" ? 3 : order.length == "ankle" ? .75f : 0;
}

// Positive where there is leather: k runs from heel to toes, h is the height above the ground.
float Leather(const Order& order, float k, float h, float ankle) {
  if (const float shaft = ShaftOf(order); shaft > 0) return ankle + shaft - h;
  if (order.cut == "slingback") return std::max((k - .62f) * 2, std::min(Along({0, .6f}, {.60f, .25f}, k) - h, h - .34f));
  if (IsOneOf(order.cut, {"pump", "ballet", "platform"}))
    return std::max(Along({0, .25f, .55f, .75f}, {.66f, .44f, .27f, .25f}, k) - h, (k - .70f) * 2);
  if (order.cut == "slipper") return (k - .42f) * 2;
  if (IsOpen(order)) return std::min((k - .66f) * 2, (.90f - k) * 2);
  return std::max(Along({0, .3f, .6f}, {.78f, .62f, .60f}, k) - h, (k - .45f) * 2);
}

// Soles of fine shoes aren't seen from above.
float InsetOf(const Order& order) {
  if (IsOneOf(order.cut, {"sneaker", "wedge", "espadrille", "slipper", "platform", "skate", "combat"})) return 0;
  return order.cut == "sandal" ? .02f : .055f;
}

class Shoemaker {
 public:
  Shoemaker(const DressForm& form, const Order& order)
      : form_(form), order_(order),
        last_(form, {ShaftOf(order), IsOneOf(order.cut, {"pump", "slingback", "boot", "western"}), InsetOf(order)}),
        rise_(std::max(0.f, order.heel - order.sole) * .1f), thick_(order.sole * .1f + .027f) {}

  Garment Make() {
    AddUpper();
    AddSole();
    if (rise_ > .03f && !IsFilled()) AddHeel();
    if (IsOneOf(order_.cut, {"sandal", "espadrille"}) && order_.heel > 1) AddAnkleStrap();
    if (IsOneOf(order_.cut, {"sneaker", "combat", "skate"}) || order_.Has("laces")) AddLaces();
    if ((!IsOpen(order_) || order_.cut == "slipper") && !IsClear()) garment_.covers = Covers();
    if (order_.Has("odd pair")) return Halved(std::move(garment_), MainFabric(order_), Plain(order_.fabric, order_.secondColour));
    return std::move(garment_);
  }

 private:
  void Add(const Surface& left, const Fabric& fabric) { garment_.Add(AsPair(left), fabric); }
  static Piece PairOf(Piece left) {
    const std::size_t count = left.normals.size();
    for (std::size_t i = 0; i < count; ++i) left.normals.push_back(left.normals[i] * Vec3(-1, 1, 1));
    left.surface = AsPair(left.surface);
    if (left.isWritten)
      for (Point& point : left.surface.points) point.uv.x = point.position.x < 0 ? 1 - point.uv.x : point.uv.x;
    return left;
  }
  float Ankle() const { return form_.ankle.y - form_.floor; }
  // Soles that reach the ground everywhere, without a heel of their own.
  bool IsFilled() const {
    return IsOneOf(order_.cut, {"sneaker", "wedge", "espadrille", "slipper", "skate"}) || (order_.cut == "sandal" && order_.heel <= 1);
  }

  bool IsClear() const { return order_.fabric == "film"; }  // one sees her foot in it

  void AddUpper() {
    Surface upper = last_.Whole();
    if (IsClear()) upper.MoveOut(.05f);
    upper = upper.Carved([&](const Point& p) { return Leather(order_, last_.Along(p.skin), last_.Height(p.skin), Ankle()); });
    const Fabric fabric = MainFabric(order_);
    upper = Unrolled(form_, upper, Unrolling::Leg);
    FitAround(upper, fabric.size, 3.2f);
    RunOverInstep(form_, upper);
    Add(upper.Hemmed(.03f), fabric);
    for (const Piece& trim : ShoeTrims(form_, order_, last_, upper).pieces) garment_.pieces.push_back(PairOf(trim));
  }

  Fabric SoleFabric() const {
    const bool isOwn = IsClear() || order_.Has("white sole") || IsOneOf(order_.cut, {"sneaker", "wedge", "espadrille", "platform"});
    const Color dark = Lerp(order_.mainColour, Color{.07f, .06f, .06f, 1}, .75f);
    const Color colour = isOwn ? order_.secondColour : dark;
    return Plain(order_.cut == "platform" ? order_.fabric : "rubber", colour);
  }

  Fabric InsoleFabric() const {
    const Color main = order_.mainColour, colour = Lerp(main, ColourOf("#E3CBB0"), main.r + main.g + main.b > .6f ? .75f : .3f);
    return Plain("leather", colour);
  }

  void AddSole() {
    const float floor = form_.floor;
    const auto at = [floor](float height) { return [=](float) { return floor + height; }; };
    const auto bottom = [&, floor](float z) { return floor - thick_ - (IsFilled() ? rise_ * (1 - last_.Drop(z)) : 0); };
    if (order_.cut == "skate") return Add(last_.Slab(at(-.005f), at(-.09f)), SoleFabric()), AddBlade(last_.Slab(at(-.05f), bottom));
    const Surface sole = last_.Slab(at(-.005f), bottom);
    if (!IsOpen(order_) && order_.cut != "slingback") {  // the leather goes on below her foot, and an insole covers it
      if (ShaftOf(order_) == 0) Add(last_.Slab(at(.02f), at(-.02f), .7f), InsoleFabric());
      return Add(sole, SoleFabric());
    }
    const auto isInside = [&](const Point& p) { return p.position.y - floor + .01f; };  // what her foot stands on
    Add(sole.Cut(isInside), InsoleFabric());
    Add(sole.Cut([&](const Point& p) { return -isInside(p); }), SoleFabric());
  }

  void AddBlade(Surface below) {  // as thin as a knife, from her heel to her toes
    const Vec3 heel = last_.HeelPlace(), toes = last_.Edge().front();
    below.Move([&](const Point& p) {
      const float middle = Lerp(heel.x, toes.x, (p.position.z - heel.z) / (toes.z - heel.z));
      return Vec3(Lerp(middle, p.position.x, .07f), p.position.y, p.position.z);
    });
    Add(below, Plain("metal", order_.secondColour));
  }

  // Slim ones narrow quickly and stand a little further in front than they begin.
  void AddHeel() {
    const bool isSlim = IsOneOf(order_.cut, {"pump", "sandal", "slingback"});
    const float end = isSlim ? .05f : order_.cut == "western" ? .17f : .23f, height = rise_ + .02f;
    std::vector<Vec2> profile;
    for (const float s : Steps(0, 1, 9)) profile.push_back({end + (.2f - end) * std::pow(1 - s, 2.4f), -height * s});
    profile.push_back({.001f, -height});
    const Vec3 top = last_.HeelPlace() - Vec3(0, thick_ - .02f, 0);
    Surface heel = Lathe(form_, profile, {.centre = top, .weights = OnlyBone("Bip01 L Foot"), .sides = order_.Has("faceted") ? 5 : 20});
    heel.Move([&](const Point& p) { return p.position + Vec3(0, 0, .08f * (top.y - p.position.y) / height); });
    const bool isOfShoe = isSlim || order_.cut == "platform";
    Add(heel, order_.Has("clear heel") ? Plain("crystal", order_.secondColour) : isOfShoe ? MainFabric(order_) : SoleFabric());
  }

  void AddHeelStrap(float top) {  // from the sole up behind her heel
    Path path;
    for (const float y : Steps(top, form_.floor - .02f, 14)) {
      const float x = Lerp(last_.HeelPlace().x, form_.ankle.x, (y - form_.floor) / (top - form_.floor));
      const Vec3 behind = form_.OnSkin({x, y, last_.RearAt(y)}, .055f).position;
      path.push_back({x, y, path.empty() ? behind.z : std::min(behind.z, path.back().z)});
    }
    Add(Band(form_, path, {1, 0, 0}, .1f, .015f, {.weights = OnlyBone("Bip01 L Foot")}), MainFabric(order_));
  }

  void AddFeathers(const Surface& strap) {
    Piece feathers = Fluff(strap, {.count = 900, .length = .24f, .width = .15f, .fall = {0, -1, 0}},
                           MakeFabric("feather", "plain", order_.secondColour, {}));
    for (std::size_t i = 0; i < feathers.normals.size(); ++i)  // they take the light as one ring
      feathers.normals[i] = Unit((feathers.surface.points[i].position - form_.ankle) * Vec3(1, 0, 1) + Vec3(0, .2f, 0));
    garment_.pieces.push_back(PairOf(std::move(feathers)));
  }

  void AddAnkleStrap() {
    Path around;
    for (const float angle : Steps(0, 2 * Pi, 41))
      around.push_back(form_.OnSkin(form_.ankle + Vec3(.5f * std::sin(angle), .11f, .5f * std::cos(angle)), .055f).position);
    around.pop_back();
    const Surface strap = Band(form_, around, {0, 1, 0}, .085f, .015f, {.isClosed = true});
    Add(strap, MainFabric(order_));
    if (order_.Has("feather")) AddFeathers(strap);
    AddHeelStrap(form_.ankle.y + .11f);
  }

  // Across the instep, from the toes up to the shaft's edge.
  void AddLaces() {
    const Fabric laces = Plain("cotton", LaceColour());
    const int rows = ShaftOf(order_) > 1 ? 9 : 5;
    for (const float t : Steps(.62f, ShaftOf(order_) > 0 ? .40f : .47f, rows)) {
      const Path path = last_.Across(t);
      if (path.size() > 2) Add(Cord(form_, path, .022f, 6), laces);
    }
  }

  Color LaceColour() const {
    if (order_.Has("yellow")) return {.95f, .76f, .20f, 1};
    return order_.cut == "combat" || order_.Has("own laces") ? order_.secondColour : Color{.96f, .95f, .92f, 1};
  }

  Garment::Cover Covers() const {
    const float rear = last_.Along({0, 0, 0}), length = last_.Along({0, 0, 1}) - rear, inside = ShaftOf(order_) > 0 ? .25f : .05f;
    return [order = order_, rear, length, inside, floor = form_.floor, ankle = Ankle()](Vec3 p) {
      const float height = p.y - floor;
      return height < ankle + .2f + ShaftOf(order) ? Leather(order, rear + length * p.z, height, ankle) - inside : -1;
    };
  }

  const DressForm& form_;
  const Order& order_;
  const Last last_;
  const float rise_, thick_;  // how much the heel stands above the ball, and what lies below both
  Garment garment_;
};

Garment MakeShoes(const DressForm& form, const Order& order) { return Shoemaker(form, order).Make(); }

const Makes shoes({5}, MakeShoes);

}  // namespace
