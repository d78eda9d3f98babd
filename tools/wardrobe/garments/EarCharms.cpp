#include "wardrobe/cloth/Badges.h"
#include "wardrobe/garments/EarHook.h"

namespace {

class EarCharms : EarHook {
 public:
  using EarHook::EarHook;

  using Step = void (EarCharms::*)();
  static Step StepOf(const Order& order) {
    static const std::pair<std::string_view, Step> steps[] = {
        {"cherries", &EarCharms::Cherries},   {"fish", &EarCharms::Sardines},            {"moon", &EarCharms::MoonAndMask},
        {"hands", &EarCharms::Hands},         {"parrots", &EarCharms::Parrot},           {"peony", &EarCharms::Peonies},
        {"bluebells", &EarCharms::Bluebells}, {"grapes", &EarCharms::Grapes},            {"glasshouse", &EarCharms::Glasshouse},
        {"front door", &EarCharms::House},    {"coat buttons", &EarCharms::CoatButtons}, {"ticket", &EarCharms::Ticket},
        {"five arms", &EarCharms::Starfish},  {"bobbins", &EarCharms::Bobbins}};
    const auto step = std::ranges::find_if(steps, [&](const auto& known) { return order.Has(known.first); });
    return step == std::end(steps) ? nullptr : step->second;
  }

  Garment Make() {
    (this->*StepOf(order_))();
    return std::move(pair_);
  }

 private:
  void Cherries() {
    for (const Vec3 cherry : {Vec3(-.12f, -.62f, 0), Vec3(.13f, -.74f, .02f)}) {
      Hang(Ball(.135f), cherry, main_);
      Wire(Curved({{0, 0, 0}, {cherry.x * .3f, cherry.y * .45f, 0}, cherry + Vec3(0, .12f, 0)}, 5), .018f, second_);
    }
    Hang(Placed(Solid(Drawn({{0, 0}, {.12f, .08f}, {.3f, .02f}, {.14f, -.07f}}), {.02f, .006f, .012f}), {},
                Quaternion::FromAxis({0, 0, 1}, -24)),
         {0, -.04f, .02f}, second_);
  }

  void Sardines() {
    Hook(main_);
    for (int i = 0; i < 4; ++i) {
      const Vec3 at(i % 2 == 0 ? .02f : -.02f, -.2f - .2f * float(i), 0);
      Hang(Solid(Drawn({{-.24f, 0}, {-.12f, .065f}, {.06f, .06f}, {.17f, .015f}, {.27f, .075f}, {.24f, 0}, {.27f, -.075f}, {.17f, -.015f},
                        {.06f, -.06f}, {-.12f, -.065f}}),
                 {.03f, .012f, .02f}),
           at, i % 2 == 0 ? main_ : second_);
      Hang(Ball(.016f, 6), at + Vec3(-.16f, .015f, .035f), Plain("satin", ColourOf("#20242B")));
      Wire({at + Vec3(0, .05f, 0), at + Vec3(0, .16f, 0)}, .01f, main_);
    }
  }

  // One for each ear.
  void MoonAndMask() {
    Path arc;
    for (const float angle : Steps(-2.2f, 2.2f, 23)) arc.push_back({.24f * std::cos(angle) - .06f, .24f * std::sin(angle) - .36f, 0});
    Hook(main_);
    Hang(Cord(form_, arc, [](std::size_t i) { return .004f + .075f * std::pow(std::sin(3.1f * float(i) / 22), .8f); }, 8,
              {.weights = Weights()}),
         {}, main_, Side::Left);
    const Vec3 at(0, -.3f, 0);
    Hang(Solid(Drawn({{-.36f, .15f}, {-.16f, .15f}, {0, .09f}, {.16f, .15f}, {.36f, .15f}, {.27f, -.08f}, {.12f, -.13f}, {0, -.04f},
                      {-.12f, -.13f}, {-.27f, -.08f}}),
               {.04f, .015f}),
         at, second_, Side::Right);
    for (const float side : {1.f, -1.f})
      Hang(Solid(Ellipse({side * .16f, .02f}, {.075f, .045f}, side * .25f), {.06f, .01f}), at, main_, Side::Right);
  }

