#include "wardrobe/cloth/Fabric.h"

#include <algorithm>

#include "base/Format.h"
#include "wardrobe/cloth/Badges.h"
#include "wardrobe/cloth/Weaves.h"

namespace {

void Put(std::uint8_t* pixel, Color colour) {
  for (const float part : {colour.r, colour.g, colour.b, colour.a}) *pixel++ = std::uint8_t(std::clamp(part, 0.f, 1.f) * 255 + .5f);
}

// Even black cloth gives back some light, and a pile more, or nobody would see how it falls.
Color Dyed(Color colour, float sheen) {
  const float least = sheen == Sheen::Velvet ? .14f : .11f, bright = std::max({colour.r, colour.g, colour.b, .02f});
  const float more = std::pow(1 + std::pow(least / bright, 4.f), .25f);
  return {colour.r * more, colour.g * more, colour.b * more, colour.a};
}

}  // namespace

Fabric MakeFabric(std::string_view fabric, std::string_view pattern, Color main, Color second) {
  const Weave& weave = WeaveOf(fabric);
  const Print* print = PrintOf(pattern) ? PrintOf(pattern) : BadgeOf(pattern);
  if (!print && pattern != "plain") throw std::runtime_error(Format("nobody prints \"{0}\"", pattern));
  const float size = print ? print->size : 2;
  const int pixels = print ? 512 : weave.thread ? 256 : 32;
  const float woven = weave.name == "sequin" && size > 10 ? size / 2 : size;  // on a long gown discs are large: each has some pixels
  auto picture = std::make_shared<Picture>(pixels, pixels);
  for (int y = 0; y < pixels; ++y)
    for (int x = 0; x < pixels; ++x) {
      const Vec2 at = Vec2(float(x) + .5f, float(y) + .5f) / float(pixels);
      const Color colour = Dyed(print ? print->paint(at, main, second) : main, weave.sheen);
      auto [light, alpha, fleck] = weave.thread ? weave.thread({at, woven}) : Thread();
      const Color thread = Lerp(colour, second, fleck);
      if (print && weave.name == "sequin") light = Lerp(1.f, light, .55f);  // or nobody could read the pattern
      Put(picture->At(x, y), {thread.r * light, thread.g * light, thread.b * light, thread.a * alpha});
    }
  return {std::move(picture), size, weave.sheen, weave.isSheer};
}

Fabric Plain(std::string_view fabric, Color colour) { return MakeFabric(fabric, "plain", colour, colour); }

const Fabric& Gold() {
  static const Fabric gold = Plain("metal", ColourOf("#D0A54B"));
  return gold;
}
const Fabric& Silver() {
  static const Fabric silver = Plain("metal", ColourOf("#CDD3DC"));
  return silver;
}
const Fabric& Pearl() {
  static const Fabric pearl = Plain("pearl", ColourOf("#F8F2E6"));
  return pearl;
}

Fabric MainFabric(const Order& order) {
  std::string_view pattern = order.pattern;
  for (const std::string_view motif : {"birds", "frost"})  // embroidered: the trim says with what
    if (order.Has(motif)) pattern = motif;
  return MakeFabric(order.fabric, pattern, order.mainColour, order.secondColour);
}

Fabric BandFabric(const Order& order, float height) {
  const Print* print = PrintOf(order.pattern);
  if (!print || (print->size < 15 && order.pattern != "rainbow")) return MainFabric(order);
  const float at = height / print->size;
  return Plain(order.fabric, print->paint({0, at - std::floor(at)}, order.mainColour, order.secondColour));
}

Fabric LiningFabric(const Order& order) {
  const bool showsMotifs = order.fabric == "lace" || order.fabric == "crochet";  // in a colour of its own they can be seen
  if (order.pattern == "ombre") return MakeFabric("cotton", order.pattern, order.mainColour, order.secondColour);
  const Color colour = Lerp(order.mainColour, order.secondColour, showsMotifs ? .6f : 0);
  return Plain("cotton", colour);
}

Fabric LinedFabric(const Order& order) {
  const Fabric cloth = MainFabric(order), lining = LiningFabric(order);
  auto both = std::make_shared<Picture>(*cloth.picture);
  for (int y = 0; y < both->height; ++y)
    for (int x = 0; x < both->width; ++x) {
      std::uint8_t* over = both->At(x, y);
      const std::uint8_t* below = lining.picture->At(x * lining.picture->width / both->width, y * lining.picture->height / both->height);
      for (int part = 0; part < 3; ++part) over[part] = std::uint8_t((over[part] * over[3] + below[part] * (255 - over[3])) / 255);
      over[3] = 255;
    }
  return {std::move(both), cloth.size, cloth.sheen};
}

Fabric TrimFabric(const Order& order) {
  const bool isMetal = order.HasAny({"gold", "brass", "silver", "zip", "metal"});
  return Plain(isMetal ? "metal" : "satin", order.secondColour);
}
