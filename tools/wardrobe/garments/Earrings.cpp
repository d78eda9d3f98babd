#include "wardrobe/garments/EarHook.h"

namespace {

const Quaternion HoopTurn = Quaternion::FromAxis({0, 1, 0}, 22);

class Earrings : EarHook {
 public:
  using EarHook::EarHook;

  Garment Make() {
    using Step = void (Earrings::*)();
    static const std::pair<std::string_view, Step> steps[] = {
        {"only one", &Earrings::SinglePearl}, {"chandelier", &Earrings::Chandelier}, {"comma", &Earrings::Comma},
        {"dish", &Earrings::Dish},            {"icicles", &Earrings::Icicles},       {"strands", &Earrings::Strands},
        {"bells", &Earrings::Bells},          {"crumbs", &Earrings::Crumbs}};
    const auto step = std::ranges::find_if(steps, [&](const auto& known) { return order_.Has(known.first); });
    if (step != std::end(steps)) (this->*step->second)();
    else if (order_.cut == "stud" && order_.fabric == "crystal") SetStone();
    else if (order_.cut == "stud") Hang(Ball(.085f), {}, main_);
    else if (order_.cut == "hoop") LargeHoop();
    else if (order_.fabric == "feather") Feather();
    else Drop();
    return std::move(pair_);
  }

 private:
  void SinglePearl() {
    Hang(Ball(.16f), {0, -.12f, .02f}, main_, Side::Left);
    Hang(Ball(.05f), {0, .03f, .02f}, Gold(), Side::Left);
  }

  void LargeHoop() { Hang(Placed(Hoop({.44f, .44f}, .034f, 32), {}, HoopTurn), {0, -.42f, 0}, main_); }

  void Crumbs() {  // of a biscuit: they cling to the lower half
    LargeHoop();
    float turn = 0;
    for (const float angle : Steps(-.06f * Pi, -.94f * Pi, 34)) {
      const float out = .44f + .045f * std::sin(turn), size = .034f + .02f * std::sin(turn * 1.6f);
      const Vec3 place = HoopTurn * Vec3(std::cos(angle) * out, std::sin(angle) * out, .04f * std::cos(turn));
      HangGem(Placed(Gem(size, size, size * 1.2f, 5), {}, Quaternion::FromAxis({1, .3f, 1}, turn * 18)), place - Vec3(0, .42f, 0),
              std::sin(turn * 2) > .5f ? main_ : second_);
      turn += 2.6f;
    }
  }

  void SetStone() {
    Hang(Hoop({.115f, .115f}, .022f, 20), {0, 0, .03f}, Gold());
    HangGem(Placed(Gem(.115f, .045f, .05f, 8), {}, Quaternion::FromAxis({1, 0, 0}, 90)), {0, 0, .04f}, main_);
  }

  void Drop() {
    const float size = order_.length == "large" ? 1.25f : 1;
    const Fabric metal = Silver();
    Hook(metal);
    if (order_.fabric == "pearl") {
      Wire({{0, -.08f, 0}, {0, -.42f, 0}}, .014f, Gold());
      Hang(Ball(.075f), {0, -.2f, 0}, main_);
      return Hang(Ball(.13f), {0, -.46f, 0}, main_);
    }
    HangGem(Gem(.085f * size, .07f, .09f * size, 8), {0, -.16f * size, 0}, second_);
    Wire({{0, -.24f * size, 0}, {0, -.36f * size, 0}}, .016f, metal);
    HangGem(Gem(.15f * size, .22f * size, .3f * size, 8), {0, -.58f * size, 0}, main_);
  }

  // Three rows of crystals, each wider than the one above.
  void Chandelier() {
    HangGem(Gem(.1f, .1f, .1f, 8), {0, -.04f, .02f}, main_);
    for (int row = 0; row < 3; ++row) {
      const float wide = .13f + .12f * float(row), y = -.26f - .24f * float(row);
      Path bow;
      for (const float x : Steps(-1, 1, 9)) bow.push_back({x * wide, y - .09f * (1 - x * x), 0});
      Wire(bow, .018f, Silver());
      for (const float x : Steps(-1, 1, row + 3))
        HangGem(Gem(.052f, .05f, row == 2 ? .17f : .09f), {x * wide, y - .09f * (1 - x * x) - .07f, 0}, row % 2 == 0 ? main_ : second_);
    }
    Wire({{0, -.1f, 0}, {0, -.84f, 0}}, .014f, Silver());
  }

