#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Bodice.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

// Above the legs' openings.
float LegLine(const DressForm& form, Vec3 p) {
  return p.y - (form.crotch - .05f + .75f * std::pow(std::clamp(std::abs(p.x) / 1.6f, 0.f, 1.f), 1.4f));
}

// Over her left shoulder only.
float BelowSlant(const DressForm& form, Vec3 p) { return form.bust + .4f + 1.05f * std::max(0.f, p.x + 1.05f) - p.y; }

std::string NecklineOf(std::string_view cut) {
  const std::pair<std::string_view, std::string_view> lines[] = {{"plunge", "v"}, {"halter", "halter"}, {"longsleeve", "round"},
                                                                 {"retro", "sweetheart"}, {"bandeau", "mandarin"},
                                                                 {"oneshoulder", "mandarin"}};
  const auto found = std::ranges::find(lines, cut, &std::pair<std::string_view, std::string_view>::first);
  return std::string(found == std::end(lines) ? "scoop" : found->second);
}

// Above the legs' openings, and below an upper edge that is more than a neckline.
float Outline(const DressForm& form, std::string_view cut, Vec3 p) {
  const float top = cut == "bandeau"       ? TopLine(form, "strapless", form.AngleOf(p), p.x) - p.y
                    : cut == "oneshoulder" ? BelowSlant(form, p)
                                           : 9;
  return std::min(LegLine(form, p), top);
}

Garment Buttons(const DressForm& form, const Order& order, const Ground& front) {
  Garment buttons;
  for (const float y : Steps(form.bust + .4f, form.waist + .5f, 4)) buttons.Add(front.Button({0, y}, .08f, .05f), TrimFabric(order));
  return buttons;
}

Garment WaistBelt(const DressForm& form, const Order& order, const Surface& suit) {
  Garment belt;
  belt.Add(Belt(form, form.waist, .015f, .2f, &suit, .025f), MakeFabric("satin", "plain", order.secondColour, {}));
  return belt.Add(Pinned(Hoop({.17f, .15f}, .035f), OnBelt(form, 0, form.waist, .08f)),
                  Gold());
}

// Gathered cloth that falls from the upper edge over the breast.
Surface Flounce(const DressForm& form) {
  const ColumnCut cut{.ease = .05f, .flare = .2f, .power = .8f, .folds = 17, .depth = .06f, .start = 0, .columns = 136, .rows = 10};
  Surface cloth = Column(form, form.bust + .6f, form.bust - .42f, cut);
  for (Point& point : cloth.points) point.weights = WithoutArms(point.weights);
  return cloth.Carved([&](const Point& p) { return TopLine(form, "strapless", p.angle, p.position.x) + .02f - p.position.y; }, 1)
      .Hemmed(.03f);
}

Garment MakeSwimsuit(const DressForm& form, const Order& order) {
  const std::string neckline = NecklineOf(order.cut);
  const Surface shell = Fitted(form, .03f, 3);
  const auto outline = [cut = order.cut, &form](Vec3 p) { return Outline(form, cut, p); };
  Surface suit = Trunk(form, shell, neckline, form.crotch - 1).Carved([&](const Point& p) { return outline(p.skin); });
  if (order.cut == "bandeau")
    for (Point& point : suit.points) point.weights = WithoutArms(point.weights);
  if (order.cut == "longsleeve") suit.Add(*Sleeves(form, shell, "long", neckline));
  Garment garment{.isOnSkin = true};
  garment.AddOnSkin(suit.Hemmed(.02f), MainFabric(order));
  if (order.cut == "skirted") {
    const ColumnCut flounce{.flare = .75f, .power = .8f, .folds = 11, .depth = .1f, .start = 0, .rows = 12, .follow = &suit};
    garment.Add(Column(form, form.crotch + 1.2f, form.crotch - .35f, flounce).Hemmed(.03f), MainFabric(order), true);
  }
  const Ground front(form, suit);
  if (order.Has("buttons")) garment.Add(Buttons(form, order, front));
  if (order.Has("belt")) garment.Add(WaistBelt(form, order, suit));
  if (order.Has("flounce")) garment.Add(Flounce(form), MainFabric(order));
  if (order.Has("bow")) garment.Add(Bow(front.At({0, form.bust + .12f}), .5f, 0), MakeFabric("satin", "plain", order.secondColour, {}));
  garment.covers = [under = UnderBodice(form, neckline, form.crotch - 1, order.cut == "longsleeve" ? "long" : ""), outline, &form](Vec3 p) {
    return form.Armhole(p) > 0 ? under(p) : std::min(under(p), outline(p) - .12f);
  };
  return garment;
}

Garment MakeBikini(const DressForm& form, const Order& order) {
  const std::string_view line = order.cut == "triangle"  ? "v"
                                : order.cut == "bandeau" ? "strapless"
                                : order.cut == "sport"   ? "square"
                                                         : "sweetheart";
  const float rise = order.Has("high waist") ? form.waist - .1f : form.crotch + 1;
  Surface shell = Fitted(form, .03f, 3).Cut([&](const Point& p) { return -form.Armhole(p.skin); });
  for (Point& point : shell.points) point.weights = WithoutArms(point.weights);
  const auto isTop = [=, &form](Vec3 p) { return std::min(p.y - form.bust + .62f, TopLine(form, line, form.AngleOf(p), p.x) - p.y); };
  const auto isBottom = [=, &form](Vec3 p) { return std::min(LegLine(form, p), rise - p.y); };
  Garment bikini{.isOnSkin = true};
  for (const std::function<float(Vec3)>& part : {std::function<float(Vec3)>(isTop), std::function<float(Vec3)>(isBottom)}) {
    const Surface cloth = shell.Carved([&](const Point& p) { return part(p.skin); });
    bikini.AddOnSkin(Unrolled(form, cloth, Unrolling::Trunk).Hemmed(.02f), MainFabric(order));
  }
  if (order.cut != "bandeau")
    AddStraps(bikini, form, MainFabric(order), .74f, form.bust + .6f, form.bust - .38f, order.cut == "sport" ? .2f : .06f);
  if (order.Has("flounce")) bikini.Add(Flounce(form), MainFabric(order));
  if (order.Has("ties")) {
    const Ground cloth(form, shell);
    for (const float side : {1.f, -1.f}) bikini.Add(Bow(cloth.At({side * Pi / 2, form.crotch + .88f}), .26f, .5f), MainFabric(order));
    bikini.Add(cloth.Button({0, form.bust + .08f}, .08f, .1f), Plain("pearl", order.secondColour));
  }
  bikini.covers = [=, &form](Vec3 p) { return form.Armhole(p) > -.05f ? -1 : std::max(isTop(p), isBottom(p)) - .1f; };
  return bikini;
}

const Makes swimsuits({11}, MakeSwimsuit), bikinis({45}, MakeBikini);

}  // namespace
