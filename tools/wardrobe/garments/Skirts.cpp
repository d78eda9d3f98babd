#include "wardrobe/garments/Skirts.h"

#include "wardrobe/cloth/Ground.h"
#include "wardrobe/cloth/Prints.h"
#include "wardrobe/garments/Bodice.h"
#include "wardrobe/garments/Hems.h"
#include "wardrobe/garments/Notions.h"
#include "wardrobe/garments/Trinkets.h"
#include "wardrobe/garments/TrouserDetails.h"

namespace {

bool HasTiers(const Order& order) {
  return order.cut == "tiered" || order.cut == "ballgown" || order.cut == "tutu" || (order.Has("ruffles") && order.cut != "mermaid");
}

// A skirt that stands off the legs by itself: its radius at each height.
struct Bell {
  float top, hem, waist, reach, power;
  float operator()(float y) const { return waist + .04f + reach * std::pow(std::clamp((top - y) / (top - hem), 0.f, 1.f), power); }
};

// Linings are short below what lets the skin show, except where they carry a wide skirt.
float LiningEnd(const DressForm& form, const Order& order, float hem) {
  if (!ShowsSkin(order) || (HasTiers(order) && order.fabric != "lace")) return hem;
  const bool isNarrow = order.cut == "mermaid" || order.cut == "slip";  // her knees would come through
  if (order.length == "floor" && (order.fabric == "lace" || isNarrow)) return hem;
  return std::max(hem, form.crotch - (HasTiers(order) ? 2 : 1.1f));
}

Bell BellOf(const DressForm& form, const Order& order, float top, float hem, const Surface* follow) {
  const float waist = follow ? Ring(form, *follow, top).Radius(0) : form.Radius(0, top, .05f);
  if (order.cut == "ballgown") return {top, hem, waist, 3.7f * std::clamp((top - hem) / 11, .6f, 1.f), .62f};
  if (order.cut == "tutu") return {top, hem, waist, 2.6f, .8f};
  return {top, hem, waist, 1.25f * std::clamp((top - hem) / 4, .6f, 2.f), .8f};
}

int TiersOf(const Order& order) {
  return order.cut == "ballgown" ? 6 : order.cut == "tutu" || order.length == "floor" ? 4 : order.Has("five") ? 5 : 3;
}

Garment OneBell(const DressForm& form, const Order& order, const Bell& bell, const Surface* follow) {
  const ColumnCut cut{.folds = 19, .depth = .3f, .start = 0, .columns = 190, .rows = 22, .profile = bell, .follow = follow};
  Surface cloth = Column(form, bell.top, bell.hem, cut);
  if (order.pattern == "tent panels")  // each as many times as around her waist, and wider below
    for (Point& point : cloth.points) point.uv.x = point.angle * TrunkCloth / (2 * Pi);
  Garment skirt = HemTrim(form, order, cloth);
  return skirt.Add(AboveBorder(order, cloth).Hemmed(), ShowsSkin(order) ? LinedFabric(order) : MainFabric(order), true);
}

// One ruffle of a skirt, from where it is sewn on.
struct Tier {
  Bell bell;
  float from, to, out;  // how far its edge stands off
  int folds;
  float phase;