  // A flower at the ear, and below it a dome with beads around its rim.
  void Bells() {
    Hang(Solid(Circle(.13f, 16), {.05f, .02f, .03f}), {0, -.02f, .03f}, main_);
    for (const float angle : Steps(0, 2 * Pi * 7 / 8, 8))
      Hang(Ball(.036f, 8), {.12f * std::cos(angle), -.02f + .12f * std::sin(angle), .04f}, main_);
    HangGem(Placed(Gem(.06f, .05f, .03f, 8), {}, Quaternion::FromAxis({1, 0, 0}, 90)), {0, -.02f, .07f}, second_);
    Wire({{0, -.14f, 0}, {0, -.26f, 0}}, .02f, main_);
    Hang(Lathe(form_, {{.001f, 0}, {.07f, -.02f}, {.15f, -.1f}, {.2f, -.22f}, {.22f, -.29f}, {.19f, -.3f}, {.13f, -.12f}, {.001f, -.05f}},
               {.weights = Weights(), .sides = 20}),
         {0, -.25f, 0}, main_);
    for (const float angle : Steps(0, 2 * Pi * 11 / 12, 12))
      Hang(Ball(.034f, 6), {.2f * std::cos(angle), -.57f, .2f * std::sin(angle)}, second_);
  }

  void Comma() {
    Hook(Gold());
    const Path bend = Even(Curved({{0, -.1f, 0}, {.02f, -.22f, 0}, {.06f, -.39f, 0}, {0, -.54f, 0}, {-.16f, -.6f, 0}}), 25);
    const auto thick = [](std::size_t i) { return .004f + .13f * std::pow(std::sin(3.14f * std::sqrt(float(i) / 24)), .8f); };
    Hang(Cord(form_, bend, thick, 16, {.weights = Weights()}), {}, main_);
    Hang(Ball(.035f), {.02f, -.22f, .12f}, Gold());
  }

  // It listens to the sky.
  void Dish() {
    const Quaternion up = Quaternion::FromAxis({1, 0, 0}, 62);
    Surface bowl =
        Lathe(form_, {{.001f, 0}, {.13f, .02f}, {.24f, .08f}, {.31f, .17f}, {.325f, .165f}, {.25f, .06f}, {.13f, -.015f}, {.001f, -.03f}},
              {.weights = Weights(), .sides = 24});
    Hang(Placed(std::move(bowl), {}, up), {.05f, .12f, 0}, main_);
    Hang(Placed(Gem(.02f, .28f, .02f), {}, up), {.05f, .13f, .02f}, second_);
    Hang(Ball(.04f, 8), Vec3(.05f, .13f, .02f) + up * Vec3(0, .28f, 0), second_);
  }

  static Vec3 Quill(float t) { return {.12f * t * t, -.16f - 1.1f * t, 0}; }
  // The barbs on one side of it, torn in a few places.
  static Surface Vane(float side) {
    constexpr int Barbs = 70;
    std::vector<Point> points;
    for (int i = 0; i < Barbs; ++i) {
      const float t = float(i) / (Barbs - 1), torn = i % (side > 0 ? 23 : 17) == 11 ? .55f : 1;
      const float wide = torn * .2f * std::pow(std::sin(Pi * (.02f + .97f * t)), .6f) * (1 - .25f * t);
      for (const float out : Steps(0, 1, 4))
        points.push_back({.position = Quill(t) + Vec3(side * wide, -.5f * wide, i % 2 == 0 ? .012f : -.012f) * out, .uv = {out, t}});
    }
    Surface vane = Grid(std::move(points), Barbs);
    vane.FaceAlong([](const Point&) { return Vec3(0, 0, 1); });
    return vane;
  }
  void Feather() {
    Hook(Gold());
    for (const float side : {1.f, -1.f}) Hang(Vane(side), {}, main_);
    Path quill;
    for (const float t : Steps(-.1f, 1, 12)) quill.push_back(Quill(t));
    Hang(Cord(form_, quill, [](std::size_t i) { return .016f - .001f * float(i); }, 6, {.weights = Weights()}), {}, second_);
  }

  void Icicles() {
    Hook(Silver());
    Wire({{-.12f, -.1f, 0}, {.12f, -.1f, 0}}, .022f, Silver());
    for (const Vec2 icicle : {Vec2(-.11f, .62f), Vec2(0, 1.05f), Vec2(.11f, .78f)})
      HangGem(Gem(.062f, .05f, icicle.y), {icicle.x, -.16f, 0}, icicle.x == 0 ? main_ : second_);
  }

  // Lines of beads, the middle one longest.
  void Strands() {
    HangGem(Placed(Gem(.13f, .05f, .05f, 8), {}, Quaternion::FromAxis({1, 0, 0}, 90)), {0, -.03f, .05f}, main_);
    Wire({{-.15f, -.19f, 0}, {.15f, -.19f, 0}}, .024f, Gold());
    for (const float x : {-.14f, -.07f, 0.f, .07f, .14f}) {
      const float length = 1.15f - 3.2f * std::abs(x);
      Hang(Beads(Evenly({{x, -.25f, 0}, {x, -.25f - length, 0}}, .082f), [](std::size_t) { return .038f; }), {}, main_);
      HangGem(Gem(.045f, .04f, .12f), {x, -.34f - length, 0}, second_);
    }
  }
};

Garment MakeEarrings(const DressForm& form, const Order& order) {
  return IsEarCharm(order) ? MakeEarCharms(form, order) : Earrings(form, order).Make();
}

const Makes earrings({21}, MakeEarrings);

}  // namespace
