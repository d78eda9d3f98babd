#include "wardrobe/cloth/Drape.h"
#include "wardrobe/garments/HatBlock.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

// What scarves lie on: her face, neck and shoulders.
Mould HeadOf(const DressForm& form) {
  const Figure& figure = form.Wearer();
  const HumanData& data = figure.Data();
  constexpr float Ears = .9f;  // cloth goes over them
  Surface head;
  for (int i = 0; i < HumanData::SkinPoints; ++i) {
    const Vec3 p = figure.Points()[std::size_t(i)];
    head.points.push_back(
        {.position = {p.y > form.neck ? std::clamp(p.x, -Ears, Ears) : p.x, p.y, p.z}, .weights = data.weights[std::size_t(i)]});
  }
  head.triangles = Triangulated(data.parts.at("body"));
  head = head.Cut([&](const Point& p) { return p.position.y - form.neck - .2f; });
  return Mould(head.Add(form.Suit().Cut([&](const Point& p) { return form.neck + .2f - p.position.y; })));
}

// Both sides alike: the same lines once more for her right, the last of them first.
std::vector<Path> AndBack(std::vector<Path> left) {
  for (std::size_t i = left.size() - 1; i-- > 0;) {
    left.push_back(left[i]);
    for (Vec3& place : left.back()) place.x = -place.x;
  }
  return left;
}

class Wrapper : HatBlock {
 public:
  using HatBlock::HatBlock;

  Garment Make() {
    if (order_.cut == "gele") Gele();
    else if (order_.cut == "headwrap") Headwrap();
    else if (order_.cut == "hijab") Hijab();
    else Headscarf();
    return std::move(hat_);
  }

 private:
  // ---- stiff cloth that keeps its pleats: they lie one behind the other and open like a fan, higher on one side
  void Gele() {
    Tilt({-14, 0, 0});
    constexpr int Columns = 97, Pleats = 7;
    std::vector<float> rows = {-.04f};
    for (int pleat = 0; pleat < Pleats; ++pleat)
      for (const float up : {0.f, .08f, .4f, .7f, .99f}) rows.push_back((float(pleat) + up) / Pleats);
    rows.push_back(1);
    std::vector<Point> points;
    for (const float up : rows)
      for (const float angle : Steps(-Pi, Pi, Columns))
        points.push_back({.position = OnFan(angle, up, Pleats), .uv = {angle * 1.6f, up * 3.4f}, .weights = Head()});
    Surface fan = Grid(std::move(points), int(rows.size()));
    fan.FaceAlong([this](const Point& p) { return p.position - centre_ - Vec3(0, 1.2f, 0); });
    Add(fan.Hemmed(.06f), main_);
    HideHair(-.05f);
  }
  // From the ring around her head to the fan's rim, on which its front and back meet.
  Vec3 OnFan(float angle, float up, int pleats) const {
    const float front = SmoothStep(std::cos(angle), -.25f, .3f), side = std::abs(angle) < Pi / 2 ? angle : std::copysign(Pi, angle) - angle;
    const float close = up < 0 ? .97f : 1.08f;  // the cloth is turned in below its first pleat
    const Vec3 ring = OnHead({std::sin(angle) * close, -.04f, std::cos(angle) * close});
    if (up < 0) return ring;
    const float lean = 1 + .2f * std::sin(side + .3f), wave = 1 + .02f * std::sin(side * 7);
    const float high = .7f + 1.95f * std::pow(std::max(0.f, std::cos(side)), .75f) * lean;
    const Vec3 rim = centre_ + Vec3(std::sin(side) * 2.1f * lean, high, -.25f) * Vec3(wave, wave, 1);
    const float turn = up * float(pleats), fold = turn - std::floor(turn);
    const float swell = std::sin(Pi * up) * .22f, step = up < 1 ? (fold < .05f ? 0 : 1.05f - fold) * .24f : 0;
    return Lerp(ring, rim, std::pow(up, .92f)) + Vec3(std::sin(angle) * .4f, 0, std::cos(angle)) * (swell + step * front);
  }

  // What is turned on the block has its measure; patterns need decimetres.
  static Surface Printed(Surface cloth, Vec2 size) {
    for (Point& point : cloth.points) point.uv = point.uv * size;
    return cloth;
  }

  // ---- soft cloth around all of her hair, crossed in front and knotted above the brow
  void Headwrap() {
    Tilt({-18, 0, 0});
    const auto folded = [](Vec3 p) {
      const float angle = std::atan2(p.x, p.z), fold = 1 + .035f * std::sin(p.y * 24 + 3 * std::abs(angle));
      return Vec3(p.x * fold, p.y, p.z * fold);
    };
    const Profile cap = {{.97f, -.12f}, {1.02f, -.1f}, {1.07f, .1f}, {1.08f, .3f}, {1.02f, .55f}, {.85f, .78f}, {.5f, .93f}, {.001f, .98f}};
    Add(Printed(Turned(cap, folded), {1.25f, 1.6f}), main_);
    for (const float side : {1.f, -1.f}) AddRoll(side);
    Add(Bow({At(0, .5f, 1.14f), turn_ * Unit(Vec3(0, .35f, 1)), Head()}, .85f, .55f), main_);
    HideHair(-.08f);
  }