  void Hands() {
    for (const float side : {1.f, -1.f}) {
      const auto at = [&](float x, float y) { return Vec3(side * (.11f + x), y, .05f); };
      Hang(Solid(Ellipse({}, {.075f, .1f}), {.05f, .02f, .01f}), at(0, -.06f), main_);
      for (const Vec2 tip : {Vec2(-.075f, .13f), Vec2(-.028f, .17f), Vec2(.022f, .165f), Vec2(.07f, .12f), Vec2(.14f, 0)}) {
        Wire({at(tip.x * .6f, std::min(0.f, tip.y - .1f)), at(tip.x, tip.y)}, .022f, main_);
        Hang(Ball(.022f, 8), at(tip.x, tip.y), main_);
      }
    }
  }

  // On a swing.
  void Parrot() {
    Hang(Hoop({.25f, .34f}, .022f, 28), {0, -.36f, 0}, Gold());
    Hang(Placed(Solid(Drawn({{0, .3f}, {.13f, .16f}, {.13f, -.06f}, {0, -.24f}, {-.1f, -.06f}, {-.1f, .14f}}), {.1f, .05f, .03f}), {},
                Quaternion::FromAxis({0, 0, 1}, 10)),
         {0, -.42f, .03f}, main_);
    Hang(Solid(Drawn({{-.05f, .05f}, {.06f, .05f}, {.05f, -.3f}, {0, -.44f}, {-.05f, -.3f}}), {.05f, .02f}), {.03f, -.74f, .02f},
         Plain("enamel", ColourOf("#2F6FC4")));
    Hang(Ball(.105f), {-.04f, -.15f, .04f}, second_);
    Hang(Placed(Gem(.045f, .02f, .11f, 8), {}, Quaternion::FromAxis({0, 0, 1}, -40)), {-.13f, -.16f, .05f}, Gold());
    Hang(Ball(.022f, 6), {-.06f, -.12f, .135f}, Plain("enamel", ColourOf("#17161A")));
    Hang(Solid(Drawn({{-.05f, .15f}, {.07f, .1f}, {.06f, -.1f}, {0, -.22f}, {-.05f, -.05f}}), {.04f, .015f}), {.06f, -.42f, .11f}, second_);
  }

  // ---- flowers and fruit
  void Peonies() {
    auto [outer, inner] = Peony(.5f);
    Hang(std::move(outer), {0, 0, .03f}, main_), Hang(std::move(inner), {0, 0, .03f}, second_);
  }
  void Leaf(Vec3 place, float lean, const Fabric& green) {
    Hang(Placed(Solid(Drawn({{0, 0}, {.1f, .07f}, {.27f, .02f}, {.12f, -.06f}}), {.02f, .006f, .012f}), {},
                Quaternion::FromAxis({0, 0, 1}, lean)),
         place, green);
  }

  void Bluebells() {
    const Fabric green = Plain("enamel", ColourOf("#4D8C57"));
    const std::vector<Vec2> bell = {{.001f, .02f}, {.05f, 0}, {.08f, -.07f}, {.085f, -.17f}, {.14f, -.24f}, {.12f, -.235f}, {.07f, -.16f},
                                    {.001f, -.1f}};
    const Surface flower = Lathe(form_, bell, {.weights = Weights(), .sides = 12});
    for (const Vec3 place : {Vec3(-.15f, -.36f, 0), Vec3(.14f, -.5f, .03f), Vec3(-.06f, -.74f, .05f)}) {
      Wire(Curved({{0, 0, 0}, {place.x * .4f, place.y * .55f, 0}, place}, 5), .014f, green);
      Hang(flower, place, main_);
      Hang(Ball(.03f, 8), place - Vec3(0, .22f, 0), second_);
    }
    Leaf({0, -.05f, .02f}, -35, green);
  }