  Surface Cloth(const DressForm& form, float depth, const Surface* follow) const {
    const auto ruffle = [*this](float y) {
      const float fall = std::clamp((from - y) / (from - to), 0.f, 1.f);
      return Lerp(bell(from), bell(to), fall) + out * std::pow(fall, .7f);
    };
    const ColumnCut cut{.folds = folds, .depth = depth, .start = .02f, .phase = phase, .columns = folds * 5, .rows = 6,
                        .profile = ruffle, .follow = follow};
    return Column(form, from, to, cut);
  }
};

Garment Tiers(const DressForm& form, const Order& order, const Bell& bell, const Surface* follow) {
  const bool isStiff = order.cut != "tiered", isLined = order.fabric == "lace", isSheer = ShowsSkin(order) && !isLined;
  const Fabric fabric = isLined ? LinedFabric(order) : MainFabric(order);  // lace would vanish before the next tier
  const int count = TiersOf(order);
  Garment skirt;
  if (isSheer || isStiff) {
    const auto inside = [=](float y) { return bell(y) - (isStiff ? .2f : .1f); };
    const ColumnCut cut{.folds = 13, .depth = .07f, .columns = 78, .rows = 16, .profile = inside, .follow = follow};
    skirt.Add(Column(form, bell.top, LiningEnd(form, order, bell.hem + .3f), cut), LiningFabric(order), true);
  }
  for (int i = 0; i < count; ++i) {
    const auto edge = [&](int tier) { return bell.top + (bell.hem - bell.top) * std::pow(float(tier) / float(count), .9f); };
    const float from = edge(i), to = std::max(form.floor + .05f, edge(i + 1) - (isStiff && i + 1 < count ? .4f : .06f));
    const int layers = isSheer && isStiff ? 2 : 1;
    for (int layer = 0; layer < layers; ++layer) {
      const float out = (isStiff ? .42f : .13f) + .16f * float(layer);
      const Tier tier{bell, from, to, out, 18 + 4 * i + 3 * layer, float(i * 2 + layer)};
      const Surface cloth = tier.Cloth(form, .13f + .02f * float(i), i == 0 ? follow : nullptr);
      const Surface own = i + 1 == count ? AboveBorder(order, cloth) : cloth;
      skirt.Add(fabric.isSheer ? own : own.Hemmed(), fabric, true);  // a fold would be a dark line in tulle
      if (i + 1 == count) skirt.Add(HemTrim(form, order, cloth));
    }
  }
  return skirt;
}

// Eight, as an umbrella has them: each cut goes through the front and the back.
Garment WithRibs(Garment skirt, const DressForm& form, const Order& order) {
  for (int i = 0; i < 4; ++i) {
    const float angle = float(i) * Pi / 4, middle = form.Centre(form.hip.y);
    const auto beside = [=](const Point& p) { return p.position.x * std::cos(angle) - (p.position.z - middle) * std::sin(angle); };
    skirt = Lined(std::move(skirt), beside, .035f, MainFabric(order), TrimFabric(order));
  }
  return skirt;
}

// Eight points like a bat's wing, or like an umbrella; or rising toward a knot.
Hem HemOf(const Order& order, float hem) {
  if (order.Has("umbrella")) return [hem](float angle) { return hem + .3f * std::abs(std::sin(angle * 4)); };
  if (order.Has("crooked hem")) return [hem](float angle) { return hem + .5f * std::sin(angle + .5f); };
  if (order.cut == "sarong")
    return [hem](float angle) { return hem + 2.8f * std::exp(-Square(std::remainder(angle - SarongKnot, 2 * Pi) / .75f)); };
  if (order.cut != "handkerchief") return [hem](float) { return hem; };
  return [hem](float angle) { return hem + .25f - .8f * std::pow(1 - std::abs(std::sin(angle * 4)), 1.4f); };
}

Garment OneColumn(const DressForm& form, const Order& order, float top, float hem, const Surface* follow) {
  ColumnCut cut = FullnessOf(order, top - hem);
  cut.follow = follow;
  if (order.Has("train")) cut.train = 3;
  if (order.Has("umbrella")) cut.folds = 8, cut.depth = .16f, cut.flare *= 1.25f;
  Surface cloth = Column(form, top, HemOf(order, hem), cut);
  if (const auto slit = SlitOf(form, order)) cloth = cloth.Carved([&](const Point& p) { return slit->Keeps(p.angle, p.position.y); }, 1);
  const float lined = ShowsSkin(order) ? LiningEnd(form, order, hem) : 99;
  const Surface own = AboveBorder(order, cloth);
  Garment skirt;
  const auto isLoose = [=](const Point& p) {  // not where it is sewn on, nor where its lining ends
    return std::min(follow ? top - .1f - p.position.y : 1, std::abs(p.position.y - lined) - .02f);
  };
  const auto sew = [&](const Surface& part, const Fabric& fabric) {
    if (part.triangles.empty()) return;
    skirt.Add(part.Hemmed(.05f, isLoose), fabric, true);
    if (follow) skirt.pieces.back().normals = NormalsBelow(Ring(form, *follow, top), top, skirt.pieces.back().surface);
  };
  sew(own.Cut([&](const Point& p) { return lined - p.position.y; }), MainFabric(order));
  if (lined < top) sew(own.Cut([&](const Point& p) { return p.position.y - lined; }), LinedFabric(order));
  return skirt.Add(HemTrim(form, order, cloth));
}

// What the trim column says about the front.
Garment FrontTrim(const DressForm& form, const Order& order, const Surface& cloth, float top, float hem) {
  const Ground ground(form, cloth);
  const Fabric fabric = MainFabric(order), metal = Gold();
  Garment trim;
  if (order.Has("button front")) {
    const Ground::Line line = Upright(0, top - .1f, hem + .04f, 16);
    trim.Add(ground.Strap(line, .24f, .02f), fabric);
    for (const float y : Steps(top - .12f, hem + .3f, 6)) trim.Add(ground.Button({0, y}, .06f, .05f), metal);
  }
  if (order.Has("safety pin")) {
    const float y = (top + hem) / 2 + .35f, x = .52f;
    const Ground::Line wire = {{x + .06f, y + .5f}, {x + .07f, y - .1f}, {x, y - .22f}, {x - .07f, y - .1f}, {x - .06f, y + .5f}};
    trim.Add(ground.Seam(Curved(wire, 6), .024f, .05f), metal);
    trim.Add(ground.Seam({{x - .08f, y + .5f}, {x, y + .53f}, {x + .08f, y + .5f}}, .06f, .05f), metal);
  }
  if (order.Has("drawstring")) trim.Add(Drawstring(form, cloth, top - .12f, Plain("cotton", order.secondColour)));
  if (order.cut == "wrap") {
    trim.Add(ground.Seam(Curved(Ground::Line{{.95f, top - .1f}, {.6f, top - 2.2f}, {.42f, (top + hem) / 2}, {.2f, hem + .04f}}), .03f),
             fabric);
    for (const float aside : {.06f, -.1f})
      trim.Add(ground.Strap(Curved(Ground::Line{{1, top - .1f}, {1 + aside, top - .7f}, {1 + aside * 2, top - 1.5f}}, 5), .16f, .035f),
               fabric);
  }
  if (order.cut == "sarong") trim.Add(Bow(ground.At({SarongKnot, top - .05f}, .02f), .42f, 1.3f), fabric);
  for (Piece& piece : trim.pieces) piece.hangs = true;
  return trim;
}

Garment MakeSkirt(const DressForm& form, const Order& order) {
  const float top = form.waist - (order.cut == "sarong" ? .95f : .15f),
              hem = form.HemHeight(order.length) - (order.length == "mini" ? .25f : 0);
  Garment skirt = Hanging(form, order, top, hem, nullptr);
  Surface cloth;
  for (const Piece& piece : skirt.pieces) cloth.Add(piece.surface);
  skirt.Add(FrontTrim(form, order, cloth, top, hem)).Add(NotionsOfSkirt(cloth, form, order, top, hem));
  if (order.cut == "sarong") {  // tied without a waistband, and so open that all of her legs can be seen
    skirt.covers = nullptr;
    return skirt;
  }
  skirt.covers = [under = std::move(skirt.covers), top](Vec3 p) { return std::min(under(p), top - .06f - p.y); };
  return skirt.Add(Belt(form, top - .08f, .035f, .26f, nullptr, .015f), BandFabric(order, top));
}

const Makes skirts({3}, MakeSkirt);

}  // namespace

