#include "wardrobe/garments/Trousers.h"

#include "wardrobe/cloth/Fluff.h"
#include "wardrobe/cloth/Motifs.h"
#include "wardrobe/garments/Bodice.h"
#include "wardrobe/garments/Trinkets.h"
#include "wardrobe/garments/TrouserDetails.h"

namespace {

bool IsTight(std::string_view cut) { return cut == "leggings" || cut == "skinny" || cut == "briefs"; }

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

float HemOf(const DressForm& form, std::string_view length) {
  if (length == "short") return form.crotch - 1.1f;
  if (length == "knee") return form.knee.y + .1f;
  if (length == "calf") return form.knee.y - 1.9f;
  if (length == "ankle") return form.ankle.y + .3f;
  return form.floor + .16f;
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
    const Vec3 axis(middle * side, 0, Along({low, knee, high}, {.2f, .36f, .46f}, y)), out(p.x - axis.x, 0, p.z - axis.z);
    const float r = out.Length();
    const auto near = [&](float height, float reach) { return std::exp(-Square((y - height) / reach)); };
    const float wave = std::sin(y * 9 + 1.7f * std::sin(std::atan2(out.x, out.z) * 2 + side));
    const float creases =
        cut == "leggings" ? 0 : .014f * (1 + wave) * (near(knee, .7f) + near(low + .4f, .6f) + .5f * near(form.crotch - .3f, .5f));
    p += out / r * (std::max(0.f, half - r) * SmoothStep(form.crotch + .7f - y, 0, 1.3f) + creases);
    if (y < form.crotch - .05f) p.x = side * std::max(p.x * side, .025f);
    return p;
  });
}

// Down over the foot, where the suit follows it; the hem belongs to the calf alone.
void DrawOut(const DressForm& form, Surface& cloth, float from, float hem) {
  for (Point& point : cloth.points) {
    const float k = std::clamp((form.knee.y - point.position.y) / (form.knee.y - from), 0.f, 1.f);
    point.position.y -= (from - hem) * k * k;
    point.position.z += .22f * std::pow(k, 6.f);
  }
}

// How high a foot is, from heel to toe, and where its middle lies: of the left one, smooth as a shoe.
struct Instep {
  static constexpr float Back = -1.5f, Step = .12f;
  std::array<Vec2, 40> places{};  // middle and height

  explicit Instep(const DressForm& form) {
    for (std::size_t i = 0; i < places.size(); ++i) {
      float left = 9, right = 0, high = form.floor;
      for (const Vec3 p : form.Wearer().Skin()) {
        if (p.x < 0 || p.y > form.ankle.y + .3f || std::abs(p.z - Back - float(i) * Step) > Step) continue;
        left = std::min(left, p.x), right = std::max(right, p.x), high = std::max(high, p.y);
      }
      places[i] = {left < right ? (left + right) / 2 : form.ankle.x, high};
    }
  }
  float Under(Vec3 p) const {
    const float at = std::clamp((p.z - Back) / Step, 2.f, float(places.size()) - 4);
    Vec2 sum;
    for (int i = -2; i <= 3; ++i) sum += places[std::size_t(int(at) + i)] * (i == -2 ? 1 - Fraction(at) : i == 3 ? Fraction(at) : 1) / 5;
    return sum.y - 1.1f * Square(std::abs(p.x) - sum.x);
  }
};

// The hem lies on her feet, whatever shoes they are in.
void RestOnFeet(const DressForm& form, Surface& cloth) {
  const Instep foot(form);
  for (Point& point : cloth.points)
    if (point.position.y < form.ankle.y + .6f) point.position.y = std::max(point.position.y, foot.Under(point.position) + .12f);
}

}  // namespace

Legs CutLegs(const DressForm& form, std::string_view cut, std::string_view length, float rise) {
  Surface cloth = Fitted(form, IsTight(cut) ? .03f : .05f, 5);
  Widen(form, cloth, cut);
  const float hem = HemOf(form, length), end = std::max(hem, form.ankle.y + .12f);
  cloth = cloth.Cut([&](const Point& p) { return std::min(-form.Armhole(p.skin), rise - p.position.y); }).Cut([&](const Point& p) {
    return p.skin.y - end;
  });
  for (Point& point : cloth.points) {
    const float calf = SmoothStep(form.ankle.y + 1.2f - point.skin.y, 0, 1);
    if (!IsTight(cut)) point.weights = (point.weights * (1 - calf)).Add(OnlyBone(point.skin.x < 0 ? "Bip01 R Calf" : "Bip01 L Calf"), calf);
  }
  if (hem < end) DrawOut(form, cloth, end, hem), RestOnFeet(form, cloth);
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
  const float inside = IsTight(cut) ? .15f : hem < form.knee.y ? .7f : .25f;
  return [=, &form](Vec3 p) { return form.Armhole(p) > 0 ? -1 : std::min(p.y - hem - inside, rise - .05f - p.y); };
}

namespace {

// What the trim column says about the lower edge of shorts.
Garment LegHems(const Order& order, const Surface& cloth, float hem) {
  const auto strip = [&](float width, float lift) {
    Surface edge = cloth.Cut([&](const Point& p) { return hem + width - p.position.y; });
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
  if (order.Has("piping")) {  // with a band of the same cloth below
    hems.Add(strip(.42f, .014f), second("satin"));
    hems.Add(strip(.36f, .024f), MainFabric(order));
  }
  if (order.Has("turned-up")) hems.Add(strip(.34f, .035f).Hemmed(.035f), second(order.fabric));
  if (order.Has("ribbed cuffs")) hems.Add(strip(.5f, .02f).Hemmed(.03f), second("rib"));
  return hems;
}

}  // namespace

Garment MakeLegs(const DressForm& form, const Order& order, std::string_view cut, float rise) {
  auto [cloth, hem] = CutLegs(form, cut, order.length, rise);
  Fabric fabric = MainFabric(order);
  if (order.pattern == "stripes") {  // they run down the legs, and finely on wool
    for (Point& point : cloth.points) point.uv = {point.uv.y, point.uv.x};
    if (order.fabric == "wool") fabric.size *= .35f;
  }
  Garment legs;
  const auto isHem = [](const Point& p) { return std::abs(p.position.x) - 1e-5f; };  // not where both legs meet
  legs.Add(cloth.Hemmed(.05f, isHem), fabric);
  legs.Add(LegHems(order, cloth, hem));
  legs.covers = UnderLegs(form, cut, hem, rise);
  return legs.Add(TrouserDetails(form, order, cloth, rise - .22f, hem));
}

namespace {

Garment MakeTrousers(const DressForm& form, const Order& order) {
  const float rise = form.waist - .15f;
  Garment trousers = MakeLegs(form, order, order.cut, rise);
  const Surface cloth = trousers.pieces[0].surface;
  trousers.Add(Belt(form, rise - .09f, .012f, .26f, &cloth, .018f), MainFabric(order));
  if (order.Has("tie belt")) {
    trousers.Add(Belt(form, rise - .09f, .035f, .22f, &cloth, .02f), TrimFabric(order));
    trousers.Add(Bow(Ground(form, cloth).At({.12f, rise - .1f}, .08f), .46f, .95f), TrimFabric(order));
  }
  if (order.Has("drawstring")) trousers.Add(Drawstring(form, cloth, rise - .1f, Plain("cotton", order.secondColour)));
  return trousers;
}

const Makes trousers({4, 8, 32}, MakeTrousers);

}  // namespace