  void Grapes() {
    const Fabric green = Plain("enamel", order_.secondColour);
    Surface bunch;
    for (int row = 0; row < 5; ++row)
      for (int i = 0; i < 5 - row; ++i) {
        const float x = float(i) - float(4 - row) / 2, z = i % 2 == row % 2 ? .05f : -.03f;
        bunch.Add(Placed(Ball(.088f, 10), {x * .145f, -.3f - .135f * float(row), z}));
      }
    Hang(std::move(bunch), {}, main_);
    Wire({{0, .02f, 0}, {.02f, -.24f, 0}}, .02f, green);
    Leaf({.01f, -.13f, .06f}, -18, green), Leaf({.01f, -.13f, .06f}, 205, green);
  }

  // ---- places and things
  void Glasshouse() {  // panes between glazing bars
    const Fabric white = Plain("enamel", order_.secondColour);
    Hook(Gold());
    const Shape front = {{-.27f, -.66f}, {.27f, -.66f}, {.27f, -.3f}, {0, -.08f}, {-.27f, -.3f}};
    Hang(Solid(front, {.1f, .02f}), {}, main_);
    const auto bar = [&](const Path& path) { Wire(path, .022f, white); };
    for (const float z : {.055f, -.055f}) {
      bar({{-.27f, -.3f, z}, {-.27f, -.66f, z}, {.27f, -.66f, z}, {.27f, -.3f, z}, {0, -.08f, z}, {-.27f, -.3f, z}, {.27f, -.3f, z}});
      for (const float x : {-.09f, .09f}) bar({{x, -.16f, z}, {x, -.66f, z}});
      bar({{-.27f, -.48f, z}, {.27f, -.48f, z}});
    }
  }

  void House() {  // one is always expected there
    const Fabric gold = Plain("metal", order_.secondColour), cream = Plain("enamel", ColourOf("#FFF4DC"));
    Hook(gold);
    Hang(Solid(RoundedBox({0, -.47f}, {.42f, .44f}, .02f), {.12f, .02f}), {}, main_);
    Hang(Solid(Shape{{-.3f, -.27f}, {.3f, -.27f}, {0, -.05f}}, {.16f, .02f}), {}, gold);
    Hang(Solid(Arch({-.06f, -.69f}, {.12f, .23f}), {.16f, .01f}), {}, gold);
    for (const Vec3 window : {Vec3(-.13f, -.38f, 0), Vec3(.13f, -.38f, 0), Vec3(-.14f, -.56f, 0), Vec3(.14f, -.56f, 0)})
      Hang(Solid(RoundedBox({}, {.09f, .1f}, .015f), {.15f, .01f}), window, cream);
    Hang(Solid(RoundedBox({}, {.07f, .15f}, .01f), {.08f, .01f}), {.17f, -.12f, 0}, main_);
  }

  void CoatButtons() {  // with the thread that failed them
    const Fabric thread = Plain("cotton", order_.secondColour), hole = Plain("satin", order_.mainColour * Color{.35f, .35f, .35f, 1});
    const Vec3 place(0, -.16f, .03f);
    Hang(Solid(Circle(.27f, 30), {.09f, .03f}), place, main_);
    Hang(Hoop({.225f, .225f}, .035f, 30), place + Vec3(0, 0, .045f), main_);
    for (const Vec2 at : {Vec2(1, 1), Vec2(1, -1), Vec2(-1, 1), Vec2(-1, -1)})
      Hang(Solid(Circle(.036f, 12), {.012f, .004f}), place + Vec3(at.x * .07f, at.y * .07f, .048f), hole);
    for (const float side : {1.f, -1.f})
      Wire({place + Vec3(-.07f, side * .07f, .065f), place + Vec3(.07f, -side * .07f, .07f)}, .018f, thread);
    Wire(Curved({place + Vec3(.07f, -.07f, .06f), place + Vec3(.12f, -.3f, .07f), place + Vec3(.04f, -.5f, .05f),
                 place + Vec3(.12f, -.68f, .05f)},
                5),
         .014f, thread);
  }

