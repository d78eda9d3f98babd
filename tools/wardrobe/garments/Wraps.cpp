#include "wardrobe/garments/Wraps.h"

#include "wardrobe/garments/Skirts.h"

namespace {

Fabric BorderFabric(const Order& order) {
  const Color thread = ColourOf(order.Has("silver") ? "#F1F4F9" : "#DDB455");
  if (order.Has("gold leaf border")) return MakeFabric("silk", "gold leaf border", order.mainColour, thread);
  if (order.Has("temple border")) return MakeFabric("silk", "temple border", order.secondColour, thread);
  return MakeFabric("satin", order.Has("border") ? "zari border" : "plain", order.secondColour, thread);
}

}  // namespace

Wrap::Wrap(const DressForm& form, const Order& order, const Surface& skirt)
    : form_(form), skirt_(skirt), ground_(form, skirt), mould_(Below()), cloth_(MainFabric(order)), border_(BorderFabric(order)),
      wide_(order.Has("broad") ? 1.1f : order.Has("border") ? .6f : .3f) {
  for (const Point& point : skirt.points) top_ = std::max(top_, point.position.y), hem_ = std::min(hem_, point.position.y);
}

// Taut over her front, straight down from her shoulder blades.
Mould Wrap::Below() const {
  Surface cloth = Fitted(form_, .1f, 14, .3f);
  const Surface straight = Fitted(form_, .1f, 14, .02f);
  for (std::size_t i = 0; i < cloth.points.size(); ++i)
    cloth.points[i].position = Lerp(straight.points[i].position, cloth.points[i].position, form_.Front(cloth.points[i].skin));
  return Mould(cloth.Cut([&](const Point& p) { return std::min(p.position.y - form_.waist, .3f - form_.Armhole(p.skin)); }).Add(skirt_));
}

Vec3 Wrap::Beside(float angle, float y) const {
  if (y < top_) return ground_.At({angle, y}, .1f).position;
  const float r = form_.Radius(angle, y, .2f);
  return {std::sin(angle) * r, y, std::cos(angle) * r + form_.Centre(y)};
}

DrapedCloth Wrap::Laid(Drape drape) const {
  drape.border = wide_ * .8f, drape.end = wide_;
  return Draped(mould_, drape);
}

Garment Wrap::Skirt(const DrapedCloth* over) const {
  const float length = top_ - hem_;
  const auto above = [=, this](const Point& p) { return (1 - p.along) * length - wide_; };
  const Surface seen = over ? skirt_.Cut([&](const Point& p) { return -over->Hides(p.position, .3f, .7f); }) : skirt_;
  Surface border = seen.Cut([&](const Point& p) { return -above(p); });
  for (Point& point : border.points) point.uv = Vec2(point.uv.x, (1 - point.along) * length) / wide_;
  Garment skirt;
  skirt.covers = [under = UnderSkirt(form_, hem_, top_), top = top_](Vec3 p) { return std::min(under(p), top - .2f - p.y); };
  return skirt.Add(seen.Cut(above), cloth_, true)
      .Add(border.Hemmed(.05f, [&](const Point& p) { return -above(p) - .02f; }), border_, true);
}

Garment Wrap::Shawl(DrapedCloth cloth, const Fabric& fabric) const {
  Garment shawl;
  shawl.Add(std::move(cloth.inner), fabric, true).Add(std::move(cloth.border), border_, true);
  shawl.covers = [cloth = std::move(cloth), form = &form_](Vec3 p) {
    return std::min(cloth.Hides(p, .26f), -form->Armhole(p) - .1f);
  };
  return shawl;
}

std::vector<Path> OverShoulder(const DressForm& form, const Wrap& wrap, float end) {
  const float top = form.shoulder.y + .5f, ahead = 1.15f;
  std::vector<Path> through;
  for (const float y : {end, (end + form.waist) / 2, form.waist, form.bust})
    through.push_back({wrap.Beside(.3f, y), wrap.Beside(ahead, y)});
  through.push_back({Vec3(.66f, top - .55f, .75f), Vec3(1.32f, top - .7f, .7f)});
  through.push_back({Vec3(.72f, top, 0), Vec3(1.36f, top - .1f, 0)});
  through.push_back({Vec3(.62f, top - .7f, -.9f), Vec3(1.36f, top - .8f, -.85f)});
  for (const float y : {form.bust, form.waist, (end + form.waist) / 2, end})
    through.push_back({wrap.Beside(Pi - .3f, y), wrap.Beside(Pi - ahead, y)});
  return through;
}

Garment ShoulderCloth(const DressForm& form, const Order& order, const Surface& skirt) {
  const Wrap wrap(form, order, skirt);
  const Fabric own = MakeFabric("silk", "aso oke", order.secondColour, ColourOf("#E2BE62"));  // lace is worn with another cloth
  const auto depth = [](float) { return .12f; };
  return wrap.Shawl(wrap.Laid({.through = OverShoulder(form, wrap, form.knee.y + 1), .lift = .08f, .depth = depth, .hasTwoEnds = true}),
                    order.fabric == "lace" ? own : wrap.Cloth());
}
