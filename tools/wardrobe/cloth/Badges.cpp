#include "wardrobe/cloth/Badges.h"

#include <algorithm>

#include "wardrobe/cloth/Motifs.h"
#include "wardrobe/paint/Lettering.h"

namespace {

constexpr Color Clear{0, 0, 0, 0};

Color On(Color ground, Color colour, float mask) {  // without a dark rim where the ground is clear
  const Color below = ground.a > 0 ? ground : colour.WithAlpha(0);
  return Lerp(below, colour, mask);
}

// A shield with a needle and a crown, in lines of thread.
Color Crest(Vec2 at, Color main, Color) {
  const Vec2 p(std::abs(at.x - .5f) * 2, at.y * 2 - 1);
  const float shield = std::min(.62f - p.x - .35f * Square(std::min(0.f, p.y - .1f)) * 1.6f, std::min(.42f - p.y, p.y + .95f - .55f * p.x));
  const float rim = Inside(.045f - std::abs(shield - .05f), .03f), inner = Inside(.02f - std::abs(shield - .15f), .03f);
  const float needle = Inside(std::min(.035f - p.x, .26f - std::abs(p.y + .2f)), .03f);
  const float thread =
      Inside(.035f - std::abs((Vec2(p.x, p.y + .18f)).Length() - .27f + .08f * std::sin(std::atan2(p.y + .18f, p.x) * 4)), .03f);
  const float spikes = .62f + .28f * std::abs(std::cos(p.x * 5.4f)), crown = Inside(std::min({p.y - .52f, spikes - p.y, .5f - p.x}), .04f);
  const float light = .88f + .2f * std::sin((at.x + at.y) * 160);
  return On(Clear, {main.r * light, main.g * light, main.b * light}, std::max({rim, inner, needle, thread, crown}));
}

// A round patch: a planet with its ring, and stars.
Color Mission(Vec2 at, Color main, Color second) {
  const Vec2 p = at * 2 - Vec2(1, 1);
  const float away = p.Length(), tilted = p.x * .94f + p.y * .34f, up = p.y * .94f - p.x * .34f;
  const float ring = std::hypot(tilted / .78f, up / .2f);
  Color colour = On(Clear, main, Inside(.97f - away, .03f));
  colour = Lerp(colour, {.10f, .14f, .32f}, Inside(.84f - away, .03f));
  for (const Vec2 star : {Vec2(-.5f, .45f), Vec2(.35f, .6f), Vec2(.55f, -.45f), Vec2(-.3f, -.62f)})
    colour = Lerp(colour, Color(), Inside(.05f - (p - star).Length(), .03f));
  colour = Lerp(colour, main, Inside(.42f - away, .03f));
  return ring < 1 && ring > .78f && (up < 0 || away > .42f) ? second : colour;
}

constexpr Print Badges[] = {{"crest", 1, Crest}, {"mission", 1, Mission}};

}  // namespace

const Print* BadgeOf(std::string_view name) {
  const auto badge = std::ranges::find(Badges, name, &Print::name);
  return badge == std::end(Badges) ? nullptr : badge;
}

Fabric Lettered(std::string_view text, Color colour, float height) {
  constexpr int Width = 512;
  Canvas canvas({.width = Width, .height = int(Width * height), .span = {1, height}});
  Write(canvas, text, {.font = "Quicksand-Bold.ttf", .size = 200}, colour);
  return {std::make_shared<Picture>(canvas.Painted()), 1, Sheen::Matte};
}

Fabric Sign(std::string_view text, Color ink, Color paper, float height) {
  constexpr int Width = 512;
  constexpr float Edge = .025f, Line = .014f;
  Canvas canvas({.width = Width, .height = int(Width * height), .span = {1, height}}, paper);
  for (const auto& [size, colour] : {std::pair{Edge, ink}, {Edge + Line, paper}})
    canvas.Lay(Box({size, size}, {1 - 2 * size, height - 2 * size}), colour);
  Write(canvas, text, {.size = Width * height * (text.find('\n') != text.npos ? .36f : .62f)}, ink);
  return {std::make_shared<Picture>(canvas.Painted()), 1, Sheen::Matte};
}
