#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Notions.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

// Over the skirt, and with a narrower bib up to her breast.
Surface::Level ApronOf(const DressForm& form, float seam, float end) {
  return [=, &form](const Point& p) {
    const float aside = std::abs(form.AngleOf(p.position)), y = p.position.y;
    return y < seam ? std::min(1.02f - aside, y - end - .25f * std::pow(aside, 3.f)) : std::min(.58f - aside, form.bust + .62f - y);
  };
}

struct Pocket {
  float top, height = 1, half = .47f;  // of its width, as an angle
  float Covers(float angle, float y) const { return std::min({half - std::abs(angle), top - y, y - top + height}); }
};

}  // namespace

Garment WithApron(Garment dress, const Surface& skirt, const DressForm& form, const Order& order, float seam, float hem) {
  const Pocket pocket{Lerp(seam, hem, .42f)};
  const Fabric linen = Plain("satin", order.secondColour), other = Plain("satin", Lerp(order.secondColour, order.mainColour, .07f));
  dress = Patched(std::move(dress), ApronOf(form, seam, Lerp(seam, hem, .86f)), MainFabric(order), linen);
  dress = Patched(std::move(dress), [&](const Point& p) { return pocket.Covers(form.AngleOf(p.position), p.position.y); }, linen, other);
  const Ground ground(form, skirt);
  const auto place = [&](float across, float up) -> Vec2 {
    return {(across * 2 - 1) * pocket.half, pocket.top - pocket.height * (1 - up)};
  };
  dress.Add(ground.Patch(place, 10, 7, .09f), other, true);
  dress.Add(ground.Seam({place(0, 1), place(.5f, 1), place(1, 1)}, .03f, .09f), Plain("cotton", order.mainColour), true);
  for (const float x : {.16f, .26f})  // her scissors
    dress.Add(Pinned(Hoop({.1f, .13f}, .03f, 14), ground.At({x, pocket.top + .14f}, .1f)), Silver(), true);
  return dress;
}
