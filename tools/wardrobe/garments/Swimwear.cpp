#include "wardrobe/garments/Bodice.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

// Above the legs' openings.
float LegLine(const DressForm& form, Vec3 p) { return p.y - (form.crotch - .05f + .75f * std::pow(std::clamp(std::abs(p.x) / 1.6f, 0.f, 1.f), 1.4f)); }

Garment MakeSwimsuit(const DressForm& form, const Order& order) {
  const std::pair<std::string_view, std::string_view> lines[] = {{"plunge", "v"}, {"halter", "halter"}, {"longsleeve", "round"}};
  const auto found = std::ranges::find(lines, std::string_view(order.cut), &std::pair<std::string_view, std::string_view>::first);
  const std::string neckline(found == std::end(lines) ? "scoop" : found->second);
  const Surface shell = Fitted(form, .03f, 3);
  Surface suit = Trunk(form, shell, neckline, form.crotch - 1).Carved([&](const Point& p) { return LegLine(form, p.skin); });
  if (order.cut == "longsleeve") suit.Add(*Sleeves(form, shell, "long", neckline));
  Garment garment;
  garment.Add(suit.Hemmed(.02f), MainFabric(order));
  if (order.cut == "skirted") {
    const ColumnCut flounce{.flare = .75f, .power = .8f, .folds = 11, .depth = .1f, .start = 0, .rows = 12, .follow = &suit};
    garment.Add(Column(form, form.crotch + 1.2f, form.crotch - .35f, flounce).Hemmed(.03f), MainFabric(order), true);
  }
  if (order.Has("buttons")) {
    const Ground front(form, suit);
    for (const float y : Steps(form.bust + .4f, form.waist + .5f, 4)) garment.Add(front.Button({0, y}, .08f, .05f), TrimFabric(order));
  }
  garment.covers = [under = UnderBodice(form, neckline, form.crotch - 1, order.cut == "longsleeve" ? "long" : ""), &form](Vec3 p) {
    return form.Armhole(p) > 0 ? under(p) : std::min(under(p), LegLine(form, p) - .12f);
  };
  return garment;
}

Garment MakeBikini(const DressForm& form, const Order& order) {
  const std::string_view line = order.cut == "triangle" ? "v" : order.cut == "bandeau" ? "strapless" : order.cut == "sport" ? "square" : "sweetheart";
  const Surface shell = Fitted(form, .03f, 3).Cut([&](const Point& p) { return -form.Armhole(p.skin); });
  const auto isTop = [=, &form](Vec3 p) { return std::min(p.y - form.bust + .62f, TopLine(form, line, form.AngleOf(p), p.x) - p.y); };
  const auto isBottom = [&form](Vec3 p) { return std::min(LegLine(form, p), form.crotch + 1 - p.y); };
  Garment bikini;
  for (const std::function<float(Vec3)>& part : {std::function<float(Vec3)>(isTop), std::function<float(Vec3)>(isBottom)}) {
    const Surface cloth = shell.Carved([&](const Point& p) { return part(p.skin); });
    bikini.Add(Unrolled(form, cloth, Unrolling::Trunk).Hemmed(.02f), MainFabric(order));
  }
  if (order.cut != "bandeau") AddStraps(bikini, form, MainFabric(order), .74f, form.bust + .6f, form.bust - .25f, order.cut == "sport" ? .2f : .06f, .03f);
  if (order.Has("ties")) {
    const Ground cloth(form, shell);
    for (const float side : {1.f, -1.f}) bikini.Add(Bow(cloth.At({side * Pi / 2, form.crotch + .88f}), .26f, .5f), MainFabric(order));
    bikini.Add(cloth.Button({0, form.bust + .08f}, .08f, .1f), MakeFabric("pearl", "plain", order.secondColour, order.secondColour));
  }
  bikini.covers = [=, &form](Vec3 p) { return form.Armhole(p) > -.05f ? -1 : std::max(isTop(p), isBottom(p)) - .1f; };
  return bikini;
}

const Makes swimsuits({11}, MakeSwimsuit), bikinis({45}, MakeBikini);

}  // namespace