  void Ticket() {  // torn by the man at the door
    Hook(Gold());
    Shape paper = {{-.2f, -.1f}, {.2f, -.1f}, {.2f, -.36f}};
    for (const float angle : Steps(Pi / 2, Pi * 3 / 2, 7)) paper.push_back({.2f + .06f * std::cos(angle), -.43f + .06f * std::sin(angle)});
    for (const Vec2 p : {Vec2(.2f, -.78f), Vec2(.13f, -.83f), Vec2(.07f, -.78f), Vec2(0, -.83f), Vec2(-.07f, -.78f), Vec2(-.13f, -.83f),
                         Vec2(-.2f, -.78f)})
      paper.push_back(p);
    for (const float angle : Steps(-Pi / 2, Pi / 2, 7)) paper.push_back({-.2f + .06f * std::cos(angle), -.43f + .06f * std::sin(angle)});
    Hang(Placed(Solid(paper, {.035f, .008f}), {}, Quaternion::FromAxis({0, 0, 1}, -5)), {}, main_);
    const Surface words = Placed(Plate({.58f, .34f}), {.02f, -.43f, .022f}, Quaternion::FromAxis({0, 0, 1}, 85));
    Surface mirrored = words;
    for (Point& point : mirrored.points) point.uv.x = 1 - point.uv.x;
    const Fabric print = Sign("ADMIT\nONE", order_.secondColour, order_.mainColour, .58f);
    Hang(words, {}, print, Side::Left), Hang(std::move(mirrored), {}, print, Side::Right);
  }

  void Starfish() {  // arm in arm with a small one
    const Fabric dots = Plain("pearl", order_.secondColour);
    for (const Vec3 star : {Vec3(0, -.36f, .34f), Vec3(.08f, -.83f, .2f)}) {  // x, y and size
      Shape arms;
      for (int i = 0; i < 10; ++i) {
        const float angle = float(i) * Pi / 5 + (star.z < .3f ? .4f : .12f), r = i % 2 == 0 ? star.z : star.z * .42f;
        arms.push_back({std::sin(angle) * r, std::cos(angle) * r});
      }
      const float size = star.z / .34f;
      Hang(Solid(Drawn(arms), {.07f * size, .03f * size, .05f * size}), {star.x, star.y, 0}, main_);
      for (int i = 0; i < 10; i += 2)
        for (const float t : {.28f, .52f, .74f})
          Hang(Ball(.022f * (1.2f - t * .5f) * size, 6),
               {star.x + arms[std::size_t(i)].x * t, star.y + arms[std::size_t(i)].y * t, (.1f - .06f * t) * size}, dots);
    }
    Hook(Gold());
  }

  void Bobbins() {  // the firm, and its next generation
    const Fabric wood = Plain("wood", order_.secondColour);
    Hook(Gold());
    const auto bobbin = [&](Vec3 place, float size, const Fabric& thread) {
      const auto turned = [&](const std::vector<Vec2>& profile, const Fabric& fabric) {
        std::vector<Vec2> scaled;
        for (const Vec2 p : profile) scaled.push_back(p * size);
        Hang(Lathe(form_, scaled, {.weights = Weights(), .sides = 20}), place, fabric);
      };
      for (const float end : {1.f, -1.f})
        turned({{.001f, end * .34f}, {.2f, end * .34f}, {.21f, end * .3f}, {.12f, end * .23f}, {.001f, end * .23f}}, wood);
      std::vector<Vec2> wound = {{.1f, .24f}};
      for (int i = 0; i < 17; ++i) wound.push_back({i % 2 == 0 ? .172f : .16f, .216f - .027f * float(i)});
      wound.push_back({.1f, -.24f});
      turned(wound, thread);
    };
    bobbin({0, -.42f, 0}, 1, main_);
    Wire({{-.13f, -.74f, 0}, {.13f, -.74f, 0}}, .018f, Gold());
    for (const float side : {1.f, -1.f}) {
      Wire({{side * .13f, -.74f, 0}, {side * .13f, -.86f, 0}}, .014f, Gold());
      bobbin({side * .13f, -1, 0}, .52f, Plain("silk", ColourOf(side > 0 ? "#E5543F" : "#F0B83C")));
    }
  }
};

}  // namespace

bool IsEarCharm(const Order& order) { return EarCharms::StepOf(order) != nullptr; }

Garment MakeEarCharms(const DressForm& form, const Order& order) { return EarCharms(form, order).Make(); }
