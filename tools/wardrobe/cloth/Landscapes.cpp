#include "wardrobe/cloth/Motifs.h"
#include "wardrobe/cloth/Prints.h"

// Pictures that are there once, from her neck to the floor.

namespace {

constexpr Color Cream{.98f, .95f, .87f}, Ink{.12f, .11f, .15f}, Sun{.98f, .80f, .33f};
constexpr float Tall = 20;

// Decimetres on her: the floor is at -8.9, and her neck at 7.6.
Vec2 OnHer(Vec2 at) { return {at.x * Tall, at.y * Tall > 7.9f ? (at.y - 1) * Tall : at.y * Tall}; }

Color SevenGreys(Vec2 at, Color main, Color second) {
  const float step = std::clamp((7.4f - OnHer(at).y) / 2.15f, 0.f, 6.99f);
  return Lerp(main, second, std::pow(std::floor(step) / 6, .8f));
}

Color Lighthouse(Vec2 at, Color main, Color second) {  // with its lamp around her neck
  const Vec2 p = OnHer(at);
  if (p.y > 6.45f) return Lerp(Sun, Ink, p.y < 6.62f ? 1 : Bar(p.x * 1.5f, .12f, .03f));
  return Lerp(main, second, Bar((p.y + 9.6f) / 4.2f, .5f, .01f));
}

// Layers that lie behind each other, each with an edge of its own.
template <class Edge>
Color Layered(Vec2 p, Color top, Color bottom, std::initializer_list<float> heights, const Edge& edge) {
  Color colour = top;
  int layer = 0;
  for (const float height : heights) {
    const float below = height + edge(p.x, ++layer) - p.y;
    const Color own = Lerp(top, bottom, float(layer) / float(heights.size()));
    colour = Lerp(colour, Lerp(own, Cream, .75f * Inside(.09f - std::abs(below - .09f), .05f)), Inside(below, .05f));
  }
  return colour;
}

Color Tide(Vec2 at, Color main, Color second) {  // breakers, which all lean the same way
  const auto crest = [](float x, int layer) {
    const float t = Fraction(x / 2 + .37f * float(layer));
    return .75f * (t < .7f ? Square(t / .7f) : std::pow((1 - t) / .3f, .45f));
  };
  return Layered(OnHer(at), main, second, {5.2f, 3.5f, 1.8f, .1f, -1.6f, -3.3f, -5}, crest);
}

Color Dunes(Vec2 at, Color main, Color second) {
  const auto ridge = [](float x, int layer) {
    return .8f * std::sin(x * Pi / 5 + float(layer) * 2.1f) + .25f * std::sin(x * 2 * Pi / 5 + float(layer));
  };
  return Layered(OnHer(at), main, second, {5, 2.8f, .4f, -2.2f, -5, -7.6f}, ridge);
}

float Dripping(Vec2 p, float level) {  // how deep inside of what runs down from there
  const float drop = std::floor(p.x * 1.5f), x = (Fraction(p.x * 1.5f) - .5f) / 1.5f,
              length = .3f + 2.4f * Chance(int(drop + 60) % 6, 0, 81);
  const float stream = std::min(.21f - std::abs(x), p.y - level + length), end = Disc({x, p.y}, {0, level - length}, .25f);
  return std::max({p.y - level - .12f * std::cos(p.x * 1.5f * 2 * Pi), stream, end});
}

Color Jam(Vec2 at, Color main, Color second) {  // on toast
  const Vec2 p = OnHer(at);
  const float deep = Dripping(p, 2.6f), pip = Bar(p.x * 2 + .3f * std::sin(p.y * 5), .1f, .05f) * Bar(p.y * 1.5f, .12f, .05f);
  const Color bread = Shade(main, 1 + .07f * Noise(at, 60, 82)),
              jam = Lerp(second, Lerp(second, Cream, .6f), Inside(.05f - std::abs(deep - .13f), .05f) * .7f);
  return Lerp(bread, Lerp(jam, Shade(second, .55f), pip), Inside(deep, .05f));
}

Color Mud(Vec2 at, Color main, Color second) {  // up to the knees, and a little on the sleeves
  static const Scatter spots(420, 83);
  const Vec2 p = OnHer(at);
  const auto [near, edge, number] = spots.To(at);
  const float wet = -5.2f + 1.1f * Noise(at, 20, 84) + .5f * Noise(at, 44, 85) - p.y, rare = SmoothStep(p.y, -6, .5f);
  const float splash = (1.1f - rare) * (.3f + .5f * Chance(number, 0, 86)) - near.Length();
  const bool isHigh = p.y > 0 || Chance(number, 1, 86) < rare;
  return Lerp(main, Shade(second, 1 + .12f * Noise(at, 50, 87)), std::max(Inside(wet, .12f), isHigh ? 0 : Inside(splash, .1f)));
}

Color Pencil(Vec2 at, Color main, Color second) {  // with an eraser, and sharpened at the hem
  constexpr Color Rubber{.91f, .56f, .55f}, Tin{.78f, .80f, .84f}, Wood{.91f, .78f, .58f};
  const Vec2 p = OnHer(at);
  const float side = Fraction(p.x / 4 * 3 + .5f), facet = 1.06f - .2f * side - .25f * Inside(.03f - std::min(side, 1 - side), .02f),
              scallop = -3.3f - .75f * std::sin(side * Pi);
  if (p.y > 3.3f) return Rubber;
  if (p.y > 2.5f) return Shade(Tin, .9f + .15f * Bar(p.y * 5, .5f, .3f));
  if (p.y > scallop) return p.y < 2.1f && p.y > 1.9f ? second : Shade(main, facet);
  return p.y > -4.9f ? Wood : second;
}

Color Fading(Vec2 at, Color main, Color) { return main.WithAlpha(Lerp(.1f, 1.f, SmoothStep(OnHer(at).y, -9.5f, 1))); }

constexpr Print Painted[] = {{"seven greys", Tall, SevenGreys},
                             {"lighthouse", Tall, Lighthouse},
                             {"tide", Tall, Tide},
                             {"dunes", Tall, Dunes},
                             {"jam", Tall, Jam},
                             {"mud", Tall, Mud},
                             {"pencil", Tall, Pencil},
                             {"fading", Tall, Fading}};

}  // namespace

std::span<const Print> Landscapes() { return Painted; }
