#include "wardrobe/garments/Hems.h"

std::optional<Slit> SlitOf(const DressForm& form, const Order& order) {
  if (order.cut == "qipao") return Slit{Pi / 2, form.crotch - 1.5f, true};
  if (order.cut == "sarong") return Slit{SarongKnot, form.crotch + .3f};
  if (order.Has("back slit")) return Slit{Pi, form.knee.y + .4f};
  if (order.Has("side slit")) return Slit{Pi / 2, form.crotch - 1.5f};
  // Wide skirts open in a step, and so far that her leg is seen down to her foot: a part of it would look like a hole.
  if (order.Has("slit")) return Slit{.55f, form.crotch - 1.5f, false, 2 * Pi, .08f};
  return {};
}

namespace {

float LengthOf(const Surface& skirt) {  // on average: its hem rises and falls
  float top = -99, hem = 0, count = 0;
  for (const Point& point : skirt.points) {
    top = std::max(top, point.position.y);
    if (point.along > .999f) hem += point.position.y, ++count;
  }
  return top - hem / count;
}

// A strip of the skirt's own cloth, so that it moves with it, from one distance above the hem to another.
Surface AboveHem(const Surface& skirt, float from, float to, float lift) {
  const float length = LengthOf(skirt);
  Surface strip = skirt.Cut([&](const Point& p) { return to - (1 - p.along) * length; });
  if (from > 0) strip = strip.Cut([&](const Point& p) { return (1 - p.along) * length - from; });
  strip.MoveOut(lift);
  return strip;
}

Garment Feathers(const DressForm& form, const Order& order, const Surface& skirt) {
  float hem = 99;
  for (const Point& point : skirt.points) hem = std::min(hem, point.position.y);
  const float width = Ring(form, skirt, hem + .1f).Radius(0);
  Garment feathers;
  for (const float step : {0.f, .3f}) {
    const float top = hem + .15f + step;
    const ColumnCut cut{.folds = 31, .depth = .05f, .start = 0, .phase = step * 5, .columns = 186, .rows = 5, .profile = [=](float y) {
                          return width + .02f + .3f * (top - y);
                        }};
    feathers.Add(Column(
                     form, top, [=](float angle) { return top - .65f - .06f * std::sin(angle * 23 + step); }, cut),
                 Plain("feather", order.secondColour), true);
  }
  return feathers;
}

// Over the skirt's own hem, in waves.
Surface Flounce(const Surface& skirt) {
  constexpr float High = .9f;
  const float length = LengthOf(skirt);
  Surface flounce = AboveHem(skirt, 0, High, .03f);
  for (Point& point : flounce.points) {
    const float low = 1 - (1 - point.along) * length / High, wave = std::cos(point.angle * 17);
    point.position += Vec3(std::sin(point.angle), -.6f, std::cos(point.angle)) * (low * (.2f + .17f * wave));
  }
  return flounce;
}

// A line of another colour in the cloth, from one distance above the hem to another.
constexpr float Piping[] = {.16f, .3f};
bool IsPiped(const Order& order) { return order.HasAny({"piping", "navy trim"}); }

constexpr float Border = .95f, Tiles = .8f;
bool HasBorder(const Order& order) { return order.HasAny({"border", "golden hem", "wave-edge", "brush-painted hem"}); }

// Ribbons and a band of flowers, sewn to each other: where each begins, from the hem upwards.
constexpr float Rows[] = {0, .12f, .24f, .33f, .4f, .45f, 1.35f, 1.4f, 1.47f, 1.56f, 1.68f};

Garment RibbonRows(const Order& order, const Surface& skirt) {
  const Fabric own = MainFabric(order), ribbon = TrimFabric(order);
  const Fabric flowers = MakeFabric("cotton", "folk flowers", order.mainColour, order.secondColour);
  Garment rows;
  for (std::size_t i = 0; i + 1 < std::size(Rows); ++i)
    rows.Add(AboveHem(skirt, Rows[i], Rows[i + 1], 0), i == 5 ? flowers : i % 2 == 0 ? own : ribbon, true);
  return rows;
}

// How high above the hem another cloth takes the place of the skirt's own.
float BorderOf(const Order& order) {
  if (IsPiped(order)) return Piping[1];
  if (order.Has("gold braid")) return BraidWidth;
  if (order.Has("tile border")) return Tiles;
  if (HasBorder(order)) return Border;
  return order.Has("ribbon rows") ? Rows[std::size(Rows) - 1] : 0;
}

}  // namespace

Surface AboveBorder(const Order& order, const Surface& skirt) {
  const float border = BorderOf(order);
  return border > 0 ? AboveHem(skirt, border, 99, 0) : skirt;
}

Fabric BraidOf(const Order& order) { return MakeFabric("satin", "gold leaf border", order.secondColour, ColourOf("#E2BE62")); }

Garment HemTrim(const DressForm& form, const Order& order, const Surface& skirt) {
  Garment trim;
  if (IsPiped(order)) {
    trim.Add(AboveHem(skirt, 0, Piping[0], 0), MainFabric(order), true);
    trim.Add(AboveHem(skirt, Piping[0], Piping[1], 0), TrimFabric(order), true);
  }
  if (order.HasAny({"lace hem", "scalloped hem"}))
    trim.Add(AboveHem(skirt, 0, .5f, .03f), Plain("lace", order.secondColour), true);
  if (order.Has("flutter hem")) trim.Add(Flounce(skirt), MainFabric(order), true);
  if (order.Has("floating hem"))  // rings that seem to hang in the air
    for (const float height : {.5f, 1.3f, 2.1f})
      trim.Add(AboveHem(skirt, height, height + .3f, .07f), MakeFabric("metal", "plain", order.secondColour, {}), true);
  if (order.Has("tile border"))
    trim.Add(AboveHem(skirt, 0, Tiles, 0), MakeFabric("cotton", "tiles", ColourOf("#F4F6F8"), ColourOf("#2C62A8")), true);
  else if (HasBorder(order))
    trim.Add(AboveHem(skirt, 0, Border, 0), MakeFabric("satin", "embroidery", order.secondColour, order.mainColour), true);
  if (order.Has("gold braid")) {
    Surface braid = AboveHem(skirt, 0, BraidWidth, 0);
    const float length = LengthOf(skirt);
    for (Point& point : braid.points) point.uv = Vec2(point.uv.x, std::clamp((1 - point.along) * length, 0.f, BraidWidth)) / BraidWidth;
    trim.Add(std::move(braid), BraidOf(order), true);
  }
  if (order.Has("ribbon rows")) trim.Add(RibbonRows(order, skirt));
  if (order.Has("feather train"))
    for (const float height : {2.2f, 1.2f})
      trim.Add(AboveHem(skirt, 0, height, .05f - height * .015f),
               MakeFabric("feather", "plain", Lerp(order.secondColour, order.mainColour, height - 1.2f), order.mainColour), true);
  if (order.HasAny({"feather hem", "fringe hem"})) trim.Add(Feathers(form, order, skirt));
  return trim;
}
