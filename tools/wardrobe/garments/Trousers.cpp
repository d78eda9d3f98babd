#include "wardrobe/garments/Trousers.h"

#include "wardrobe/cloth/Fluff.h"
#include "wardrobe/cloth/Motifs.h"
#include "wardrobe/garments/Bodice.h"
#include "wardrobe/garments/Trinkets.h"
#include "wardrobe/garments/TrouserDetails.h"

bool IsTight(std::string_view cut) { return cut == "leggings" || cut == "skinny" || cut == "briefs"; }

namespace {

// How wide one leg is at thigh, knee and ankle, and how far its outer side lies from the middle.
struct Silhouette {
  std::array<float, 3> width{}, outer{};
};

Silhouette SilhouetteOf(std::string_view cut) {
  const std::pair<std::string_view, Silhouette> cuts[] = {
      {"skinny", {}}, {"leggings", {}}, {"briefs", {}},
      {"straight", {{1.68f, 1.42f, 1.36f}, {1.84f, 1.73f, 1.66f}}},
      {"tailored", {{1.72f, 1.5f, 1.36f}, {1.85f, 1.75f, 1.65f}}},
      {"wide", {{1.84f, 1.95f, 2.1f}, {1.88f, 1.99f, 2.16f}}},
      {"flare", {{1.62f, 1.24f, 2.2f}, {1.81f, 1.64f, 2.24f}}},
      {"cargo", {{1.84f, 1.82f, 1.3f}, {1.93f, 1.93f, 1.62f}}},
      {"harem", {{2.02f, 2.1f, .8f}, {2.06f, 2.2f, 1.26f}}},
      {"loose", {{2, 2.1f, 2.1f}, {2.04f, 2.14f, 2.14f}}},
      {"jogger", {{1.84f, 1.66f, 1.2f}, {1.92f, 1.82f, 1.52f}}},
      {"running", {{1.9f, 2, 2}, {1.98f, 2.08f, 2.08f}}},
      {"utility", {{1.8f, 1.75f, 1.6f}, {1.9f, 1.85f, 1.78f}}},
      {"culottes", {{2.1f, 2.65f, 3.1f}, {2.12f, 2.5f, 2.8f}}},
      {"bloomer", {{2.08f, 2, 2}, {2.12f, 2, 2}}}};
  for (const auto& [name, silhouette] : cuts)
    if (name == cut) return silhouette;
  return cuts[3].second;
}

float LegEnd(const DressForm& form, std::string_view length) {
  if (length == "short") return form.crotch - 1.1f;
  if (length == "knee") return form.knee.y + .1f;
  if (length == "calf") return form.knee.y - 1.9f;
  if (length == "ankle") return form.ankle.y + .3f;
  return form.floor + .24f;
}

// How far it is from a place inside a circle to its edge. The circle lies around (0, 0, 0).
float Reach(Vec3 from, Vec3 out, float radius) {
  const float along = Dot(from, out);
  return std::sqrt(std::max(0.f, Square(along) - Dot(from, from) + Square(radius))) - along;
}

// Widens the suit's legs: outside they fall straight from the hip, inside they may touch.
void Widen(const DressForm& form, Surface& cloth, std::string_view cut) {
  const auto [width, outer] = SilhouetteOf(cut);
  const float low = form.ankle.y, knee = form.knee.y, high = form.crotch - .9f;
  const auto soft = [&](const std::array<float, 3>& values, float y) {
    float sum = 0;
    for (const float near : Steps(-1.2f, 1.2f, 7)) sum += Along({low, knee, high}, {values[2], values[1], values[0]}, y + near) / 7;
    return sum;
  };
  cloth.Move([&](const Point& point) {
    Vec3 p = point.position;
    const float y = point.skin.y, side = point.skin.x < 0 ? -1 : 1;
    if (form.Armhole(point.skin) > 0 || y > form.hip.y + 1) return p;
    const float half = soft(width, y) / 2, middle = half > 0 ? std::max(soft(outer, y) - half, half + .03f) : form.LegAxis(y).x;
    const Vec3 leg = form.LegAxis(y) * Vec3(side, 0, 1), axis(middle * side, 0, Along({low, knee, high}, {.2f, .36f, .46f}, y));
    const Vec3 out = Unit(Vec3(p.x, 0, p.z) - leg);
    const float r = Dot(Vec3(p.x, 0, p.z) - leg, out), wide = Reach(leg - axis, out, half);
    const auto near = [&](float height, float reach) { return std::exp(-Square((y - height) / reach)); };
    const float wave = std::sin(y * 9 + 1.7f * std::sin(std::atan2(out.x, out.z) * 2 + side));
    const float creases =
        cut == "leggings" ? 0 : .014f * (1 + wave) * (near(knee, .7f) + near(low + .4f, .6f) + .5f * near(form.crotch - .3f, .5f));
    const float spans = IsTight(cut) ? .03f : .07f;  // the hollow of her knee, where cloth doesn't follow
    const float hollow = spans * near(knee - .1f, .4f) * std::max(0.f, -out.z);
    p += out * (std::max(0.f, wide - r) * SmoothStep(form.crotch + .7f - y, 0, 1.3f) + creases + hollow);
    if (y < form.crotch - .05f) p.x = side * std::max(p.x * side, .025f);
    return p;
  });
}

// How high her foot is there, from heel to toes.
float InstepAt(const DressForm& form, float z) {
  float high = form.floor;
  for (const Vec3 p : form.Wearer().Skin())
    if (std::abs(p.z - z) < .1f && p.y < form.ankle.y + .3f) high = std::max(high, p.y);
  return high;
}

// Down over her shoes, where the suit follows the foot. The hem is one even line, whatever shoes she is in: it hangs down behind the
// heel and rests on the instep. It belongs to the calf alone.
LegHem DrawOut(const DressForm& form, Surface& cloth, float from, float low) {
  constexpr float Middle = .2f, Heel = -.6f, Ahead = .5f, Shoe = .2f;
  float back = 99, front = -99;
  for (const Point& point : cloth.points)
    if (point.position.y < from + .1f) back = std::min(back, point.position.z), front = std::max(front, point.position.z + Ahead);
  const float longer = std::max(1.f, (Middle - Heel) / (Middle - back));
  const LegHem hem{low, InstepAt(form, front) + Shoe - low, Middle - .4f, front};
  for (Point& point : cloth.points) {
    Vec3& p = point.position;
    const float k = std::clamp((form.knee.y - p.y) / (form.knee.y - from), 0.f, 1.f), down = std::pow(k, 6.f);
    p.z = p.z < Middle ? Middle - (Middle - p.z) * Lerp(1, longer, down) : p.z + Ahead * down * SmoothStep(p.z, Middle, Middle + .4f);
    p.y -= (from - hem.At(p.z)) * k * k;
  }
  return hem;
}

// Drawn taut, cloth sinks in where her shin and her knee stand out.
void LieOverTights(const DressForm& form, Surface& cloth) {
  constexpr float Thick = .03f;
  for (std::size_t i = 0; i < cloth.points.size(); ++i) {
    Point& point = cloth.points[i];
    const Vec3 out = form.SuitNormals()[i];
    point.position += out * std::max(0.f, Thick - Dot(point.position - point.skin, out));
  }
}

}  // namespace

