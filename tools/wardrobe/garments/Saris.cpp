#include "wardrobe/garments/Bodice.h"
#include "wardrobe/garments/Wraps.h"

namespace {

// The short blouse that belongs to them, its sleeves edged with the border.
Garment Choli(const DressForm& form, Order blouse, const Fabric& border) {
  constexpr float Edge = .42f;
  blouse.cut = "sheath", blouse.trim = "";
  auto [choli, cloth, sleeves] = MakeUpper(form, blouse, form.bust - .8f);
  float end = 0;
  for (const Point& point : sleeves.points) end = std::max(end, form.AlongArm(point.skin).length);
  if (end == 0) return std::move(choli);
  Surface edge = sleeves.Cut([&](const Point& p) { return form.AlongArm(p.skin).length - end + Edge; });
  edge.MoveOut(.015f);
  for (Point& point : edge.points)
    point.uv = {point.uv.x / Edge, std::clamp((end - form.AlongArm(point.skin).length) / Edge, 0.f, 1.f)};
  return std::move(choli.Add(edge.Hemmed(.03f), border));
}

// Pleats that are tucked in at the navel and open like a fan on the way down.
void FoldFront(const DressForm& form, Surface& skirt, float top) {
  constexpr float Middle = .12f, Pleats = 6;
  skirt.Move([&](const Point& p) {
    const float fall = std::clamp((top - p.position.y) / (top - form.floor), 0.f, 1.f), half = .2f + .4f * fall;
    const float across = (p.angle - Middle) / half;  // -1 and 1 are the outer pleats
    if (std::abs(across) > 1) return p.position;
    const float turn = (across + 1) / 2 * Pleats, fold = turn - std::floor(turn);
    const float depth = (.08f + .2f * fall) * SmoothStep(1 - std::abs(across), 0, .12f);
    return p.position + Vec3(std::sin(p.angle), 0, std::cos(p.angle)) * (depth * (fold < .75f ? fold / .75f : (1 - fold) / .25f));
  });
}

// Once more around her from behind, rising over her right hip and across her front to the left shoulder, and down her back.
std::vector<Path> AcrossHer(const DressForm& form, const Wrap& wrap, float top, float hem) {
  const auto beside = [&](float angle, float y) { return wrap.Beside(angle, y); };
  const float waist = form.waist, bust = form.bust, neck = form.neck, shoulder = form.shoulder.y + .45f, end = form.knee.y + .2f;
  return {{beside(-3.7f, top), beside(-3.7f, hem)},
          {beside(-3, top), beside(-2.9f, hem + .3f)},
          {beside(-2.2f, top), beside(-2.1f, form.knee.y - .6f)},
          {beside(-1.45f, top + .2f), beside(-1.35f, form.crotch - 1.6f)},
          {beside(-.75f, waist + .75f), beside(-.55f, waist - 1.9f)},
          {beside(-.2f, bust + .2f), beside(.45f, waist + .25f)},
          {Vec3(.3f, neck - .95f, 1.2f), beside(.95f, bust - .4f)},
          {Vec3(.62f, neck - .3f, .6f), Vec3(1.3f, shoulder - .4f, .7f)},
          {Vec3(.72f, shoulder + .15f, -.1f), Vec3(1.36f, shoulder, 0)},
          {Vec3(.6f, shoulder - .5f, -1), Vec3(1.36f, shoulder - .7f, -.9f)},
          {beside(Pi - .25f, bust), beside(Pi - 1.15f, bust)},
          {beside(Pi - .1f, waist), beside(Pi - 1.25f, waist)},
          {beside(Pi - .12f, end), beside(Pi - 1.25f, end)}};
}

}  // namespace

Garment MakeSari(const DressForm& form, const Order& order) {
  const float top = form.waist - .4f, hem = form.HemHeight(order.length);
  Surface skirt = Column(form, top, hem, {.ease = .06f, .slope = .11f, .flare = .5f, .flareFrom = .35f, .columns = 140, .rows = 26});
  FoldFront(form, skirt, top);
  const Wrap wrap(form, order, skirt);
  Order blouse = order;
  blouse.mainColour = order.secondColour, blouse.pattern = "plain";
  const auto depth = [](float along) { return .1f * SmoothStep(along, .3f, .55f); };
  const DrapedCloth pallu =
      wrap.Laid({.through = AcrossHer(form, wrap, top, hem), .depth = depth, .rows = 72, .columns = 27, .tucked = .34f});
  return Choli(form, blouse, wrap.Border()).Add(wrap.Skirt(&pallu)).Add(wrap.Shawl(pallu, wrap.Cloth()));
}

// A wide skirt, and a dupatta in the second colour.
Garment MakeLehenga(const DressForm& form, const Order& order) {
  const ColumnCut cut{.slope = 0, .flare = 2.4f, .power = .95f, .folds = 15, .depth = .26f, .start = .02f, .columns = 120, .rows = 20};
  const Surface skirt = Column(form, form.waist - .4f, form.HemHeight(order.length), cut);
  const Wrap wrap(form, order, skirt);
  const Surface band = Belt(form, form.waist - .47f, .03f, .2f, &skirt, .02f);
  const Fabric dupatta = MakeFabric("silk", "butis", order.secondColour, order.mainColour);
  const auto depth = [](float) { return .09f; };
  const DrapedCloth laid =
      wrap.Laid({.through = OverShoulder(form, wrap, form.knee.y + 1), .lift = .07f, .depth = depth, .hasTwoEnds = true});
  return Choli(form, order, wrap.Border()).Add(wrap.Skirt(&laid)).Add(band, TrimFabric(order)).Add(wrap.Shawl(laid, dupatta));
}
