#include "wardrobe/cloth/Motifs.h"
#include "wardrobe/cloth/Prints.h"

// Conversation prints, as drapers call cloth that has something to say.

namespace {

constexpr Color Cream{.98f, .95f, .87f}, Ink{.12f, .11f, .15f}, Sun{.98f, .80f, .33f}, Stem{.28f, .47f, .27f};

float Oval(Vec2 p, Vec2 middle, Vec2 radii) {
  return (1 - std::hypot((p.x - middle.x) / radii.x, (p.y - middle.y) / radii.y)) * std::min(radii.x, radii.y);
}
float Box(Vec2 p, Vec2 middle, Vec2 half) { return std::min(half.x - std::abs(p.x - middle.x), half.y - std::abs(p.y - middle.y)); }
float Ring(Vec2 p, Vec2 middle, float radius, float width) { return width / 2 - std::abs((p - middle).Length() - radius); }

float Between(Vec2 p, Vec2 from, Vec2 to, float width) {  // a line
  const Vec2 way = to - from, d = p - from;
  const float along = std::clamp((d.x * way.x + d.y * way.y) / (way.x * way.x + way.y * way.y), 0.f, 1.f);
  return width / 2 - (d - way * along).Length();
}
float Lines(Vec2 p, float width, std::span<const Vec2> through) {
  float deepest = -9;
  for (std::size_t i = 1; i < through.size(); ++i) deepest = std::max(deepest, Between(p, through[i - 1], through[i], width));
  return deepest;
}
float Lines(Vec2 p, float width, std::initializer_list<Vec2> through) {
  return Lines(p, width, std::span(through.begin(), through.size()));
}
float Spangle(Vec2 p, float radius) {  // a star with five points
  const float sector = std::abs(std::remainder(std::atan2(p.x, p.y), 2 * Pi / 5)) / (Pi / 5);
  return radius * (.4f + .6f * std::pow(1 - sector, 1.6f)) - p.Length();
}

// ---- plants

Color Orchids(Vec2 at, Color main, Color second) {
  static const Scatter spots(8, 61, false);
  const Vec2 near = spots.To(at).at, p(near.x, near.y * 1.05f), q(std::abs(p.x), p.y);
  const float sepals =
      std::max(Oval(p, {0, .52f}, {.24f, .44f}), Oval({q.x * .8f + q.y * .6f, q.y * .8f - q.x * .6f}, {.06f, -.55f}, {.2f, .42f}));
  const float petals = Oval(q, {.5f, .12f}, {.47f, .4f}),
              lip = std::max(Oval(p, {0, -.24f}, {.17f, .22f}), Oval(q, {.16f, -.1f}, {.14f, .1f}));
  const float vein = Bar(std::atan2(q.y - .05f, q.x) * 4, .16f, .12f) * .3f;
  Color colour = Lerp(main, Lerp(second, Cream, .5f), Inside(sepals, .05f));
  colour = Lerp(colour, Lerp(Lerp(second, Cream, .22f), second, vein + .5f * Inside(.3f - q.Length(), .3f)), Inside(petals, .04f));
  colour = Lerp(colour, Shade(second, .5f), Inside(lip, .04f));
  return Lerp(colour, Sun, Inside(Disc(p, {0, -.04f}, .08f), .05f));
}

Color Poppies(Vec2 at, Color main, Color second) {  // on thin stems, with buds that hang their heads
  static const Scatter spots(6, 62, false);
  const auto [p, edge, number] = spots.To(at);
  const float angle = std::atan2(p.y - .2f, p.x), away = (p - Vec2(0, .2f)).Length();
  const float petals = .62f * (.86f + .14f * std::abs(std::cos(angle * 2 + float(number)))) - away;
  const float stem = Lines(p, .07f, {{0, .2f}, {.04f, -.45f}, {-.03f, -1}}), bud = Oval(p, {-.52f, -.35f}, {.12f, .18f});
  const float twig = Lines(p, .05f, {{0, -.75f}, {-.4f, -.45f}, {-.5f, -.12f}, {-.52f, -.3f}}), leaf = Leaf(p, {.32f, -.62f}, .34f, .7f);
  Color colour = Lerp(main, Stem, Inside(std::max({stem, twig, leaf, bud}), .04f));
  colour = Lerp(colour, Shade(second, .82f + .3f * away + .1f * std::cos(angle * 4)), Inside(petals, .04f));
  colour = Lerp(colour, Ink, Inside(.2f * (.75f + .25f * std::cos(angle * 9)) - away, .05f));
  return Lerp(colour, Stem, Inside(.07f - away, .03f));
}

// ---- things

Color Mackerel(Vec2 at, Color main, Color second) {  // scales over scales, and dark waves across the back
  constexpr int Count = 12;
  const Vec2 p = at * float(Count);
  float away = 1;
  for (int row = int(p.y * 2) + 1; away == 1 && row > int(p.y * 2) - 3; --row) {  // the upper one covers the one below
    const float own = std::hypot(Fraction(p.x + .5f * float(row & 1)) - .5f, p.y - .5f * float(row)) * 2;
    if (own < 1) away = std::min(own, .999f);
  }
  const float wave = Bar(at.y * 4 + .14f * std::sin(2 * Pi * at.x * 6), .3f, .25f);
  const Color scale = Lerp(Lerp(main, Color(), .7f * SmoothStep(away, .2f, .75f)), second, .42f * wave);
  return Lerp(scale, second, .75f * Inside(away - .9f, .08f));
}

// Lumps of different sizes: how deep inside, and how much light falls there.
Vec2 Popped(Vec2 p, int number) {
  constexpr Vec3 Lumps[] = {
      {-.2f, .12f, .34f}, {.22f, .2f, .3f}, {.3f, -.16f, .25f}, {-.08f, -.24f, .27f}, {-.42f, -.12f, .2f}};  // x, y and radius
  const float turn = float(number) * 1.9f;
  const Vec2 q(p.x * std::cos(turn) + p.y * std::sin(turn), p.y * std::cos(turn) - p.x * std::sin(turn));
  Vec2 best(-1, 0);
  for (const Vec3 lump : Lumps)
    if (const float deep = Disc(q, {lump.x, lump.y}, lump.z); deep > best.x) best = {deep, .8f + .9f * deep};
  return best;
}
Color Popcorn(Vec2 at, Color main, Color second) {  // and now and then a box of it
  static const Scatter spots(12, 63, false);
  const auto [p, edge, number] = spots.To(at);
  const auto corn = [&](Color ground, Vec2 place, float size) {
    const Vec2 popped = Popped((p - place) / size, number + int(place.x * 9));
    const Color butter = Lerp(Shade(Sun, .95f), Lerp(second, Color(), .75f), SmoothStep(popped.y, .8f, .98f));
    return Lerp(ground, butter, Inside(popped.x * size, .04f));
  };
  if (number % 3 != 0) return corn(main, {}, 1.25f);
  Color colour = main;
  for (const Vec2 place : {Vec2(-.3f, .34f), Vec2(.3f, .36f), Vec2(0, .5f)}) colour = corn(colour, place, .62f);
  const float wide = .42f + .12f * (p.y + .8f), box = std::min({wide - std::abs(p.x), p.y + .85f, .3f + .05f * std::cos(p.x * 30) - p.y});
  return Lerp(colour, Lerp(Color(), {.80f, .13f, .17f}, Bar(p.x / wide * 2.5f + .5f, .5f, .06f)), Inside(box, .03f));
}

Color Carriages(Vec2 at, Color main, Color second) {  // a night train in which nearly everybody sleeps
  constexpr int Trains = 3, Windows = 8;
  const int row = int(at.y * Trains), window = int((at.x + .2f * float(row)) * Windows);
  const Vec2 p(Fraction((at.x + .2f * float(row)) * Windows) - .5f, Fraction(at.y * Trains) - .5f);
  const bool isLit = Chance(window % Windows, row, 64) > .72f;
  const float roof = Box(p, {0, .02f}, {window % 4 == 3 ? .42f : .6f, .3f}), pane = Box(p, {0, .07f}, {.27f, .13f});
  const float wheel = std::max(Disc({p.x, p.y * 2.6f}, {-.22f, -.82f}, .16f), Disc({p.x, p.y * 2.6f}, {.22f, -.82f}, .16f));
  Color colour = Lerp(main, Shade(main, .45f), Inside(wheel, .05f));
  colour = Lerp(colour, Lerp(main, Cream, .16f), Inside(roof, .02f));
  colour = Lerp(colour, Lerp(second, main, .25f), Inside(.012f - std::abs(p.y + .16f), .012f) * Inside(roof, .02f));
  return Lerp(colour, isLit ? second : Shade(main, .5f), Inside(pane, .03f));
}

Color Labels(Vec2 at, Color main, Color second) {  // of all hotels that it has seen
  static const Scatter spots(8, 65);
  const auto [p, edge, number] = spots.To(at);
  const Color papers[] = {{.93f, .86f, .70f}, {.78f, .20f, .18f}, {.16f, .42f, .46f}, {.95f, .72f, .25f}, {.18f, .25f, .45f}};
  const Color paper = papers[std::size_t(number) % 5], print = papers[number % 5 == 0 ? 1 : 0];
  const bool isRound = number % 3 == 0;
  const float label = isRound ? Disc(p, {}, .74f) : Box(p, {}, {.82f, .54f}), rim = .045f - std::abs(label - .1f);
  const float sun = std::min(Disc(p, {0, -.06f}, .32f), p.y + .06f),
              sea = std::max(Box(p, {0, -.18f}, {.6f, .045f}), Box(p, {0, -.32f}, {.4f, .035f}));
  const float words = isRound ? Spangle(p, .44f) : std::max(sun, sea);
  return Lerp(Lerp(Lerp(main, second, .12f * Noise(at, 5, 66)), paper, Inside(label, .03f)), print, Inside(std::max(rim, words), .03f));
}

Color Stamps(Vec2 at, Color main, Color second) {  // of officials in a hurry
  static const Scatter spots(13, 67);
  const auto [p, edge, number] = spots.To(at);
  const Color inks[] = {second, {.70f, .16f, .20f}, {.16f, .45f, .38f}, {.42f, .26f, .55f}};
  const float rims =
      number % 2 == 0 ? std::max(Ring(p, {}, .82f, .11f), Ring(p, {}, .58f, .06f)) : .06f - std::abs(Box(p, {}, {.9f, .52f}) - .06f);
  const float date = Box(p, {}, {.74f, .17f}), digits = Inside(date, .02f) * Bar(p.x * 5, .55f, .1f);
  const float small = Inside(Box(p, {0, number % 2 == 0 ? .34f : .3f}, {.3f, .05f}), .03f);
  return Lerp(main, inks[std::size_t(number) % 4], .85f * std::max({Inside(rims, .03f), digits, small}) * (.8f + .3f * Noise(at, 24, 68)));
}

Color Bicycles(Vec2 at, Color main, Color second) {
  static const Scatter spots(7, 69, false);
  const auto [near, edge, number] = spots.To(at);
  const Vec2 p(number % 2 == 0 ? near.x : -near.x, near.y), back(-.5f, -.25f), ahead(.5f, -.25f), crank(-.06f, -.25f), seat(-.2f, .2f),
      head(.33f, .22f);
  float line = std::max(Ring(p, back, .36f, .06f), Ring(p, ahead, .36f, .06f));
  line = std::max({line, Lines(p, .07f, {back, crank, head, seat, crank}), Lines(p, .06f, {back, seat, {-.24f, .36f}}),
                   Lines(p, .07f, {ahead, head, {.28f, .45f}, {.46f, .5f}})});
  line = std::max(
      {line, Between(p, {-.36f, .38f}, {-.12f, .38f}, .09f), Disc(p, crank, .09f), Box(p, {.56f, .34f}, {.13f, .09f})});  // and a basket
  const float spokes = .3f * Inside(.36f - std::min((p - back).Length(), (p - ahead).Length()), .04f) *
                       Bar(std::atan2(p.y + .25f, std::abs(p.x) - .5f) * 4 / Pi, .1f, .08f);
  return Lerp(main, second, std::max(Inside(line, .03f), spokes));
}

Color Spangles(Vec2 at, Color main, Color second) {
  static const Scatter spots(17, 70);
  const auto [p, edge, number] = spots.To(at);
  return Lerp(main, second, Inside(Spangle(p, .55f + .4f * Chance(number, 0, 71)), .05f));
}

Color Raindrops(Vec2 at, Color main, Color second) {
  static const Scatter spots(26, 72, false);
  const Vec2 p = spots.To(at).at;
  const float t = (p.y + .7f) / 1.4f, drop = t < 0 || t > 1 ? -1 : .95f * std::sqrt(t) * std::pow(1 - t, .95f) - std::abs(p.x) * .8f;
  return Lerp(main, second, Inside(drop, .05f) * (1 - .5f * Inside(Oval(p, {-.14f, -.3f}, {.07f, .16f}), .05f)));
}

Color Buttons(Vec2 at, Color main, Color second) {  // from coats that are no longer with us
  static const Scatter spots(44, 73);
  const auto [p, edge, number] = spots.To(at);
  const Color tints[] = {second,
                         {.93f, .90f, .82f},
                         {.84f, .24f, .26f},
                         {.95f, .72f, .22f},
                         {.20f, .52f, .55f},
                         {.42f, .26f, .18f},
                         {.90f, .52f, .60f},
                         {.22f, .30f, .52f}};
  const Color colour = tints[std::size_t(number) % 8];
  const float away = p.Length(), light = 1 + .16f * SmoothStep(p.y - p.x, -1, 1) - .3f * Inside(.06f - std::abs(away - .72f), .06f);
  const float holes =
      number % 3 == 0 ? Disc({std::abs(p.x), p.y}, {.2f, 0}, .12f) : Disc({std::abs(p.x), std::abs(p.y)}, {.19f, .19f}, .11f);
  return Lerp(Lerp(Shade(main, .8f), Shade(colour, light), Inside(1.08f - away, .06f)), Shade(colour, .3f), Inside(holes, .05f));
}

Color WoolPatches(Vec2 at, Color main, Color second) {  // no two neighbours alike
  const Color wools[] = {main,
                         {.76f, .24f, .25f},
                         {.92f, .66f, .25f},
                         {.24f, .47f, .46f},
                         second,
                         {.87f, .55f, .56f},
                         {.45f, .55f, .33f},
                         {.27f, .32f, .52f},
                         {.95f, .92f, .84f}};
  const int column = int(at.x * 6), row = int(at.y * 6);
  const Vec2 p(Fraction(at.x * 6) - .5f, Fraction(at.y * 6) - .5f);
  const float rim = std::max(std::abs(p.x), std::abs(p.y)), along = std::abs(p.x) > std::abs(p.y) ? p.y : p.x;
  const Color patch = wools[std::size_t(column * 4 + row * 7 + (row % 2) * 3) % 9];
  return Lerp(patch, Cream, Inside(rim - .44f, .02f) * Bar(along * 6, .5f, .2f));
}

Color Paint(Vec2 at, Color main, Color second) {  // by somebody who was in a hurry to come down
  static const Scatter spots(11, 88);
  constexpr Color Pots[] = {{.95f, .52f, .24f}, {.98f, .80f, .33f}, {.80f, .22f, .25f}};
  const auto [p, edge, number] = spots.To(at);
  const float angle = std::atan2(p.y, p.x), size = .3f + .3f * Chance(number, 0, 91);
  float splash = size * (1 + .28f * std::sin(angle * 3 + float(number)) + .2f * std::sin(angle * 7 + 2 * float(number))) - p.Length();
  for (int i = 0; i < 4; ++i) {
    const float out = 1.7f * float(i) + float(number), far = size * 1.35f + .12f * float(i % 2);
    splash = std::max(splash, Disc(p, {std::cos(out) * far, std::sin(out) * far}, .05f + .035f * float(i % 3)));
  }
  return Lerp(main, number % 2 == 0 ? second : Pots[std::size_t(number) % 3], Inside(splash, .04f));
}

Color Petrol(Vec2 at, Color main, Color) {  // what a motorcar leaves on a wet road
  const Vec2 bent = at + Vec2(Noise(at, 2, 74), Noise(at, 2, 75)) * .22f;
  const float turn = (Noise(bent, 2, 76) + .35f * Noise(bent, 5, 77)) * 9, dark = SmoothStep(Noise(bent, 3, 78), -.75f, -.2f);
  const auto part = [&](float shift) { return .44f + .26f * std::cos(turn + shift); };
  return Lerp(main, {part(0), part(2.1f) * .9f, part(4.2f)}, .12f + .5f * dark);
}

// ---- lines that mean something

Color Constellations(Vec2 at, Color main, Color second) {  // with the corrections of a later hand
  constexpr Vec2 plough[] = {{.08f, .62f}, {.2f, .7f}, {.3f, .66f}, {.4f, .58f}, {.42f, .44f}, {.56f, .42f}, {.58f, .56f}, {.4f, .58f}};
  constexpr Vec2 chair[] = {{.6f, .9f}, {.7f, .8f}, {.78f, .9f}, {.88f, .78f}, {.95f, .9f}};
  constexpr Vec2 kite[] = {{.72f, .3f}, {.84f, .42f}, {.92f, .26f}, {.8f, .1f}, {.72f, .3f}},
                 cup[] = {{.1f, .3f}, {.2f, .14f}, {.38f, .12f}, {.46f, .26f}};
  static const Scatter dust(60, 79);
  const auto dot = dust.To(at);
  float line = -1, star = -1;
  for (const std::span<const Vec2> figure :
       {std::span<const Vec2>(plough), std::span<const Vec2>(chair), std::span<const Vec2>(kite), std::span<const Vec2>(cup)}) {
    line = std::max(line, Lines(at, .004f, figure));
    for (const Vec2 place : figure) {
      const Vec2 d = at - place;
      star = std::max({star, .014f - d.Length(), .022f - std::abs(d.x) - 5 * std::abs(d.y), .022f - std::abs(d.y) - 5 * std::abs(d.x)});
    }
  }
  const float pencil = std::max({Between(at, {.3f, .54f}, {.54f, .68f}, .007f), Between(at, {.3f, .68f}, {.52f, .5f}, .007f),
                                 .0035f - std::abs(Oval(at, {.82f, .27f}, {.15f, .2f}))});
  Color colour = Lerp(main, Lerp(main, Cream, .75f), Inside(.09f - dot.at.Length(), .05f) * Chance(dot.number, 0, 80));
  colour = Lerp(colour, Lerp(main, second, .75f), Inside(line, .003f));
  return Lerp(Lerp(colour, second, Inside(star, .004f)), {.93f, .27f, .25f}, Inside(pencil, .004f));
}

// ---- stripes and figures

Color Deckchair(Vec2 at, Color main, Color second) {
  constexpr Color Sea{.15f, .50f, .55f};
  const float x = std::abs(at.x - .5f) * 2;  // the same to both sides
  return x < .2f ? second : x < .26f ? main : x < .32f ? Sea : x < .5f ? main : x < .56f ? Sun : x < .62f ? main : x < .86f ? Sea : main;
}
Color Awning(Vec2 at, Color main, Color second) { return Lerp(main, second, Bar(at.x * 4, .5f, .01f)); }

Color Damask(Vec2 at, Color main, Color second) {
  const float column = std::floor(at.x * 4), shift = std::fmod(column, 2.f) * .5f;
  const Vec2 p((Fraction(at.x * 4) - .5f) * 2, (Fraction(at.y * 2 + shift) - .5f) * 2), q(std::abs(p.x), p.y);
  const float net = .07f - std::abs(q.x - .5f - .42f * std::cos(p.y * Pi));
  const float crown = std::max({Leaf(q, {0, .3f}, .42f, Pi / 2), Leaf(q, {.26f, .16f}, .4f, 1.05f), Leaf(q, {.36f, -.08f}, .34f, .45f),
                                Leaf(q, {.2f, -.4f}, .26f, -.9f)});
  const float woven =
      std::max({Inside(net, .04f), Inside(crown, .04f) - .7f * Inside(crown - .07f, .03f), Inside(Disc(q, {0, -.52f}, .09f), .03f)});
  return Lerp(main, Shade(second, 1 + .08f * std::sin(300 * at.y)), std::clamp(woven, 0.f, 1.f));
}

constexpr float Half = TrunkCloth / 2, Third = TrunkCloth / 3, Quarter = TrunkCloth / 4;

constexpr Print Told[] = {
    {"orchids", Half, Orchids}, {"poppies", Half, Poppies}, {"mackerel", Half, Mackerel}, {"popcorn", Half, Popcorn},
    {"carriages", Half, Carriages}, {"luggage labels", Half, Labels}, {"stamps", Third, Stamps}, {"bicycles", Half, Bicycles},
    {"spangles", Third, Spangles}, {"raindrops", Quarter, Raindrops}, {"buttons", Third, Buttons}, {"wool patches", Half, WoolPatches},
    {"paint", Half, Paint}, {"petrol", Half, Petrol}, {"constellations", Half, Constellations}, {"deckchair", Quarter, Deckchair},
    {"awning", Quarter, Awning}, {"tent panels", 2, Awning}, {"damask", Half, Damask}};

}  // namespace

std::span<const Print> Conversations() { return Told; }