Legs CutLegs(const DressForm& form, std::string_view cut, std::string_view length, float rise) {
  Surface cloth = Fitted(form, IsTight(cut) ? .03f : .05f, 5);
  if (IsTight(cut)) LieOverTights(form, cloth);
  Widen(form, cloth, cut);
  LegHem hem{LegEnd(form, length)};
  const float end = std::max(hem.low, form.ankle.y + .12f);
  cloth = cloth.Cut([&](const Point& p) { return std::min(-form.Armhole(p.skin), rise - p.position.y); }).Cut([&](const Point& p) {
    return p.skin.y - end;
  });
  for (Point& point : cloth.points) {
    const float calf = SmoothStep(form.ankle.y + 1.2f - point.skin.y, 0, 1);
    if (!IsTight(cut)) point.weights = (point.weights * (1 - calf)).Add(OnlyBone(point.skin.x < 0 ? "Bip01 R Calf" : "Bip01 L Calf"), calf);
  }
  if (hem.low < end) hem = DrawOut(form, cloth, end, hem.low);
  Surface whole;  // sewn together in the middle, in front and behind
  for (const float side : {1.f, -1.f}) {
    Surface leg = cloth.Cut([&](const Point& p) { return side * p.skin.x + 1e-6f; });
    for (Point& point : leg.points)
      if (side * point.position.x < .002f) point.position.x = 0;  // both legs have the same points there
    whole.Add(Unrolled(form, leg, Unrolling::Leg));
  }
  return {std::move(whole), hem};
}

