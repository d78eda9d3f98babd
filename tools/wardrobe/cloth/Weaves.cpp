#include "wardrobe/cloth/Weaves.h"

#include "base/Format.h"
#include "wardrobe/cloth/Fabric.h"
#include "wardrobe/cloth/Motifs.h"

namespace {

float Grain(const Place& place, float perDm, int seed) { return Noise(place.at, place.Count(perDm), seed); }

Thread Wool(const Place& place) { return {1 + .07f * Grain(place, 40, 1) + .05f * Grain(place, 14, 2)}; }
Thread Velvet(const Place& place) { return {.9f + .12f * Grain(place, 5, 3) + .05f * Grain(place, 40, 4)}; }
Thread Leather(const Place& place) { return {1 + .05f * Grain(place, 22, 5) - .08f * SmoothStep(std::abs(Grain(place, 9, 6)), .12f, 0)}; }
Thread Suede(const Place& place) { return {1 + .08f * Grain(place, 8, 7) + .06f * Grain(place, 45, 8)}; }
Thread Fleece(const Place& place) { return {1 + .14f * Grain(place, 16, 9) + .08f * Grain(place, 36, 10)}; }

Thread Tweed(const Place& place) {
  return {1 + .1f * Grain(place, 30, 11), 1, .8f * SmoothStep(Grain(place, 26, 12), .45f, .7f)};
}

Thread Denim(const Place& place) {
  const Vec2 p = place.In(16, 16);
  const float twill = std::sin(2 * Pi * (p.x + p.y)), streak = Noise(place.at, place.Count(45), place.Count(4), 13);
  return {1.02f + .10f * twill + .05f * streak + .07f * Grain(place, 2, 14)};
}

Thread Linen(const Place& place) {
  return {1 + .06f * Noise(place.at, place.Count(50), place.Count(5), 15) + .06f * Noise(place.at, place.Count(5), place.Count(50), 16)};
}

Thread Canvas(const Place& place) {
  const Vec2 p = place.In(20, 20);
  return {.96f + .07f * std::sin(2 * Pi * p.x) * std::sin(2 * Pi * p.y)};
}

Thread Corduroy(const Place& place) { return {.70f + .38f * std::pow(std::abs(std::sin(Pi * place.In(7, 7).x)), .7f)}; }

// Columns of small v, as knitting needles make them.
Thread Knit(const Place& place) {
  const Vec2 p = place.In(8, 10);
  const float u = Fraction(p.x), v = Fraction(p.y + std::abs(u - .5f) * 1.1f);
  return {.76f + .32f * std::pow(std::sin(Pi * v), .6f) * std::pow(std::abs(std::sin(2 * Pi * u)), .4f)};
}

Thread Rib(const Place& place) {
  const float rib = std::abs(std::sin(Pi * place.In(9, 9).x));
  return {.66f + .4f * std::pow(rib, .7f)};
}

Thread Straw(const Place& place) {
  const Vec2 p = place.In(8, 8);
  const bool isOver = Fraction((std::floor(p.x) + std::floor(p.y)) / 2) < .25f;
  return {.78f + .28f * std::abs(std::sin(Pi * (isOver ? p.y : p.x))) + .05f * Grain(place, 20, 17)};
}

// Small discs that each look another way: some mirror the light.
Thread Sequins(const Place& place) {
  const Vec2 p = place.In(10, 10);
  const int row = int(p.y);
  const float x = p.x + (row % 2 == 0 ? 0 : .5f), away = std::hypot(Fraction(x) - .5f, Fraction(p.y) - .5f);
  const float tilt = Chance(int(x) % place.Count(10), row, 18);
  return {(.62f + .55f * tilt + (tilt > .9f ? 1.3f : 0)) * (away > .47f ? .6f : 1.08f - .3f * away)};
}

Thread Glitter(const Place& place) {
  const Vec2 p = place.In(22, 22);
  const float tilt = Chance(int(p.x), int(p.y), 19);
  return {.75f + .4f * tilt + (tilt > .93f ? 1.6f : 0)};
}

Thread Brocade(const Place& place) {  // flowers of the cloth's own thread
  static const Scatter spots(11, 8);
  const Vec2 p = spots.To(place.at).at;
  const float petals = Inside(Blossom(p, 1), .06f) - .8f * Inside(Blossom(p, .6f), .06f);
  return {.94f + .18f * petals + .03f * std::sin(2 * Pi * place.In(30, 30).x)};
}

// Nets that carry flowers: skin shows through the net.
Thread Lace(const Place& place) {
  static const Scatter spots(10, 6);
  const Vec2 p = spots.To(place.at).at, net = place.In(9, 9);
  const float petals = Blossom(p, 1.05f), leaf = std::max(Leaf(p, {1.05f, .3f}, .4f, .3f), Leaf(p, {-.6f, 1}, .4f, 2.2f));
  const float rim = Inside(.07f - std::abs(petals - .05f), .05f),
              motif = std::max({rim, .78f * Inside(petals, .05f), Inside(Blossom(p, .45f), .05f), Inside(leaf, .05f)});
  const float mesh = .55f * std::max(Bar(net.x + net.y, .22f, .08f), Bar(net.x - net.y, .22f, .08f));
  return {.88f + .14f * motif, std::clamp(std::max(mesh, motif), .16f, 1.f)};
}

Thread Crochet(const Place& place) {  // shells of thread around small holes
  const Vec2 p = place.In(4, 4);
  const float x = Fraction(p.x + (int(p.y) % 2 == 0 ? 0 : .5f)) - .5f, y = Fraction(p.y), away = std::hypot(x, y - .15f);
  const float rays = .5f + .5f * std::cos(std::atan2(x, y - .15f) * 12);
  return {.78f + .25f * rays, away < .2f ? .25f : 1};
}

Thread Feathers(const Place& place) {
  const float barb = Noise(place.at, place.Count(30), place.Count(2.5f), 22), plume = Noise(place.at, place.Count(6), place.Count(3), 23);
  return {.9f + .16f * barb + .14f * plume};
}

Thread Fur(const Place& place) { return {.92f + .2f * Noise(place.at, place.Count(26), place.Count(6), 24) + .08f * Grain(place, 6, 25)}; }

Thread Veil(float alpha, const Place& place) { return {1, alpha + .04f * Grain(place, 30, 26)}; }
Thread Tulle(const Place& place) { return Veil(.55f, place); }
Thread Fishnet(const Place& place) {
  const Vec2 p = place.In(3.5f, 3.5f);
  return {1, std::max(Bar(p.x + p.y, .16f, .06f), Bar(p.x - p.y, .16f, .06f))};
}
Thread Mesh(const Place& place) {
  const Vec2 p = place.In(9, 9);
  return {1, std::max(.4f, .85f * std::max(Bar(p.x + p.y, .3f, .1f), Bar(p.x - p.y, .3f, .1f)))};
}
Thread Film(const Place&) { return {1, .3f}; }  // one can see who wears it
Thread Fringe(const Place& place) {  // threads that hang side by side
  const float x = Fraction(place.In(11, 11).x);
  return {.82f + .3f * std::sin(Pi * x), x < .74f ? 1.f : 0.f};
}
Thread Organza(const Place& place) { return Veil(.72f, place); }
Thread Chiffon(const Place& place) { return Veil(.8f, place); }

constexpr Weave Weaves[] = {
    {"cotton"}, {"jersey"}, {"wood"}, {"satin", Sheen::Satin}, {"silk", Sheen::Silk}, {"velvet", Sheen::Velvet, Velvet},
    {"wool", Sheen::Matte, Wool}, {"tweed", Sheen::Matte, Tweed}, {"film", Sheen::Satin, Film, true}, {"fringe", Sheen::Silk, Fringe},
    {"denim", Sheen::Matte, Denim}, {"linen", Sheen::Matte, Linen}, {"canvas", Sheen::Matte, Canvas}, {"corduroy", Sheen::Matte, Corduroy},
    {"knit", Sheen::Matte, Knit}, {"rib", Sheen::Matte, Rib}, {"fleece", Sheen::Matte, Fleece}, {"fur", Sheen::Matte, Fur},
    {"feather", Sheen::Matte, Feathers}, {"straw", Sheen::Matte, Straw}, {"suede", Sheen::Matte, Suede}, {"leather", Sheen::Waxed, Leather},
    {"nylon", Sheen::Waxed}, {"vinyl", Sheen::Satin}, {"metal", Sheen::Satin}, {"enamel", Sheen::Satin}, {"glass", Sheen::Satin},
    {"crystal", Sheen::Satin}, {"acetate", Sheen::Silk}, {"pearl", Sheen::Silk}, {"shell", Sheen::Silk}, {"stone", Sheen::Silk},
    {"rubber", Sheen::Waxed},
    {"sequin", Sheen::Satin, Sequins}, {"glitter", Sheen::Satin, Glitter}, {"brocade", Sheen::Waxed, Brocade},
    {"lace", Sheen::Matte, Lace, true}, {"crochet", Sheen::Matte, Crochet, true}, {"tulle", Sheen::Matte, Tulle, true},
    {"mesh", Sheen::Matte, Mesh, true}, {"fishnet", Sheen::Matte, Fishnet, true}, {"organza", Sheen::Silk, Organza, true},
    {"chiffon", Sheen::Matte, Chiffon, true}};

}  // namespace

const Weave& WeaveOf(std::string_view name) {
  const auto weave = std::ranges::find(Weaves, name, &Weave::name);
  if (weave == std::end(Weaves)) throw std::runtime_error(Format("nobody weaves \"{0}\"", name));
  return *weave;
}
