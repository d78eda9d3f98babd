#include "wardrobe/cloth/Badges.h"
#include "wardrobe/cloth/Solids.h"

namespace {

// The lowest point of her left ear.
Vec3 EarLobe(const Figure& figure) {
  Vec3 lowest(0, 99, 0);
  for (std::size_t i = 0; i < HumanData::SkinPoints; ++i) {
    const Vec3 neutral = figure.Data().base[i], place = figure.Points()[i];
    if (neutral.x > .69f && neutral.y > 6.8f && neutral.y < 7.7f && neutral.z < .5f && place.y < lowest.y) lowest = place;
  }
  return lowest;
}

enum class Side { Both, Left, Right };

// Made for the left ear, hanging from (0, 0, 0); the right one mirrors them.
class Earrings {
 public:
  Earrings(const DressForm& form, const Order& order)
      : form_(form), order_(order), lobe_(EarLobe(form.Wearer()) + Vec3(.02f, .06f, .04f)), main_(MainFabric(order)),
        second_(Plain(order.fabric, order.secondColour)) {}

  Garment Make() {
    using Step = void (Earrings::*)();
    static const std::pair<std::string_view, Step> steps[] = {
        {"only one", &Earrings::SinglePearl},  {"chandelier", &Earrings::Chandelier}, {"cherries", &Earrings::Cherries},
        {"comma", &Earrings::Comma},           {"fish", &Earrings::Sardines},         {"dish", &Earrings::Dish},
        {"moon", &Earrings::MoonAndMask},      {"icicles", &Earrings::Icicles},       {"hands", &Earrings::Hands},
        {"parrots", &Earrings::Parrot},        {"peony", &Earrings::Peonies},         {"bluebells", &Earrings::Bluebells},
        {"grapes", &Earrings::Grapes},         {"strands", &Earrings::Strands},       {"bells", &Earrings::Bells},
        {"glasshouse", &Earrings::Glasshouse}, {"front door", &Earrings::House},      {"coat buttons", &Earrings::CoatButtons},
        {"ticket", &Earrings::Ticket},         {"five arms", &Earrings::Starfish},    {"bobbins", &Earrings::Bobbins}};
    const auto step = std::ranges::find_if(steps, [&](const auto& known) { return order_.Has(known.first); });
    if (step != std::end(steps)) (this->*step->second)();
    else if (order_.cut == "stud" && order_.fabric == "crystal") SetStone();
    else if (order_.cut == "stud") Hang(Ball(.085f, 16), {}, main_);
    else if (order_.cut == "hoop")
      Hang(Placed(Hoop({.44f, .44f}, .034f, 32), {}, Quaternion::FromAxis({0, 1, 0}, 22)), {0, -.42f, 0}, main_);
    else if (order_.fabric == "feather") Feather();
    else Drop();
    return std::move(pair_);
  }

 private:

  Surface Worn(Surface thing, Vec3 place, Side side) const {
    static const Quaternion turn = Quaternion::FromAxis({0, 1, 0}, 24);  // to be seen from the front, and a little from the side
    Surface left = Moving(Placed(Placed(std::move(thing), place), lobe_, turn), OnlyBone("Bip01 Head"));
    if (side == Side::Left) return left;
    Surface pair = AsPair(left);
    return side == Side::Both ? pair : pair.Cut([](const Point& p) { return -p.position.x; });
  }
  void Hang(Surface thing, Vec3 place, const Fabric& fabric, Side side = Side::Both) {
    pair_.Add(Worn(std::move(thing), place, side), fabric);
  }
  void HangGem(Surface thing, Vec3 place, const Fabric& fabric) {
    pair_.pieces.push_back(Faceted(Worn(std::move(thing), place, Side::Both), fabric));
  }
  void Wire(const Path& path, float radius, const Fabric& fabric, Side side = Side::Both) {
    Hang(Cord(form_, path, radius, 6, {.weights = Weights()}), {}, fabric, side);
  }
  void Hook(const Fabric& metal, Side side = Side::Both) { Hang(Hoop({.05f, .07f}, .014f, 12), {0, -.03f, 0}, metal, side); }

  void SinglePearl() {
    Hang(Ball(.16f, 16), {0, -.12f, .02f}, main_, Side::Left);
    Hang(Ball(.05f, 8), {0, .03f, .02f}, Gold(), Side::Left);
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
      Hang(Ball(.075f, 12), {0, -.2f, 0}, main_);
      return Hang(Ball(.13f, 16), {0, -.46f, 0}, main_);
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
    HangGem(Gem(.06f, .05f, .03f, 8), {0, -.02f, .07f}, second_);
    Wire({{0, -.14f, 0}, {0, -.26f, 0}}, .02f, main_);
    Hang(Lathe(form_, {{.001f, 0}, {.07f, -.02f}, {.15f, -.1f}, {.2f, -.22f}, {.22f, -.29f}, {.19f, -.3f}, {.13f, -.12f}, {.001f, -.05f}},
               {.weights = Weights(), .sides = 20}),
         {0, -.25f, 0}, main_);
    for (const float angle : Steps(0, 2 * Pi * 11 / 12, 12))
      Hang(Ball(.034f, 6), {.2f * std::cos(angle), -.6f, .2f * std::sin(angle)}, second_);
  }