ColumnCut FullnessOf(const Order& order, float length) {
  const float l = std::clamp(length / 6, .35f, 2.f);
  const std::map<std::string_view, ColumnCut> cuts = {
      {"sheath", {}},
      {"pencil", {}},
      {"bodycon", {}},
      {"qipao", {}},
      {"straight", {.slope = .02f}},
      {"slip", {.slope = .45f, .flare = .45f * l, .folds = 7, .depth = .07f, .start = .25f}},
      {"bias", {.slope = .3f, .flare = .55f * l, .folds = 7, .depth = .08f, .start = .2f}},
      {"mermaid", {.flare = 2.2f, .flareFrom = .46f, .power = 2.2f, .folds = 16, .depth = .16f, .start = .6f}},
      {"aline", {.slope = 0, .flare = 1.25f * l, .power = 1, .folds = 10, .depth = .14f * l, .start = .05f}},
      {"wrap", {.slope = .05f, .flare = .9f * l, .power = 1.1f, .folds = 6, .depth = .10f}},
      {"skater", {.slope = 0, .flare = 2.1f * l, .power = .9f, .folds = 13, .depth = .2f * l, .start = .02f}},
      {"circle", {.slope = 0, .flare = 2.6f * l, .power = .85f, .folds = 14, .depth = .24f * l, .start = .02f}},
      {"halter", {.slope = 0, .flare = 1.2f * l, .folds = 11, .depth = .15f}},
      {"tee", {.slope = .02f, .flare = .4f}},
      {"shirt", {.slope = .02f, .flare = .35f, .folds = 6, .depth = .04f}},
      {"shift", {.slope = 0, .flare = .4f}},
      {"tent", {.slope = 0, .flare = 1.25f * l, .power = 1.1f, .folds = 13, .depth = .17f * l, .start = .05f}},
      {"empire", {.slope = 0, .flare = 1.4f * l, .folds = 14, .depth = .2f, .start = .02f}},
      {"pinafore", {.slope = 0, .flare = 1.2f * l, .folds = 20, .depth = .12f, .isPleated = true, .columns = 200}},
      {"pleated",
       {.slope = 0, .flare = .95f * l, .folds = 24, .depth = .22f, .start = .08f, .isPleated = true, .columns = 264, .rows = 24}},
      {"sarong", {.ease = .1f, .slope = .08f, .flare = .45f * l, .folds = 9, .depth = .05f, .start = .05f}},
      {"handkerchief", {.slope = 0, .flare = 1.9f * l, .folds = 8, .depth = .25f * l}},
  };
  const auto cut = cuts.find(order.cut);
  return cut == cuts.end() ? ColumnCut{.slope = 0, .flare = .8f * l, .folds = 8, .depth = .08f} : cut->second;
}

