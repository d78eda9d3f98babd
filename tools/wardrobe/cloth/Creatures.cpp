#include "wardrobe/cloth/Motifs.h"
#include "wardrobe/cloth/Prints.h"

// Hides and feathers, and whoever wears them.

namespace {

constexpr Color Cream{.97f, .94f, .87f}, Sun{.98f, .84f, .42f}, Ink{.12f, .11f, .14f};

Color Peacock(Vec2 at, Color main, Color second) {  // eyes of feathers, and barbs around them
  const float row = std::floor(at.y * 4), shift = std::fmod(row, 2.f) * .5f;
  const Vec2 p((Fraction(at.x * 5 + shift) - .5f) * 2, (Fraction(at.y * 4) - .5f) * 2);
  const float away = std::hypot(p.x / .8f, p.y / .95f), barb = .8f + .25f * std::abs(std::sin(std::atan2(p.y + 1.3f, p.x) * 14));
  const Color rings[] = {{.08f, .10f, .36f}, {.08f, .10f, .36f}, {.10f, .50f, .78f}, {.88f, .66f, .26f}, second};
  return away < 1 ? rings[std::size_t(away * 5)] : Shade(Lerp(main, second, .3f), barb);
}

Color Snake(Vec2 at, Color main, Color second) {
  const float diamond = std::abs(Fraction(at.x * 20 + at.y * 20) - .5f) + std::abs(Fraction(at.x * 20 - at.y * 20) - .5f);
  const float saddle = Inside(Noise(at, 5, 7, 21) + .35f * Noise(at, 12, 22) - .05f, .15f);
  return Shade(Lerp(main, second, saddle * .85f), 1.08f - .35f * SmoothStep(diamond, .45f, .95f));
}

// Fields between lines, as on giraffes and tortoises.
Color Fields(Vec2 at, Color line, Color field, int count, float width) {
  static const Scatter few(22, 9), many(40, 9);
  const Vec2 bent = at + Vec2(Noise(at, 8, 1), Noise(at, 8, 2)) * .015f;
  return Lerp(line, field, Inside((count > 30 ? many : few).To(bent).edge - width, .08f));
}

Color Giraffe(Vec2 at, Color main, Color second) { return Fields(at, main, second, 22, .3f); }

Color Tortoise(Vec2 at, Color main, Color second) {
  return Lerp(main, second, SmoothStep(Noise(at, 5, 31) + .5f * Noise(at, 11, 32), -.1f, .5f));
}

Color Leopard(Vec2 at, Color main, Color second) {
  static const Scatter spots(30, 11);
  const auto [p, edge, number] = spots.To(at + Vec2(Noise(at, 14, 1), Noise(at, 14, 2)) * .012f);
  const float away = p.Length(), gap = std::abs(std::sin(std::atan2(p.y, p.x) * 1.5f + float(number)));
  const float ring = Inside(.2f - std::abs(away - .62f), .08f) * Inside(gap - .25f, .2f);
  return Lerp(Lerp(main, Shade(main, .62f), Inside(.6f - away, .1f)), second, ring);
}

Color Striped(Vec2 at, Color main, Color second, int stripes, float width) {
  const float bend = .55f * Noise(at, 3, 3) + .2f * Noise(at, 8, 4);
  const float wave = std::sin(2 * Pi * (at.y * float(stripes) + bend)), thin = .45f * Noise(at, 5, 4, 5);
  return Lerp(main, second, Inside(wave - width - thin, .12f));
}

Color Tiger(Vec2 at, Color main, Color second) {
  return Striped(at, Lerp(main, Cream, .35f * SmoothStep(Noise(at, 3, 8), .1f, .8f)), second, 9, .42f);
}

Color Zebra(Vec2 at, Color main, Color second) { return Striped(at, main, second, 8, .05f); }

Color Birds(Vec2 at, Color main, Color second) {  // each on its own way, with raised wings and long tails
  static const Scatter spots(19, 23);
  const auto [near, edge, number] = spots.To(at);
  const Vec2 p(number % 2 == 0 ? near.x : -near.x, near.y);
  const float body = std::max({Leaf(p, {.12f, 0}, .36f, .5f), .1f - (p - Vec2(.46f, .26f)).Length(), Leaf(p, {.6f, .27f}, .1f, -.2f)});
  float wing = -1, tail = -1;
  for (const float turn : {1.2f, 1.55f, 1.9f, 2.25f})
    wing = std::max(
        wing, Lens(Vec2(std::cos(turn), -std::sin(turn)) * p.x + Vec2(std::sin(turn), std::cos(turn)) * p.y - Vec2(.42f, 0), .42f, .1f));
  for (const float turn : {3.05f, 3.4f, 3.75f}) {
    const Vec2 along(p.x * std::cos(turn) + p.y * std::sin(turn), p.y * std::cos(turn) - p.x * std::sin(turn));
    tail = std::max({tail, Lens(along + Vec2(-.55f, .12f * std::sin(along.x * 5)), .5f, .06f), .09f - (along - Vec2(.98f, .1f)).Length()});
  }
  const Color tints[] = {Lerp(second, Cream, .6f), {.20f, .55f, .50f}, {.95f, .55f, .35f}, {.35f, .45f, .75f}};
  const Color colour = Lerp(Lerp(main, tints[std::size_t(number) % 4], Inside(wing, .03f)), second, Inside(std::max(body, tail), .03f));
  return Lerp(colour, Ink, Inside(.03f - (p - Vec2(.48f, .28f)).Length(), .02f));
}

Color Moths(Vec2 at, Color main, Color second) {
  static const Scatter spots(7, 16);
  const Vec2 near = spots.To(at).at, p(std::abs(near.x), near.y);
  const float upper = Leaf(p, {.5f, .25f}, .56f, .5f) + .1f, lower = .34f - (p - Vec2(.32f, -.3f)).Length(),
              body = 1 - std::hypot(p.x / .09f, (p.y - .02f) / .45f);
  const Color wing = Lerp(second, Shade(main, .55f), .6f * Bar((p - Vec2(.1f, 0)).Length() * 5, .35f, .15f));
  const float eye = (p - Vec2(.55f, .3f)).Length();
  Color colour = Lerp(main, wing, Inside(std::max(upper, lower), .05f));
  colour = Lerp(Lerp(colour, Ink, Inside(.13f - eye, .04f)), Sun, Inside(.07f - eye, .04f));
  return Lerp(colour, Shade(main, .35f), Inside(body, .1f));
}

Color Sheep(Vec2 at, Color main, Color second) {
  static const Scatter spots(13, 18, false);
  const auto [near, edge, number] = spots.To(at);
  const bool isBlack = number == 4;
  const Vec2 p(number % 2 == 0 ? near.x : -near.x, near.y);
  const Vec2 d(p.x / .72f, (p.y - .08f) / .5f);
  const float wool = 1 + .09f * std::cos(std::atan2(d.y, d.x) * 9) - d.Length();
  const float legs = std::min(.055f - std::abs(std::abs(p.x) - .3f), std::min(p.y + .75f, -p.y));
  const float face = 1 - std::hypot((p.x - .72f) / .2f, (p.y - .16f) / .25f);
  const Color fleece = isBlack ? second : Lerp(Cream, Color(), .8f);
  Color colour = Lerp(Lerp(main, Color{.56f, .68f, .52f}, .55f), second, Inside(legs, .04f));
  colour = Lerp(colour, Shade(fleece, isBlack ? 1 : .93f + .07f * Bar(d.Length() * 3, .5f, .3f)), Inside(wool, .08f));
  return Lerp(colour, isBlack ? Shade(second, .6f) : second, Inside(face, .15f));
}

constexpr float Third = TrunkCloth / 3;

constexpr Print Living[] = {
    {"peacock", 4, Peacock}, {"snake", 2, Snake}, {"giraffe", Third, Giraffe}, {"tortoise", 2, Tortoise}, {"leopard", Third, Leopard},
    {"tiger", 4, Tiger}, {"zebra", 4, Zebra}, {"birds", 8, Birds}, {"moths", 4, Moths}, {"sheep", 4, Sheep}};

}  // namespace

std::span<const Print> Creatures() { return Living; }