  void Cherries() {
    for (const Vec3 cherry : {Vec3(-.12f, -.62f, 0), Vec3(.13f, -.74f, .02f)}) {
      Hang(Ball(.135f, 14), cherry, main_);
      Wire(Curved({{0, 0, 0}, {cherry.x * .3f, cherry.y * .45f, 0}, cherry + Vec3(0, .12f, 0)}, 5), .018f, second_);
    }
    Hang(Placed(Solid(Drawn({{0, 0}, {.12f, .08f}, {.3f, .02f}, {.14f, -.07f}}), {.02f, .006f, .012f}), {},
                Quaternion::FromAxis({0, 0, 1}, -24)),
         {0, -.04f, .02f}, second_);
  }

  void Comma() {
    Hook(Gold());
    const Shape comma = Drawn({{-.1f, .14f}, {.05f, .19f}, {.16f, .08f}, {.15f, -.1f}, {.03f, -.24f}, {-.15f, -.27f}, {-.02f, -.14f},
                               {-.02f, -.02f}, {-.11f, 0}});
    Hang(Solid(comma, {.1f, .045f, .02f}), {0, -.3f, 0}, main_);
    Hang(Ball(.035f, 8), {.03f, -.2f, .07f}, Gold());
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

  void Feather() {
    Hook(Gold());
    Shape left, right;
    for (const float t : Steps(0, 1, 15)) {
      const float wide = .17f * std::pow(std::sin(3.1f * (.06f + .94f * t)), .6f) * (1 - .25f * t), torn = int(t * 14) % 4 == 3 ? .75f : 1,
                  bend = .12f * t * t;
      left.push_back({bend - wide * torn, -1.1f * t}), right.push_back({bend + wide * .8f, -1.1f * t});
    }
    Hang(Solid(Joined(left, right, true), {.014f, .004f}), {0, -.16f, 0}, main_);
    Path quill;
    for (const float t : Steps(-.1f, 1, 12)) quill.push_back({.12f * t * t, -.16f - 1.1f * t, .012f});
    Wire(quill, .016f, second_);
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
    Hang(Solid(Drawn({{-.26f, .02f}, {-.2f, .15f}, {-.02f, .16f}, {.22f, .24f}, {.26f, .08f}, {.12f, -.12f}, {-.1f, -.13f}}),
               {.04f, .015f, .015f}),
         at, second_, Side::Right);
    Hang(Solid(Drawn({{-.13f, .01f}, {0, .06f}, {.12f, .05f}, {0, -.04f}}), {.09f, .01f}), at, main_, Side::Right);
  }

  void Icicles() {
    Hook(Silver());
    Wire({{-.12f, -.1f, 0}, {.12f, -.1f, 0}}, .022f, Silver());
    for (const Vec2 icicle : {Vec2(-.11f, .62f), Vec2(0, 1.05f), Vec2(.11f, .78f)})
      HangGem(Gem(.062f, .05f, icicle.y), {icicle.x, -.16f, 0}, icicle.x == 0 ? main_ : second_);
  }

  void Hands() {
    for (const float side : {1.f, -1.f}) {
      Shape hand = {{-.045f, -.1f}, {.045f, -.1f}, {.055f, -.01f}, {.105f, .05f},  {.09f, .075f},   {.05f, .05f},    {.055f, .15f},
                    {.032f, .155f}, {.025f, .06f},  {.015f, .18f}, {-.01f, .18f},  {-.012f, .06f}, {-.028f, .165f}, {-.052f, .155f},
                    {-.045f, .05f}};
      for (Vec2& place : hand) place = place * Vec2(side * 1.5f, 1.5f);
      Hang(Placed(Solid(hand, {.04f, .012f}), {}, Quaternion::FromAxis({0, 0, 1}, side * -14) * Quaternion::FromAxis({0, 1, 0}, side * 12)),
           {side * .1f, 0, .05f}, main_);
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
    Hang(Ball(.105f, 12), {-.04f, -.15f, .04f}, second_);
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
      Hang(Solid(Drawn(arms), {.07f, .03f, .05f}), {star.x, star.y, 0}, main_);
      for (int i = 0; i < 10; i += 2)
        for (const float t : {.28f, .52f, .74f})
          Hang(Ball(.022f * (1.2f - t * .5f), 6),
               {star.x + arms[std::size_t(i)].x * t, star.y + arms[std::size_t(i)].y * t, .1f - .06f * t}, dots);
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
      turned({{.1f, .24f}, {.16f, .2f}, {.175f, .1f}, {.165f, 0}, {.175f, -.1f}, {.16f, -.2f}, {.1f, -.24f}}, thread);
    };
    bobbin({0, -.42f, 0}, 1, main_);
    Wire({{-.13f, -.74f, 0}, {.13f, -.74f, 0}}, .018f, Gold());
    for (const float side : {1.f, -1.f}) {
      Wire({{side * .13f, -.74f, 0}, {side * .13f, -.86f, 0}}, .014f, Gold());
      bobbin({side * .13f, -1, 0}, .52f, Plain("silk", ColourOf(side > 0 ? "#E5543F" : "#F0B83C")));
    }
  }

  const DressForm& form_;
  const Order& order_;
  const Vec3 lobe_;
  const Fabric main_, second_;
  Garment pair_;
};

Garment MakeEarrings(const DressForm& form, const Order& order) { return Earrings(form, order).Make(); }

const Makes earrings({21}, MakeEarrings);

}  // namespace
