#include "wardrobe/garments/Garment.h"

namespace {

float TopOf(const DressForm& form, const Order& order) {
  if (order.length == "knee") return form.knee.y - .35f;
  return order.length == "ankle" ? form.ankle.y + .75f : form.waist - .35f;
}

// Thin enough for her skin to show.
Fabric Sheer(Fabric fabric, float alpha) {
  Picture picture = *fabric.picture;
  for (std::size_t i = 3; i < picture.pixels.size(); i += 4) picture.pixels[i] = std::uint8_t(float(picture.pixels[i]) * alpha);
  return {std::make_shared<Picture>(std::move(picture)), fabric.size, fabric.sheen, true};
}

// As close to her foot as shoes are. Above them, socks lie over leggings.
Surface Knitted(const DressForm& form, bool isSock, float top) {
  Surface suit = Fitted(form, isSock ? .03f : .012f, isSock ? 2 : 0).Cut([&](const Point& p) {
    return std::min(-form.Armhole(p.skin), top - p.skin.y);
  });
  for (Point& p : suit.points) {
    const float y = p.skin.y, above = isSock ? SmoothStep(y - form.ankle.y, .13f, .27f) : SmoothStep(form.knee.y - y, 1.5f, .5f);
    const float close = (1 - above) * SmoothStep(p.skin.z, 1.85f, 1.5f);  // not between her toes
    if (isSock) p.position += (p.position - p.skin) * 1.2f * above;
    if (close > 0) p.position = Lerp(p.position, form.OnFoot(p.position, .04f), close);
  }
  return suit;
}

// So close to the skin that it hides nothing: what is sheer or has holes lets the skin through.
Garment MakeHosiery(const DressForm& form, const Order& order) {
  const bool isSock = order.cut == "socks";
  const float top = TopOf(form, order), fork = form.crotch - .02f;
  const Surface suit = Knitted(form, isSock, top);
  const Fabric fabric = MainFabric(order);
  Surface cloth;
  for (const float side : {1.f, -1.f})
    cloth.Add(Unrolled(form, suit.Cut([&](const Point& p) { return std::min(fork - p.skin.y, side * p.skin.x + .001f); }), Unrolling::Leg));
  FitAround(cloth, fabric.size);
  RunOverInstep(form, cloth);
  if (top > fork) cloth.Add(Unrolled(form, suit.Cut([&](const Point& p) { return p.skin.y - fork; }), Unrolling::Trunk));
  Garment hosiery;
  const Fabric knit = order.fabric == "nylon" ? Sheer(fabric, order.pattern == "plain" ? .72f : .9f) : fabric;
  if (!isSock) return hosiery.AddOnSkin(cloth, knit);
  hosiery.Add(cloth, knit);
  const Surface cuff = cloth.Cut([&](const Point& p) { return p.skin.y - top + .28f; });
  Surface ribbed = cuff;
  ribbed.MoveOut(.02f);
  hosiery.Add(ribbed.Hemmed(.03f), Plain(order.fabric, order.secondColour));
  hosiery.covers = [=](Vec3 p) { return top - .15f - p.y; };
  return hosiery;
}

const Makes hosiery({29}, MakeHosiery);

}  // namespace
