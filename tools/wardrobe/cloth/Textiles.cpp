#include "wardrobe/cloth/Motifs.h"
#include "wardrobe/cloth/Prints.h"

// What is woven, tied and dyed, printed with wax or sewn by hand in many places, with the colours that belong to it.

namespace {

constexpr Color Cream{.97f, .94f, .87f}, Ink{.10f, .09f, .13f}, Scarlet{.74f, .13f, .12f}, Leafy{.16f, .42f, .25f},
    Gold{.87f, .69f, .31f}, Mirror{.86f, .91f, .95f};

Color Thread(Color colour, Vec2 at) { return Shade(colour, 1 + .1f * std::sin(82 * Pi * (at.x + at.y))); }  // it shines by turns
Vec2 Turned(Vec2 p, float angle) {
  return {p.x * std::cos(angle) + p.y * std::sin(angle), p.y * std::cos(angle) - p.x * std::sin(angle)};
}
float Rim(float depth, float width) { return width - std::abs(depth); }

// A mango: round below, its tip bent aside. How deep inside.
float Mango(Vec2 p, float size) {
  const float t = (p.y / size + .75f) / 1.7f;
  return t < 0 || t > 1 ? -1.f : (1.35f * std::sqrt(t) * std::pow(1 - t, .85f) - std::abs(p.x / size - .8f * t * t + .1f)) * size;
}

// Where the motifs of a cloth lie in rows, each row shifted by half: the place in its own, from -1 to 1.
struct Cell {
  Vec2 at;
  int column, row;
};
Cell HalfDrop(Vec2 at, int columns, int rows) {
  const float x = at.x * float(columns), column = std::floor(x), y = at.y * float(rows) + (int(column) % 2 == 0 ? 0 : .5f);
  return {{(Fraction(x) - .5f) * 2, (Fraction(y) - .5f) * 2}, int(column), int(std::floor(y)) % rows};
}

// ---- borders: 0 is the edge of the cloth, 1 where the border ends

float Lines(float y, std::initializer_list<Vec2> lines) {  // of a middle and a width
  float mask = 0;
  for (const Vec2 line : lines) mask = std::max(mask, Inside(line.y / 2 - std::abs(y - line.x), .02f));
  return mask;
}

Color ZariBorder(Vec2 at, Color main, Color second) {
  const Vec2 p((Fraction(at.x * 2) - .5f) * 1.3f, (at.y - .5f) * 1.9f);
  const float mango = Mango(p, .52f), vine = Rim(p.y + .62f + .05f * std::cos(at.x * 8 * Pi), .025f),
              bud = std::max(Leaf(p, {.5f, .3f}, .2f, 1.1f), Leaf(p, {-.5f, -.3f}, .2f, 1.1f));
  const float woven = std::max(
      {Inside(Rim(mango, .045f), .03f), Inside(Mango(p - Vec2(0, -.04f), .25f), .03f), Inside(vine, .03f), Inside(bud, .03f)});
  const float teeth = Inside(.12f * (1 - 2 * std::abs(Fraction(at.x * 12) - .5f)) - (at.y - .87f), .02f) * (at.y > .86f);
  return Lerp(main, Thread(second, at), std::max({woven, teeth, Lines(at.y, {{.05f, .1f}, {.15f, .025f}, {.83f, .05f}})}));
}

Color TempleBorder(Vec2 at, Color main, Color second) {  // a row of towers above beads and lines
  const float tower = .46f * (1 - 2 * std::abs(Fraction(at.x * 5) - .5f)) - (at.y - .52f), inner = tower - .12f;
  const float beads = .035f - std::hypot((Fraction(at.x * 15) - .5f) / 15, at.y - .29f);
  const float woven =
      std::max({at.y > .5f ? Inside(tower, .02f) - .8f * Inside(inner, .02f) + .8f * Inside(inner - .1f, .02f) : 0,
                Inside(beads, .015f), Lines(at.y, {{.07f, .14f}, {.19f, .03f}, {.39f, .03f}, {.48f, .06f}})});
  return Lerp(main, Thread(second, at), std::clamp(woven, 0.f, 1.f));
}

Color GoldLeafBorder(Vec2 at, Color main, Color second) {  // pressed on: round blossoms between clouds
  const Vec2 p((Fraction(at.x * 2) - .5f) * 1.6f, (at.y - .5f) * 1.6f), q(std::abs(p.x) - .8f, p.y);
  const float petals = .3f * (.72f + .28f * std::abs(std::cos(std::atan2(p.y, p.x) * 4))) - p.Length();
  const float cloud = std::max({Disc(q, {0, .1f}, .13f), Disc(q, {-.14f, 0}, .1f), Disc(q, {-.05f, -.12f}, .1f)});
  const float leaf = std::max({Inside(petals, .03f) - Inside(Disc(p, {}, .1f), .03f) + Inside(Disc(p, {}, .05f), .02f),
                               Inside(Rim(Disc(p, {}, .42f), .025f), .03f), Inside(Rim(cloud, .025f), .03f),
                               Lines(at.y, {{.05f, .04f}, {.11f, .015f}, {.95f, .04f}, {.89f, .015f}})});
  return Lerp(main, second, std::clamp(leaf, 0.f, 1.f));
}

// ---- woven and tied

Color Butis(Vec2 at, Color main, Color) {  // small mangoes of gold thread
  const auto [p, column, row] = HalfDrop(at, 8, 4);
  const Vec2 q(column % 4 < 2 ? p.x : -p.x, p.y * 1.5f);
  const float woven = std::max(
      {Inside(Rim(Mango(q, .6f), .06f), .05f), Inside(Mango(q, .3f), .05f), Inside(Leaf(q, {.05f, -.72f}, .26f, .6f), .05f)});
  return Lerp(main, Thread(Gold, at), woven);
}

Color Bandhani(Vec2 at, Color main, Color second) {  // tied in tiny knots before it is dyed
  const auto dot = [](Vec2 p, Vec2 middle, float size) {
    return Inside(Disc(p, middle, size), .03f) * (1 - .8f * Inside(Disc(p, middle, size * .4f), .03f));
  };
  const auto [p, column, row] = HalfDrop(at, 6, 6);
  const float angle = std::atan2(p.y, p.x), away = p.Length();
  const auto ring = [&](float radius, int count) {
    const float sector = std::remainder(angle, 2 * Pi / float(count));
    return dot({away * std::cos(sector), away * std::sin(sector)}, {radius, 0}, .075f);
  };
  const float light = std::max({dot(p, {}, .1f), ring(.27f, 6), ring(.5f, 12)}), far = ring(.84f, 16);
  return Lerp(Lerp(main, Cream, light), Lerp(second, Cream, .35f), far);
}

Color AsoOke(Vec2 at, Color main, Color second) {  // fine lines that shine, and rows of small openings between them
  const float y = Fraction(at.y * 4), hole = Inside(.022f - std::hypot((Fraction(at.x * 20) - .5f) / 10, (y - .5f) * .5f), .02f);
  const float lines = std::max({Inside(.025f - std::abs(y - .12f), .015f), Inside(.012f - std::abs(y - .2f), .012f),
                                Inside(.012f - std::abs(y - .04f), .012f), .8f * Bar(y * 12, .25f, .2f) * (y > .3f && y < .42f)});
  return Lerp(Lerp(main, Thread(second, at), lines), Shade(main, .5f), hole);
}

// Narrow strips sewn together: warp stripes and woven blocks take turns, and those of the next strip lie between.
Color Kente(Vec2 at, Color main, Color second) {
  constexpr int Strips = 4, Blocks = 6;
  const int strip = int(at.x * Strips), block = int(at.y * Blocks);
  const Vec2 p(Fraction(at.x * Strips), Fraction(at.y * Blocks));
  const Color third = main.b > main.r ? Cream : Scarlet, seam = Shade(main, .7f);
  if (p.x < .02f || p.x > .98f) return seam;
  if ((strip + block) % 2 == 0) {
    const float x = std::abs(p.x - .5f);
    return x < .05f ? third : x < .1f ? Ink : x > .36f && x < .42f ? second : x > .42f && x < .45f ? Ink : main;
  }
  const float y = std::abs(p.y - .5f);
  if (y > .42f) return second;
  if (y > .36f) return Ink;
  if (y > .3f) return third;
  const int u = int(std::abs(p.x - .5f) * 16), v = int(y * 20), kind = (strip + block / 2) % 3;
  if (kind == 0) return (u + v) % 6 < 3 ? main : Ink;                   // steps
  if (kind == 1) return u + v < 4 ? third : u + v < 7 ? main : second;  // a diamond
  return (int(p.x * 8) + int(p.y * 14)) % 2 == 0 ? main : third;        // a draughtboard
}

// ---- printed with wax, which breaks: fine lines of the dye run through all of it

Color Cracked(Color colour, Vec2 at, Color dye) {
  static const Scatter cells(90, 31);
  const Vec2 bent = at + Vec2(Noise(at, 9, 32), Noise(at, 9, 33)) * .03f;
  return Lerp(colour, dye, .45f * Inside(.05f - cells.To(bent).edge, .06f));
}

Color WaxSuns(Vec2 at, Color main, Color second) {  // large discs of rings and rays
  const auto [p, column, row] = HalfDrop(at, 2, 2);
  const float away = p.Length() / .94f, angle = std::atan2(p.y, p.x), ray = Bar(angle / (2 * Pi) * 20, .5f, .1f);
  Color colour = Lerp(main, Cream, Inside(.1f - std::hypot(Fraction(at.x * 16) - .5f, Fraction(at.y * 16) - .5f), .06f));
  if (away < 1) {
    const float ring = away * 8;
    const Color rings[] = {Ink,
                           second,
                           Cream,
                           Lerp(Cream, main, ray),
                           Lerp(main, Cream, ray),
                           Ink,
                           second,
                           Lerp(second, Cream, Bar(angle / (2 * Pi) * 40, .4f, .1f))};
    colour = Lerp(rings[std::size_t(ring)], Ink, .8f * Inside(.07f - std::abs(ring - std::round(ring)), .06f));
  }
  return Cracked(colour, at, Lerp(main, Ink, .6f));
}

Color WaxLeaves(Vec2 at, Color main, Color second) {  // branches that climb side by side
  const auto [p, column, row] = HalfDrop(at, 4, 3);
  const float stem = .03f - std::abs(p.x - .12f * std::sin(p.y * Pi));
  float leaf = -1, vein = -1;
  for (const float side : {1.f, -1.f})
    for (const float up : {-1.65f, -1.15f, -.65f, -.15f, .35f, .85f}) {
      const float y = up + (side > 0 ? .25f : 0), turn = side > 0 ? .75f : Pi - .75f;
      const Vec2 q = Turned(p - Vec2(.12f * std::sin(y * Pi), y), turn) - Vec2(.42f, 0);
      const float blade = Lens(q, .4f, .19f), midrib = .018f - std::abs(q.y);
      const float ribs = .02f - .2f * std::abs(Fraction(q.x * 7 - std::abs(q.y) * 5) - .5f);
      leaf = std::max(leaf, blade);
      vein = std::max(vein, std::min(blade, std::max(midrib, ribs)));
    }
  const Color tint = column % 2 == 0 ? second : Lerp(second, Cream, .72f);
  Color colour = Lerp(Lerp(main, Ink, Inside(std::max(leaf + .035f, stem + .015f), .03f)), tint, Inside(leaf, .03f));
  colour = Lerp(Lerp(colour, Ink, .8f * Inside(vein, .02f)), Cream, Inside(stem, .02f));
  return Cracked(colour, at, Lerp(main, Ink, .6f));
}

Color WaxSwallows(Vec2 at, Color main, Color second) {  // they all fly upward, one row to the left and one to the right
  const auto [near, column, row] = HalfDrop(at, 4, 4);
  const Vec2 p = Turned(Vec2(column % 2 == 0 ? near.x : -near.x, near.y), -.6f), q(p.x, std::abs(p.y));
  const float body = Lens(p - Vec2(.1f, 0), .5f, .12f),
              wing = Lens(Turned(q - Vec2(.2f, .05f), 1.95f) - Vec2(.36f, 0), .42f, .13f),
              tail = Lens(Turned(q - Vec2(-.28f, .02f), 2.75f) - Vec2(.25f, 0), .27f, .045f);
  const float bird = std::max({body, wing, tail}), feather = Bar((p.x + q.y * .6f) * 9, .22f, .1f) * Inside(wing - .02f, .03f);
  const Color ground = Lerp(main, Shade(main, .72f), Bar(std::hypot(near.x, near.y) * 5, .3f, .1f));
  Color colour = Lerp(Lerp(ground, Cream, Inside(bird + .07f, .03f)), second, Inside(bird, .03f));
  colour = Lerp(Lerp(colour, Cream, feather), Ink, Inside(Disc(p, {.46f, .0f}, .03f), .02f));
  return Cracked(colour, at, Lerp(main, Ink, .6f));
}

// Stripes of many colours, and between them bands with a pattern, as they come from a loom in the mountains.
Color Aguayo(Vec2 at, Color main, Color second) {
  constexpr Color Magenta{.80f, .14f, .42f}, Orange{.95f, .48f, .13f}, Grass{.28f, .55f, .24f}, Sky{.16f, .45f, .72f};
  const Color stripes[] = {main, main, Magenta, Orange, Cream, second, Ink, second, Cream, Grass, Magenta, main, main, Sky, Orange, Ink};
  const float y = Fraction(at.y * 2) * 16;
  const int band = int(y);
  const float x = std::abs(Fraction(at.x * 12) - .5f), up = y - float(band) - .5f;
  const bool isPatterned = band == 6 || band == 15;
  if (isPatterned && x + std::abs(up) * .6f < .3f) return x + std::abs(up) * .6f < .14f ? Magenta : Cream;
  return Lerp(stripes[band], Ink, .5f * Inside(.04f - (.5f - std::abs(up)), .04f));
}

// ---- sewn by hand

Color MirrorWork(Vec2 at, Color main, Color second) {  // small mirrors in rings of petals, between lines of stitches
  const auto [p, column, row] = HalfDrop(at, 4, 4);
  const float away = p.Length(), petals = Rim(away - .43f, .13f * std::abs(std::cos(std::atan2(p.y, p.x) * 5)));
  const Color threads[] = {second, Gold, {.95f, .45f, .20f}, {.20f, .58f, .50f}};
  const float line = std::abs(std::abs(p.x) + std::abs(p.y) - .98f),
              stitch = Inside(.03f - line, .02f) * (Fraction((p.x - p.y) * 8) < .7f);
  Color colour = Lerp(main, Thread(Gold, at), stitch);
  colour = Lerp(colour, threads[std::size_t(column + row) % 4], Inside(petals, .04f));
  colour = Lerp(colour, Thread(Gold, at), Inside(.27f - away, .04f));
  return Lerp(colour, Shade(Mirror, .82f + .35f * SmoothStep(p.x + p.y, -.2f, .2f)), Inside(.19f - away, .03f));
}

Color Zardozi(Vec2 at, Color main, Color second) {  // gold wire and beads: a lotus in each field of a net of leaves
  const auto [p, column, row] = HalfDrop(at, 6, 4);
  const Vec2 q(std::abs(p.x), p.y * 1.35f);
  const float net = std::abs(p.x) - .5f - .5f * std::cos(p.y * Pi), away = q.Length(), angle = std::atan2(q.y, p.x);
  const float lotus =
      std::max({Leaf(q, {0, .2f}, .42f, Pi / 2), Leaf(q, {.22f, .12f}, .38f, .95f), Leaf(q, {.32f, -.06f}, .32f, .35f)});
  const float beads = std::abs(std::remainder(angle, Pi / 8)) * away,
              gold = std::max({Inside(Rim(lotus, .035f), .03f), Inside(lotus - .11f, .03f), Inside(Rim(net, .06f), .05f),
                               Inside(Disc(q, {0, -.34f}, .09f), .03f), Inside(.04f - std::hypot(beads, away - .74f), .03f)});
  const Color colour = Lerp(main, Thread(Gold, at), gold);
  return Lerp(colour, second, .9f * Inside(Disc(q, {0, -.34f}, .05f), .03f));
}

Color FolkFlowers(Vec2 at, Color main, Color second) {  // thick silk thread, petal by petal
  static const Scatter spots(24, 35);
  const auto [p, edge, number] = spots.To(at);
  const Color tints[] = {second, {.93f, .33f, .50f}, {.96f, .62f, .18f}, {.25f, .42f, .78f}, Scarlet};
  const float leaf =
      std::max({Leaf(p, {.95f, .35f}, .45f, .3f), Leaf(p, {-.85f, .65f}, .45f, 2.4f), Leaf(p, {-.1f, -1.05f}, .45f, 4.7f)});
  const float angle = std::atan2(p.y, p.x), petals = 1.02f * (.74f + .26f * std::abs(std::cos(angle * 4))) - p.Length();
  const float stitch = .86f + .2f * std::abs(std::sin(angle * 24));
  Color colour = Lerp(main, Shade(Leafy, .9f + .25f * std::sin(40 * (p.x - p.y))), Inside(leaf, .06f));
  const Color bloom = tints[std::size_t(number) % std::size(tints)];
  colour = Lerp(colour, Shade(bloom, stitch), Inside(petals, .05f));
  colour = Lerp(colour, Shade(Lerp(bloom, Cream, .6f), stitch), Inside(petals - .38f, .05f));
  return Lerp(colour, Gold, Inside(.2f - p.Length(), .05f));
}

constexpr float Half = TrunkCloth / 2, Third = TrunkCloth / 3, Quarter = TrunkCloth / 4;

constexpr Print Made[] = {{"zari border", 1, ZariBorder},
                          {"temple border", 1, TempleBorder},
                          {"gold leaf border", 1, GoldLeafBorder},
                          {"butis", Half, Butis},
                          {"bandhani", Third, Bandhani},
                          {"kente", Half, Kente},
                          {"aso oke", Quarter, AsoOke}, {"aguayo", Half, Aguayo},
                          {"wax suns", Half, WaxSuns},
                          {"wax leaves", Half, WaxLeaves},
                          {"wax swallows", Half, WaxSwallows},
                          {"zardozi", Half, Zardozi},
                          {"mirror work", Third, MirrorWork},
                          {"folk flowers", Third, FolkFlowers}};

}  // namespace

std::span<const Print> Textiles() { return Made; }