bool ShowsSkin(const Order& order) {
  static const std::string_view open[] = {"lace", "mesh", "tulle", "organza", "chiffon", "crochet"};
  return std::ranges::find(open, order.fabric) != std::end(open);
}

Garment Hanging(const DressForm& form, const Order& order, float top, float hem, const Surface* follow) {
  const auto make = [&]() -> Garment {
    if (!HasTiers(order)) return OneColumn(form, order, top, hem, follow);
    const Bell bell = BellOf(form, order, top, hem, follow);
    return order.cut == "ballgown" && !order.HasAny({"ruffles", "layer"}) ? OneBell(form, order, bell, follow)
                                                                          : Tiers(form, order, bell, follow);
  };
  Garment skirt = order.Has("umbrella") ? WithRibs(make(), form, order) : make();
  skirt.covers = UnderSkirt(form, LiningEnd(form, order, hem), top + .2f);
  if (const auto slit = SlitOf(form, order); slit && !HasTiers(order))
    skirt.covers = [&form, slit = *slit, under = std::move(skirt.covers)](Vec3 p) {
      return std::min(under(p), slit.Hides(form.AngleOf(p), p.y));
    };
  return skirt;
}

Garment::Cover UnderSkirt(const DressForm& form, float hem, float top) {
  const float seen = hem > form.knee.y ? .2f : .6f;  // of what is above the hem: below long ones a foot may stand behind her
  return [=, &form](Vec3 p) { return form.Armhole(p) > -.02f ? -1 : std::min(p.y - hem - seen, top - p.y); };
}