Garment::Cover UnderLegs(const DressForm& form, std::string_view cut, float hem, float rise) {
  if (IsTight(cut)) hem = std::max(hem, form.knee.y - .3f);  // boots above them stay whole
  const bool isGathered = cut == "harem" || cut == "jogger";  // nobody sees into such legs
  const float inside = IsTight(cut) || isGathered ? .15f : hem < form.knee.y ? .7f : .25f;
  return [=, &form](Vec3 p) { return form.Armhole(p) > 0 ? -1 : std::min(p.y - hem - inside, rise - .05f - p.y); };
}

namespace {

// What the trim column says about the lower edge of shorts.
Garment LegHems(const Order& order, const Surface& cloth, const LegHem& hem) {
  const auto above = [&](const Point& p) { return p.position.y - hem.At(p.position.z); };
  const auto strip = [&](float width, float lift) {
    Surface edge = cloth.Cut([&](const Point& p) { return width - above(p); });
    edge.MoveOut(lift);
    return edge;
  };
  Garment hems;
  const auto second = [&](std::string_view fabric) { return Plain(fabric, order.secondColour); };
  if (order.Has("raw hem"))
    hems.pieces.push_back(Fluff(strip(.1f, .01f), {.count = 700, .length = .2f, .width = .035f, .fall = {0, -2.5f, 0}}, second("cotton")));
  if (order.Has("lace hem")) {
    Surface lace = strip(.5f, .03f);
    lace.Move([](const Point& p) { return p.position - Vec3(0, .28f, 0); });
    hems.Add(lace, second("lace"));
  }
  if (order.Has("piping")) hems.Add(strip(.42f, .035f).Cut([&](const Point& p) { return above(p) - .36f; }), second("satin"));
  if (order.Has("turned-up")) hems.Add(strip(.34f, .035f).Hemmed(.035f), second(order.fabric));
  if (order.Has("ribbed cuffs")) hems.Add(strip(.5f, .02f).Hemmed(.03f), second("rib"));
  return hems;
}

}  // namespace

Garment MakeLegs(const DressForm& form, const Order& order, std::string_view cut, float rise) {
  auto [cloth, hem] = CutLegs(form, cut, order.length, rise);
  Fabric fabric = MainFabric(order);
  const bool isStriped = order.pattern == "stripes";  // down the legs, and finely on wool
  if (isStriped && order.fabric == "wool") fabric.size *= .35f;
  FitAround(cloth, fabric.size);
  if (isStriped)
    for (Point& point : cloth.points) point.uv = {point.uv.y, point.uv.x};
  Garment legs;
  const auto isHem = [](const Point& p) { return std::abs(p.position.x) - 1e-5f; };  // not where both legs meet
  legs.Add(cloth.Hemmed(.05f, isHem), fabric);
  legs.Add(LegHems(order, cloth, hem));
  legs.covers = UnderLegs(form, cut, hem.low, rise);
  return legs.Add(TrouserDetails(form, order, cloth, rise - .22f, hem.low));
}

namespace {

Garment MakeTrousers(const DressForm& form, const Order& order) {
  const float rise = form.waist - .15f;
  Garment trousers = MakeLegs(form, order, order.cut, rise);
  const Surface cloth = trousers.pieces[0].surface;
  if (order.cut != "briefs") trousers.Add(Belt(form, rise - .09f, .012f, .26f, &cloth, .018f), MainFabric(order));
  if (order.Has("tie belt")) {
    trousers.Add(Belt(form, rise - .09f, .035f, .22f, &cloth, .02f), TrimFabric(order));
    const Ground::Spot knot = Ground(form, cloth).At({.12f, rise - .1f}, .08f);
    trousers.Add(Bow(knot, .46f, .95f), TrimFabric(order));
    trousers.pieces.back().root = [at = knot.position](Vec3) { return at; };  // untied below what hangs over it
  }
  if (order.Has("drawstring")) trousers.Add(Drawstring(form, cloth, rise - .1f, Plain("cotton", order.secondColour)));
  return trousers;
}

const Makes trousers({4, 8, 32}, MakeTrousers);

}  // namespace
