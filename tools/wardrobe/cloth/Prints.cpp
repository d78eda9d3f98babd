#include "wardrobe/cloth/Prints.h"

#include <algorithm>

#include "wardrobe/cloth/Motifs.h"

namespace {

constexpr Color Cream{.97f, .94f, .87f}, Sun{.98f, .84f, .42f}, Green{.30f, .46f, .29f}, Ink{.12f, .11f, .14f};

// ---- lines and squares

Color Stripes(Vec2 at, Color main, Color second) { return Lerp(main, second, Bar(at.y * 5, .42f, .03f)); }
Color Upright(Vec2 at, Color main, Color second) { return Lerp(main, second, Bar(at.x * 8, .3f, .05f)); }

Color Rainbow(Vec2 at, Color, Color) {
  constexpr Color Bands[] = {{.90f, .22f, .27f}, {.96f, .55f, .20f}, {.98f, .82f, .28f}, {.30f, .70f, .42f}, {.22f, .50f, .84f},
                             {.55f, .32f, .72f}};
  return Bands[std::size_t(at.y * 6)];
}

Color Checkerboard(Vec2 at, Color main, Color second) { return (int(at.x * 16) + int(at.y * 16)) % 2 == 0 ? main : second; }

Color Gingham(Vec2 at, Color main, Color second) {
  return Lerp(Lerp(main, second, Bar(at.x * 6, .5f, .03f) * .5f), second, Bar(at.y * 6, .5f, .03f) * .5f);
}

Color Tartan(Vec2 at, Color main, Color second) {
  Color colour = main;
  for (const float v : {at.x, at.y}) {
    colour = Lerp(colour, second, Bar(v * 2, .34f) * .55f);
    colour = Lerp(colour, Shade(main, .3f), Bar(v * 2 + .5f, .14f) * .5f);
    colour = Lerp(colour, Cream, Bar(v * 2 + .27f, .03f) * .6f);
  }
  return colour;
}

Color Checks(Vec2 at, Color main, Color second) {  // a window pane over a fine weave
  const float fine = Bar(at.x * 24, .5f, .1f) * Bar(at.y * 24, .5f, .1f);
  const float pane = std::max(Bar(at.x * 3, .07f), Bar(at.y * 3, .07f));
  return Lerp(Lerp(main, second, fine * .35f), Lerp(second, Cream, .1f), pane * .85f);
}

Color Houndstooth(Vec2 at, Color main, Color second) {
  const float u = Fraction(at.x * 6) * 4, v = Fraction(at.y * 6) * 4;
  const bool weft = u < 2, warp = v < 2, twill = Fraction((std::floor(u) + std::floor(v)) / 4) < .5f;
  return (weft && warp) || (weft != warp && twill) ? second : main;
}

Color Tiles(Vec2 at, Color main, Color second) {  // painted, with a flower on each
  const Vec2 p((Fraction(at.x * 3) - .5f) * 2, (Fraction(at.y * 3) - .5f) * 2);
  const float petals = std::abs(std::cos(std::atan2(p.y, p.x) * 2)) * .8f - p.Length(),
              corner = .42f - std::hypot(1 - std::abs(p.x), 1 - std::abs(p.y));
  const float rim = .06f - std::min(1 - std::abs(p.x), 1 - std::abs(p.y));
  return Lerp(main, second, std::max({Inside(petals, .06f) - Inside(.2f - p.Length(), .06f), Inside(corner, .06f), Inside(rim, .04f)}));
}

Color Argyle(Vec2 at, Color main, Color second) {
  const float x = at.x * 3, y = at.y * 2;
  const float diamond = .5f - std::abs(Fraction(x) - .5f) - std::abs(Fraction(y) - .5f);
  const float line = std::max(Bar(x + y, .035f, .02f), Bar(x - y, .035f, .02f));
  return Lerp(Lerp(main, second, Inside(diamond, .02f)), Cream, line);
}

Color FairIsle(Vec2 at, Color main, Color second) {  // stitch by stitch
  const int u = int(at.x * 48) % 12, v = int(at.y * 48) % 16;
  const float away = std::abs(float(u) - 5.5f) + std::abs(float(v) - 5);
  return (away < 4.6f && away > 1.6f) || (v == 12 && u % 2 == 0) || v == 14 ? second : main;
}

// Two ropes of two strands in each repeat, and a ridge on either side of them.
Color Cable(Vec2 at, Color main, Color) {
  const auto height = [](Vec2 p) {
    float high = 0;
    const float x = Fraction(p.x * 2) - .5f, ridge = .5f * (1 - Square((std::abs(x) - .36f) / .045f));
    for (const float strand : {0.f, .5f}) {
      const float turn = 2 * Pi * (p.y * 3 + strand), lump = 1 - Square((x - .12f * std::sin(turn)) / .13f);
      high = std::max(high, std::sqrt(std::max(0.f, lump)) * (.65f + .35f * std::cos(turn)));
    }
    return std::max(high, ridge);
  };
  const float here = height(at), slope = height(at + Vec2(.006f, 0)) - height(at - Vec2(.006f, 0));
  return Shade(main, .84f + .26f * here - .3f * slope);
}

Color Patchwork(Vec2 at, Color main, Color second) {
  const int column = int(at.x * 4), row = int(at.y * 4);
  const float kind = Chance(column, row, 5), tone = .75f + .5f * Chance(column, row, 6);
  const Color patch = kind > .78f ? second : kind > .62f ? Gingham(at * 2, Cream, second) : Shade(main, tone);
  const float x = std::abs(Fraction(at.x * 4) - .5f), y = std::abs(Fraction(at.y * 4) - .5f), rim = std::max(x, y);
  const bool isStitch = rim > .42f && rim < .45f && Fraction((x > y ? at.y : at.x) * 32) < .6f;
  return isStitch ? Cream : Shade(patch, rim > .48f ? .6f : 1);
}

Color Abstract(Vec2 at, Color main, Color second) {  // the picture of a set without signal
  const int row = int(at.y * 40);
  const float shift = Chance(row, 0, 3), cells = 6 + 10 * Chance(row, 1, 3),
              here = Chance(int((at.x + shift) * cells) % int(cells), row, 4);
  return here > .86f ? Cream : here > .55f ? second : here > .45f ? Lerp(main, second, .5f) : main;
}

// ---- dots and scales

Color Dots(Vec2 at, Color main, Color second) {
  const auto away = [&](float shift) { return std::hypot(Fraction(at.x * 5 + shift) - .5f, Fraction(at.y * 5 + shift) - .5f); };
  return Lerp(main, second, Inside(.2f - std::min(away(0), away(.5f)), .03f));
}

// Rows of round scales, each over the one above: how far a place is from the middle of its own.
float Scale(Vec2 at, float count) {
  const float row = std::floor(at.y * count), up = Fraction(at.y * count);
  const auto away = [&](float of) { return std::hypot(Fraction(at.x * count + .5f * std::fmod(of, 2.f)) - .5f, (up + row - of) * .9f); };
  const float own = away(row);
  return own < .52f ? own : away(row - 1);
}

Color Scales(Vec2 at, Color main, Color second) { return Lerp(second, Shade(main, .75f), SmoothStep(Scale(at, 8), .1f, .75f)); }
Color Waves(Vec2 at, Color main, Color second) { return Lerp(main, second, Bar(Scale(at, 6) * 4.2f, .3f, .1f)); }

// ---- plants and things

Color Floral(Vec2 at, Color main, Color second) {
  static const Scatter spots(15, 4);
  const auto [p, edge, number] = spots.To(at);
  const float leaf = std::max({Leaf(p, {.95f, .25f}, .42f, .3f), Leaf(p, {-.6f, .8f}, .42f, 2.2f), Leaf(p, {-.2f, -1.f}, .42f, 4.6f)});
  const float size = .86f + .16f * Chance(number, 0, 4);
  Color colour = Lerp(main, Lerp(Shade(main, .5f), Green, .65f), Inside(leaf, .06f) * .9f);
  colour = Lerp(colour, second, Inside(Blossom(p, size), .05f));
  colour = Lerp(colour, Shade(second, .8f), Inside(Blossom(p, size * .55f), .12f) * .8f);
  return Lerp(colour, Sun, Inside(.2f - p.Length(), .05f));
}

Color Roses(Vec2 at, Color main, Color second) {  // full ones, whose petals are told apart by what shows between them
  static const Scatter spots(11, 71);
  const Vec2 p = spots.To(at).at;
  const float away = p.Length(), turn = std::atan2(p.y, p.x), petals = .92f + .1f * std::abs(std::cos(turn * 2.5f)) - away;
  const float leaf = std::max({Leaf(p, {.98f, .3f}, .46f, .3f), Leaf(p, {-.75f, .72f}, .46f, 2.4f), Leaf(p, {-.25f, -1.02f}, .46f, 4.5f)});
  const float between = Bar(away * (2.6f + .3f * std::cos(turn * 3)) - turn / (2 * Pi), .24f, .1f);
  const Color colour = Lerp(main, Lerp(Shade(main, .5f), Green, .65f), Inside(leaf, .06f));
  return Lerp(colour, Lerp(second, Shade(main, 1.25f), .9f * between), Inside(petals, .05f));
}
Color StitchedRoses(Vec2 at, Color main, Color second) {
  return Roses(at, main, Shade(second, .92f + .2f * std::sin(220 * (at.x - at.y))));
}

// Rows of blooms with scrolled leaves, each row shifted by half, in thread that shines by turns.
Color Embroidery(Vec2 at, Color main, Color second) {
  const float column = std::floor(at.x * 4), half = std::fmod(column, 2.f) * .5f;
  const Vec2 p((std::abs(Fraction(at.x * 4) - .5f)) * 2, (Fraction(at.y * 3 + half) - .5f) * 2.6f);
  const float bloom = std::max({Leaf(p, {0, .28f}, .5f, Pi / 2), Leaf(p, {.26f, .2f}, .4f, 1), Leaf(p, {.36f, -.02f}, .34f, .3f)});
  const float scroll = std::max({Leaf(p, {.4f, -.42f}, .4f, .9f), Leaf(p, {.72f, .52f}, .3f, 2.2f), Leaf(p, {.2f, -.72f}, .3f, -.7f)});
  const float stem = std::min(.035f - p.x, .9f - std::abs(p.y + .3f)), dot = .08f - (p - Vec2(0, 1)).Length();
  const float rims = Inside(.05f - std::abs(bloom - .05f), .05f), hearts = Inside(bloom - .14f, .04f);
  const float mask = std::max({rims, hearts, Inside(scroll, .05f), Inside(stem, .04f), Inside(dot, .04f)});
  return Lerp(main, Shade(second, .94f + .18f * std::sin(220 * (at.x - at.y))), mask);
}

Color Frost(Vec2 at, Color main, Color second) {  // crystals with six arms
  static const Scatter spots(11, 24);
  const Vec2 p = spots.To(at).at;
  const float turn = std::atan2(p.y, p.x), sector = std::remainder(turn, Pi / 3), along = p.Length() * std::cos(sector),
              aside = std::abs(p.Length() * std::sin(sector));
  const float arm = along < .95f ? .04f - aside : -1,
              twig = along < .95f ? .035f - std::abs(Fraction(along * 3.2f - aside * 1.9f) - .5f) / 3.2f : -1;
  return Lerp(main, second, std::max(Inside(arm, .04f), aside < .3f * std::sin(Pi * along) ? Inside(twig, .04f) : 0));
}

Color Lattice(Vec2 at, Color main, Color second) {
  const float x = (at.x + at.y) * 4, y = (at.x - at.y) * 4, line = std::max(Bar(x, .1f, .05f), Bar(y, .1f, .05f));
  const float knot = Inside(.13f - std::hypot(Fraction(x) - .5f, Fraction(y) - .5f), .04f);
  return Lerp(main, Shade(second, .9f + .2f * knot), std::max(line, knot));
}

Color Paisley(Vec2 at, Color main, Color second) {
  static const Scatter spots(14, 12);
  const Vec2 p = spots.To(at).at;
  const auto drop = [&](float size) {  // round below, its tip bent aside
    const float t = (p.y / size + .75f) / 1.7f;
    return t < 0 || t > 1 ? -1.f : (1.35f * std::sqrt(t) * std::pow(1 - t, .85f) - std::abs(p.x / size - .8f * t * t + .1f)) * size;
  };
  const Color rim = Lerp(main, Cream, .75f), heart = Lerp(second, Sun, .5f);
  Color colour = Lerp(Lerp(main, second, Inside(drop(1.1f), .05f)), rim, Inside(.035f - std::abs(drop(1.1f) - .1f), .04f));
  colour = Lerp(colour, heart, Inside(drop(.62f), .06f));
  return Lerp(colour, second, Inside(.13f - (p - Vec2(-.05f, -.12f)).Length(), .05f));
}

Color Lemons(Vec2 at, Color main, Color second) {
  static const Scatter spots(12, 15);
  const Vec2 p = spots.To(at).at;
  const float fruit = std::max(Inside(1 - std::hypot(p.x / .68f, p.y / .48f), .08f), Inside(Lens(p, .88f, .22f), .05f));
  const float leaf = std::max(Leaf(p, {.95f, .42f}, .42f, .7f), Leaf(p, {.8f, -.5f}, .36f, -.8f));
  const Color peel = Lerp(second, Cream, .5f * SmoothStep(p.y - p.x * .3f, .05f, .4f));
  return Lerp(Lerp(main, Green, Inside(leaf, .05f)), peel, fruit);
}

Color Records(Vec2 at, Color main, Color second) {
  static const Scatter spots(5, 17);
  const auto [p, edge, number] = spots.To(at);
  const float away = p.Length(), shine = std::pow(std::abs(std::cos(std::atan2(p.y, p.x) + .6f)), 24.f);
  const Color groove = Shade(Cream, .2f + .1f * Bar(away * 14, .5f, .2f) + .5f * shine), label = number % 3 == 0 ? Sun : second;
  if (away < .05f || away > 1) return main;
  return away > .92f ? Shade(Cream, .55f) : away < .38f ? label : groove;
}

Color InkWash(Vec2 at, Color main, Color second) {  // a broad brush, wet and nearly dry
  const Vec2 bent = at + Vec2(Noise(at, 3, 41), Noise(at, 3, 42)) * .07f;
  const float stroke = Noise(bent, 2, 5, 43) + .3f * Noise(bent, 5, 14, 44), hair = .25f * Noise(bent, 6, 90, 45);
  return Lerp(main, second, std::clamp(SmoothStep(stroke + hair, .2f, .75f) + .25f * SmoothStep(stroke, -.05f, .25f), 0.f, .95f));
}

Color Marble(Vec2 at, Color main, Color second) {  // veins that part and meet again
  const float rough = .5f * Noise(at, 3, 51) + .22f * Noise(at, 7, 52) + .1f * Noise(at, 16, 53);
  const auto vein = [&](float across, float width) {
    return std::exp(-Square((Fraction(across + rough) - .5f) / width)) * (.55f + .45f * Noise(at, 4, 54));
  };
  return Lerp(main, second, std::clamp(1.1f * vein(at.x + at.y * 2, .022f) + .5f * vein(at.x * 2 - at.y + .3f, .014f), 0.f, .9f));
}

Color Splatter(Vec2 at, Color main, Color second) {
  static const Scatter spots(38, 19);
  const auto [p, edge, number] = spots.To(at);
  const Color paints[] = {second, second, {.20f, .45f, .70f}, {.95f, .78f, .25f}, {.35f, .62f, .48f}};
  const float size = .15f + .75f * std::pow(Chance(number, 1, 19), 2.f), angle = std::atan2(p.y, p.x);
  const float drop = size * (1 + .25f * std::sin(angle * 3 + float(number)) + .15f * std::sin(angle * 7)) - p.Length();
  return Lerp(main, paints[std::size_t(number) % std::size(paints)], Inside(drop, .06f));
}

Color Letters(Vec2 at, Color main, Color second) {  // lines of handwriting, and roses between them
  const int row = int(at.y * 14);
  const float up = Fraction(at.y * 14) - .45f, word = Chance(int(at.x * 11 + 3 * Chance(row, 0, 8)) % 11, row, 9);
  const float wave = .22f * std::sin(at.x * 2 * Pi * 46) * (.5f + Chance(int(at.x * 46), row, 10));
  const Color written = Lerp(main, Lerp(Ink, second, .3f), word > .2f ? Inside(.09f - std::abs(up - wave), .1f) * .75f : 0);
  static const Scatter roses(5, 20);
  const Vec2 p = roses.To(at).at * 1.5f;
  const float spiral = Bar(p.Length() * 2.6f + std::atan2(p.y, p.x) / (2 * Pi), .3f, .2f);
  const Color leafy = Lerp(written, Green, Inside(std::max(Leaf(p, {.95f, .3f}, .4f, .3f), Leaf(p, {-.9f, -.4f}, .4f, .4f)), .06f));
  return Lerp(leafy, Shade(second, 1 - .25f * spiral), Inside(.75f - p.Length(), .05f));
}

Color Lace(Vec2 at, Color main, Color second) {
  static const Scatter spots(9, 6);
  return Lerp(main, second, .6f * Inside(Blossom(spots.To(at).at, 1), .05f));
}

// Once over her whole height: the second colour at the floor, the first one at the chest.
Color Ombre(Vec2 at, Color main, Color second) {
  const float height = at.y < .5f ? at.y * 20 : (at.y - 1) * 20;
  return Lerp(second, main, SmoothStep(height, -8, 3));
}

// Sizes of which so many go around her trunk that the pattern closes at the back.
constexpr float Third = TrunkCloth / 3, Sixth = TrunkCloth / 6;

constexpr Print Prints[] = {
    {"stripes", 2, Stripes}, {"upright stripes", 1.6f, Upright}, {"rainbow", 2, Rainbow}, {"gingham", 2, Gingham},
    {"checkerboard", 2, Checkerboard}, {"tartan", 2, Tartan}, {"checks", 1.6f, Checks}, {"houndstooth", Sixth, Houndstooth},
    {"tiles", 2, Tiles}, {"argyle", Third, Argyle}, {"fairisle", Third, FairIsle}, {"cable", Third, Cable}, {"patchwork", 4, Patchwork},
    {"abstract", Third, Abstract}, {"polka", 4, Dots}, {"dots", 2, Dots}, {"scales", 1.6f, Scales}, {"waves", 2, Waves},
    {"floral", Third, Floral}, {"roses", Third, Roses}, {"stitched roses", Third, StitchedRoses},
    {"embroidery", Third, Embroidery}, {"frost", Third, Frost}, {"lattice", 2, Lattice},
    {"paisley", Third, Paisley}, {"lemons", Third, Lemons}, {"records", Third, Records}, {"ink", 4, InkWash}, {"marble", 4, Marble},
    {"splatter", Third, Splatter}, {"letters", Third, Letters}, {"lace", 1.6f, Lace}, {"ombre", 20, Ombre}};

}  // namespace

const Print* PrintOf(std::string_view name) {
  const std::span<const Print> all[] = {Prints, Creatures(), Textiles(), Conversations(), Writings(), Landscapes()};
  for (const std::span<const Print> prints : all)
    for (const Print& print : prints)
      if (print.name == name) return &print;
  return nullptr;
}