  // The twisted cloth that runs from her nape to her brow, on one side.
  void AddRoll(float side) {
    Path path;
    for (const float t : Steps(0, 1, 30))
      path.push_back(At(side * (Pi * (1 - t) - .18f * t), .02f + .42f * t * t + (side > 0 ? 0 : .03f), 1.04f + .08f * t));
    const auto thick = [](std::size_t i) { return .13f + .05f * std::sin(float(i) * .108f) + .01f * std::sin(float(i) * 2.1f); };
    Add(Printed(Cord(form_, path, thick, 10, {.weights = Head()}), {1.7f, 1}), main_);
  }

  // Or one would look through her open mouth at the cloth behind it.
  static bool IsInMouth(Vec3 p) { return std::abs(p.x) < .34f && p.y > 8.32f && p.y < 9 && p.z > .48f; }

  // Hair, ears and collars below it can't be seen. "margin": how near its edges they can.
  void Lay(DrapedCloth cloth, float margin = .3f) {
    Add(std::move(cloth.whole), main_);
    hat_.Add({.pieces = {}, .covers = [cloth = std::move(cloth), margin](Vec3 p) {
      return IsInMouth(p) ? -1 : cloth.Hides(p, .5f, margin);
    }});
  }

  // ---- soft cloth over hair and neck. The lines run from her face backward.
  void Hijab() {
    const Mould head = HeadOf(form_);
    const std::vector<Path> around = AndBack({{{-.12f, 8.1f, 1.42f}, {-.12f, 7.85f, .9f}, {-.12f, 7.5f, .7f}},
                                              {{.6f, 8.45f, 1.05f}, {.55f, 8, .6f}, {.55f, 7.55f, .5f}},
                                              {{.83f, 9.1f, 1}, {1.02f, 8.8f, .2f}, {.6f, 7.7f, .1f}},
                                              {{.7f, 9.65f, 1.25f}, {1, 9.6f, .3f}, {.75f, 8.6f, -.4f}, {.45f, 7.6f, -.3f}},
                                              {{0, 9.95f, 1.5f}, {0, 10.6f, .4f}, {0, 9.5f, -.75f}, {0, 7.5f, -.55f}}});
    const auto soft = [](float) { return .045f; };
    Lay(Draped(head, {.through = around, .lift = .05f, .folds = 7, .depth = soft, .rows = 90, .columns = 34, .smooth = 24}), .1f);
    const std::vector<Path> below = {{{-.3f, 8.2f, -.5f}, {-.4f, 6.9f, -.8f}},  {{.35f, 8.2f, -.45f}, {.5f, 6.9f, -.8f}},
                                     {{.7f, 8.25f, .2f}, {1.05f, 7.25f, .1f}},  {{.66f, 8.2f, .75f}, {1, 6.8f, .85f}},
                                     {{0, 7.95f, 1.15f}, {.05f, 6.0f, 1.5f}},   {{-.66f, 8.25f, .75f}, {-1, 6.7f, .9f}},
                                     {{-.7f, 8.3f, .2f}, {-1.05f, 7.25f, .1f}}, {{-.35f, 8.25f, -.45f}, {-.5f, 6.9f, -.8f}},
                                     {{.25f, 8.2f, -.5f}, {.3f, 6.9f, -.8f}}};
    const auto deep = [](float) { return .08f; };
    Drape cape{.through = below, .lift = .35f, .folds = 5, .depth = deep, .rows = 70, .smooth = 24};
    Lay(Draped(head, cape), .48f);
    cape.lift = .13f;  // it goes over coats, and without one this fills the gap that is seen from the side
    Add(Draped(head, cape).whole, main_);
    hat_.Add({.pieces = {}, .covers = [low = form_.neck](Vec3 p) {  // no collar can be seen where the two meet
      return IsInMouth(p) ? -1 : std::min({p.y - low + .4f, low + .8f - p.y, .82f - std::hypot(p.x, p.z - .1f)});
    }});
  }

  // ---- a square of silk, tied below her chin
  void Headscarf() {
    const Mould head = HeadOf(form_);
    const std::vector<Path> over = AndBack({{{.05f, 8.1f, 1.55f}, {.06f, 7.98f, 1.45f}},
                                            {{.66f, 8.5f, 1.1f}, {.5f, 7.95f, .5f}},
                                            {{1.05f, 9.3f, .95f}, {1.1f, 8.6f, -.1f}, {.7f, 7.8f, -.35f}},
                                            {{.85f, 10.05f, 1}, {1.15f, 9.4f, -.1f}, {.5f, 7.9f, -.5f}},
                                            {{0, 10.45f, 1.2f}, {0, 10.6f, 0}, {0, 9.2f, -.85f}, {0, 7.75f, -.6f}}});
    const auto depth = [](float along) { return .05f * (1 - std::sin(Pi * along)); };
    Lay(Draped(head, {.through = over, .lift = .25f, .folds = 4, .depth = depth, .rows = 80, .columns = 32, .smooth = 40}), .5f);
    const Ground::Spot knot{{0, 8, 1.6f}, Unit({0, -.25f, 1}), Head()};
    Pin(knot, Ball(.13f, 12), main_);
    for (const float side : {1.f, -1.f}) {
      const Shape end = Drawn({{0, .05f}, {side * .24f, -.12f}, {side * (.42f + .06f * side), -.66f}, {side * .06f, -.3f}});
      Pin(knot, Solid(end, {.04f, .015f, .02f}), main_);
    }
  }
};

}  // namespace

bool IsHeadscarf(const Order& order) {
  static const std::string_view cuts[] = {"gele", "headwrap", "hijab", "headscarf"};
  return std::ranges::find(cuts, order.cut) != std::end(cuts);
}

Garment MakeHeadscarf(const DressForm& form, const Order& order) { return Wrapper(form, order).Make(); }
