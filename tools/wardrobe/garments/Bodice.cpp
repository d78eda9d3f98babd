#include "wardrobe/garments/Details.h"

namespace {

// Outside of half an ellipse below the neck.
float Bowl(float x, float down, float width, float depth) { return (std::hypot(x / width, std::max(0.f, down) / depth) - 1) * width; }

bool HasSleeves(const Order& order) { return !order.sleeve.empty() && order.sleeve != "none" && order.sleeve != "strap"; }

bool IsBare(const Order& order) {  // ends below the shoulders
  if (order.sleeve == "strap") return order.neckline != "scoop";  // such straps are cut in one piece with the rest
  if (HasSleeves(order)) return false;
  return order.neckline == "sweetheart" || order.neckline == "strapless" || order.cut == "corset" || order.cut == "bustier" ||
         order.cut == "slip" || order.cut == "camisole" || order.neckline == "off-shoulder";
}

}  // namespace

Fit FitOf(std::string_view cut) {
  constexpr Fit Skin{.03f, 3, {}}, Close{.055f, 6, {}}, Body{.07f, 8, .32f}, Straight{.09f, 8, .12f}, Boxy{.13f, 12, .04f},
      Thick{.22f, 18, .02f};
  const std::pair<std::string_view, Fit> fits[] = {
      {"sweater", Thick}, {"hoodie", Thick}, {"cardigan", Boxy}, {"tunic", Boxy}, {"shirt", Straight}, {"tee", Straight},
      {"polo", Straight}, {"shift", Straight}, {"tent", Straight}, {"blouse", Straight}, {"bodycon", Skin}, {"corset", Skin},
      {"bustier", Skin}, {"tank", Close}, {"vest", Close}, {"sheath", Close}, {"mermaid", Close}, {"qipao", Close}, {"slip", Close}};
  for (const auto& [name, fit] : fits)
    if (name == cut) return fit;
  return Body;
}

float Neckline(const DressForm& form, std::string_view kind, Vec3 skin, float deep) {
  const float x = std::abs(skin.x), y = skin.y, front = form.Front(skin), top = form.neck - .20f;
  const auto bowl = [&](float width, float ahead, float behind) { return Bowl(x, top - y, width, Lerp(behind + deep, ahead, front)); };
  if (kind == "collar") return Lerp(top + .3f - y, bowl(.62f, .36f, .36f), front);  // up to the collar behind
  if (kind == "scoop") return bowl(.95f, 1.20f, .55f);
  if (kind == "boat") return bowl(1.28f, .42f, .35f);
  if (kind == "cowl") return bowl(1.00f, 1.05f, .5f);
  if (kind == "v" || kind == "deepv" || kind == "crossed") {
    const float bottom = top - (kind == "v" ? 1.75f : kind == "crossed" ? 1.15f : 2.7f);
    return front > .5f ? x - .72f * std::pow(std::clamp((y - bottom) / (top - bottom), 0.f, 1.2f), .9f) : bowl(.74f, 1, .28f);
  }
  if (kind == "square") return std::max(x - .92f, top - Lerp(.45f, 1.05f, front) - y);
  if (kind == "sweetheart") {
    const float heart = form.bust + .42f + .26f * std::exp(-Square((x - .62f) / .34f));
    return std::max(x - 1.02f, Lerp(top - .5f, heart, front) - y);
  }
  if (kind == "mandarin") return top + .05f + .3f * std::max(1 - front, SmoothStep(x, .2f, .45f)) - y;
  if (kind == "turtle" || kind == "hood") return top + .5f - y;
  if (kind == "halter") return Lerp(form.bust - .1f - y, std::min(.42f + (top + .1f - y) * .62f - x, top + .1f - y), front);
  if (kind == "off-shoulder") return form.bust + .72f + .05f * x - y;
  return bowl(.78f, .62f, .30f);
}

float TopLine(const DressForm& form, std::string_view kind, float angle, float x) {
  x = std::abs(x);
  float front = .48f;
  if (kind == "sweetheart" || kind == "scoop") front = .30f + .28f * std::exp(-Square((x - .66f) / .36f));
  if (kind == "v" || kind == "cowl") front = .02f + .62f * std::exp(-Square((x - .74f) / .34f));
  if (kind == "square" || kind == "off-shoulder") front = .62f;
  return form.bust + Lerp(-.28f, front, SmoothStep(std::cos(angle), -.15f, .55f));
}

float SleeveSeam(const DressForm& form, Vec3 skin) {
  const float down = form.shoulder.y - skin.y, fromArm = std::hypot(skin.z - form.shoulder.z, std::max(0.f, down - .3f));
  return form.Armhole(skin) + .1f * SmoothStep(down, .4f, .75f) * SmoothStep(fromArm, .7f, .5f);
}

Surface Trunk(const DressForm& form, const Surface& shell, std::string_view neckline, float bottom, float deep) {
  const Surface trunk = shell.Cut([&](const Point& p) { return -SleeveSeam(form, p.skin); })
                            .Carved([&](const Point& p) { return Neckline(form, neckline, p.skin, deep); })
                            .Cut([&](const Point& p) { return p.position.y - bottom; });
  return Unrolled(form, trunk, Unrolling::Trunk);
}

void RaiseShoulders(const DressForm& form, Surface& shell, float by) {
  for (Point& point : shell.points) {
    const Vec3 skin = point.skin;
    const float near = std::exp(-Square((std::abs(skin.x) - form.shoulder.x) / .5f) - Square((skin.y - form.shoulder.y - .35f) / .42f));
    point.position += Vec3(skin.x < 0 ? -.55f : .55f, .8f, 0) * (near * by);
  }
}

Garment::Cover UnderBodice(const DressForm& form, std::string neckline, float bottom, std::string sleeve, float deep) {
  // Wide ones gather at the elbow, and one looks into them.
  const std::map<std::string, float> ends = {{"cap", .3f}, {"short", 1.1f}, {"puff", 1.3f}, {"elbow", 2.6f}, {"long", 4.3f},
                                             {"bell", 2.3f}, {"kimono", 2.3f}, {"flutter", .5f}, {"curved", 4.1f}};
  const auto found = ends.find(sleeve);
  const float end = found == ends.end() ? 0 : found->second;
  const bool cutsArm = neckline == "off-shoulder" || neckline == "boat" || neckline == "scoop";
  return [=, &form](Vec3 p) {
    const float edge = Neckline(form, neckline, p, deep) - .12f;
    const float trunk = std::min({-SleeveSeam(form, p) - (end > 0 ? .02f : .12f), edge, p.y - bottom - .2f, form.neck + .6f - p.y});
    if (end == 0) return trunk;
    const float arm = std::min(SleeveSeam(form, p) + .04f, end - form.AlongArm(p).length);
    return std::max(trunk, cutsArm ? std::min(arm, edge) : arm);
  };
}

Surface Belt(const DressForm& form, float height, float lift, float width, const Surface* over, float thick) {
  std::optional<Ring> ring;
  if (over) ring.emplace(form, *over, height);
  Path path;
  for (int i = 0; i < 96; ++i) {
    const float angle = -Pi + 2 * Pi * float(i) / 96, r = ring ? ring->Radius(angle) + lift : form.Radius(angle, height, lift);
    path.push_back({std::sin(angle) * r, height, std::cos(angle) * r + form.Centre(height)});
  }
  const auto weights = [&](Vec3 p) { return ring ? ring->WeightsAt(form.AngleOf(p)) : form.WeightsAround(form.AngleOf(p), height); };
  return Band(form, path, {0, 1, 0}, width, thick, {.isClosed = true, .weightsAt = weights});
}

Ground::Spot OnBelt(const DressForm& form, float angle, float height, float lift) {
  const float r = form.Radius(angle, height, lift);
  return {{std::sin(angle) * r, height, std::cos(angle) * r + form.Centre(height)},
          {std::sin(angle), 0, std::cos(angle)}, form.WeightsAround(angle, height)};
}

namespace {

// Close to her skin, but with room on top of a shoulder and before it, where that skin rises with her arm.
Mould::Laid OnShoulder(const DressForm& form, Vec3 place, float width) {
  const float rises = SmoothStep(form.OnSkin(place, 0).normal.y, .05f, .5f) * SmoothStep(place.z, -2.5f * width, 0);
  return form.OnSkin(place, Lerp(.04f, .07f + .2f * width, rises));
}

}  // namespace

OverShoulder::OverShoulder(const DressForm& form, float x, float front, float back, float width) : form_(form) {
  // Taut over the shoulder: the outline around the body at that x, seen from the side.
  std::vector<Vec2> near;
  const Vec2 centre(form.Centre(form.bust), form.bust + .3f);
  for (const Point& point : form.Suit().points)
    if (const Vec3 p = point.position; std::abs(p.x - 1.03f * x) < .085f && p.y > form.bust - .9f && form.Armhole(p) < 0)
      near.push_back(Vec2(p.z, p.y) - centre);
  const auto reach = [&](float angle) {
    float farthest = 0;
    for (const Vec2 p : near) farthest = std::max(farthest, p.x * std::cos(angle) + p.y * std::sin(angle));
    return farthest;
  };
  for (const float angle : Steps(0, 1.25f * Pi, 76)) {
    float r = 99;
    for (const float other : Steps(angle - 1.5f, angle + 1.5f, 61)) r = std::min(r, reach(other) / std::cos(angle - other));
    const Vec2 at = centre + Vec2(std::cos(angle), std::sin(angle)) * r;
    if (at.y <= (at.x > centre.x ? front : back)) continue;
    const auto [position, normal] = OnShoulder(form, {x, at.y, at.x}, width);
    path.push_back(position);
    normals.push_back(normal);
  }
}

Weights OverShoulder::WeightsAt(Vec3 place) const {
  Weights soft;
  for (const Vec3 near : path)
    if ((near - place).Length() < .15f) soft.Add(form_.SkinWeightsNear(near), 1);
  return soft.Normalized();
}

void AddStraps(Garment& garment, const DressForm& form, const Fabric& fabric, float x, float front, float back, float width) {
  for (const float side : {1.f, -1.f}) {
    const OverShoulder way(form, side * x, front, back, width);
    const auto across = [&](std::size_t i) { return Vec3(1, 0, 0) - way.normals[i] * way.normals[i].x; };  // however her shoulder slopes
    garment.Add(Band(form, way.path, across, width, .014f, {.weightsAt = [&](Vec3 place) { return way.WeightsAt(place); }}), fabric);
  }
}

namespace {

// Into what is worn below it, or sewn to it.
bool IsTucked(const Order& order) {
  return (order.length == "waist" && (order.category == 2 || order.category == 31)) || order.category == 27;
}
float NearWaist(const DressForm& form, float y) { return 1 - SmoothStep(y, form.waist, form.waist + .7f); }

// Taut cloth spans the hollow between her shoulder blades, and its upper edge would stand off there.
void LieOnBack(const DressForm& form, Point& point) {
  const float high = SmoothStep(point.position.y, form.bust - 1.6f, form.bust - .5f),
              near = high * SmoothStep(-std::cos(point.angle), -.1f, .5f);
  if (near > 0) point.position = Lerp(point.position, form.OnSkin(point.position, .045f).position, near);
}

float DepthOfBack(const Order& order) {
  const std::pair<std::string_view, float> backs[] = {{"plunging back", 2.6f}, {"open back", 2.2f}, {"low back", 1.8f},
                                                      {"racer back", .9f}};
  for (const auto& [words, depth] : backs)
    if (order.Has(words)) return depth;
  return 0;
}

Upper MakeBare(const DressForm& form, const Order& order, float bottom, const Fabric& fabric, const Surface::Level& isLoose) {
  const Fit fit = FitOf(order.cut);
  static const std::string_view lines[] = {"sweetheart", "v", "cowl", "square", "scoop", "off-shoulder"};
  const std::string kind = std::ranges::find(lines, order.neckline) != std::end(lines) ? order.neckline : "strapless";
  const auto edge = [=, &form, deep = DepthOfBack(order)](float angle, float x) {  // of a low back: between the straps
    return TopLine(form, kind, angle, x) - .7f * deep * SmoothStep(-std::cos(angle), .2f, .6f) * std::max(0.f, 1 - Square(x / .72f));
  };
  Upper upper;
  upper.cloth = Column(form, form.bust + 1.1f, bottom, {.ease = fit.ease, .slope = fit.hang, .rows = 40}).Carved([&](const Point& p) {
    return edge(p.angle, p.position.x) - p.position.y;
  });
  for (Point& point : upper.cloth.points) {
    LieOnBack(form, point);
    if (IsTucked(order))
      point.position += Vec3(std::sin(point.angle), 0, std::cos(point.angle)) * (-fit.ease * NearWaist(form, point.position.y));
    point.skin = point.position;
    point.weights = WithoutArms(point.weights);
  }
  upper.garment.Add(upper.cloth.Hemmed(.05f, isLoose), fabric);
  if ((order.sleeve == "strap" || order.cut == "slip" || order.cut == "camisole") && !order.Has("shoulder chain")) {
    const bool isBroad = order.fabric == "cotton" || order.fabric == "denim" || order.fabric == "jersey";
    const Fabric straps = order.Has("crystal straps") ? MakeFabric("crystal", "plain", ColourOf("#E8EEF7"), {}) : fabric;
    AddStraps(upper.garment, form, straps, .74f, form.bust + .35f, form.bust - .45f,
              isBroad                       ? .24f
              : order.Has("crystal straps") ? .12f
                                            : .07f);
  }
  const float sways = IsTucked(order) ? .1f : .15f;  // its hem: below a tucked one begins what a waistband hides
  upper.garment.covers = [=, &form](Vec3 p) {
    const float rises = .2f + .25f * SmoothStep(form.Armhole(p), -.3f, 0);  // out of it, when she bends or lifts an arm
    return std::min({-form.Armhole(p), edge(form.AngleOf(p), p.x) - p.y - rises, p.y - bottom - sways});
  };
  return upper;
}

// Cloth of any thickness lies close around the neck, at armholes without sleeves and below a waistband.
Surface Fastened(const DressForm& form, Surface shell, const Order& order, std::string_view neckline, float deep) {
  const bool hasStraps = order.sleeve == "strap";
  const Surface close = Fitted(form, hasStraps ? .014f : .03f, 1);  // straps rest on her shoulders
  const std::string_view base = neckline == "turtle" ? "round" : std::string_view(neckline);  // where its collar is sewn on
  const bool hasCollar = neckline == "collar" || neckline == "mandarin" || neckline == "turtle" || neckline == "hood";
  const float rests = hasCollar || hasStraps ? 0 : .035f;  // the suit lies off her shoulders, which an open edge shows
  for (std::size_t i = 0; i < shell.points.size(); ++i) {
    Point& point = shell.points[i];
    const float high = SmoothStep(point.skin.y, form.bust + .1f, form.bust + .9f), below = Neckline(form, base, point.skin, deep),
                atNeck = 1 - SmoothStep(below, .05f, .55f);
    const float atWaist = IsTucked(order) ? NearWaist(form, point.skin.y) : 0;
    const float atArm = HasSleeves(order) ? 0 : 1 - SmoothStep(-form.Armhole(point.skin), 0, .4f);
    point.position = Lerp(point.position, close.points[i].position, std::max({high * atNeck, high * atArm, atWaist}));
    const Vec3 out = form.SuitNormals()[i];
    point.position += out * (-rests * SmoothStep(out.y, .5f, .9f) * (1 - SmoothStep(below, .05f, .3f)));
  }
  return shell;
}

// Skin swells there when she raises her arms, and would come through sheer sleeves.
void LoosenAtArmpits(const DressForm& form, Surface& shell) {
  for (std::size_t i = 0; i < shell.points.size(); ++i) {
    const Vec3 out = form.SuitNormals()[i];
    const float near = 1 - SmoothStep(std::abs(form.Armhole(shell.points[i].skin)), .3f, .8f);
    shell.points[i].position += out * (.12f * near * SmoothStep(out.z, -.2f, .4f));
  }
}

// Positive where skin shows through the sides of the waist, in the shape of a young moon.
float Crescent(const DressForm& form, Vec3 skin) {
  const Vec2 p((std::abs(form.AngleOf(skin)) - .85f) * 1.2f, skin.y - form.waist - .75f);
  return std::min(.52f - p.Length(), (p + Vec2(.3f, 0)).Length() - .44f);
}

void CutOutMoons(Upper& upper, const DressForm& form) {
  upper.cloth = upper.cloth.Carved([&](const Point& p) { return -Crescent(form, p.skin); });
  upper.garment.covers = [whole = std::move(upper.garment.covers), &form](Vec3 p) { return std::min(whole(p), -Crescent(form, p) - .06f); };
}

// In one kind of cloth, or with another one over breast, back and shoulders, or between the sleeves.
void Sew(Garment& garment, const DressForm& form, const Order& order, const Surface& whole, const Fabric& fabric,
         const Surface::Level& isLoose) {
  const bool hasYoke = order.Has("flower yoke");
  if (!hasYoke && !order.Has("lattice bodice")) {
    garment.Add(whole.Hemmed(.05f, isLoose), fabric);
    return;
  }
  const Fabric other = hasYoke ? MakeFabric("cotton", "folk flowers", ColourOf("#1B1A22"), order.secondColour)
                               : MakeFabric(order.fabric, "lattice", order.mainColour, order.secondColour);
  for (const float side : {1.f, -1.f}) {
    const auto isOther = [&](const Point& p) { return hasYoke ? p.skin.y - form.bust + .3f : -SleeveSeam(form, p.skin); };
    const auto isEdge = [&](const Point& p) { return std::min(isLoose(p), std::abs(isOther(p)) - .02f); };
    garment.Add(whole.Cut([&](const Point& p) { return side * isOther(p); }).Hemmed(.05f, isEdge), side > 0 ? other : fabric);
  }
}

Upper MakeCovered(const DressForm& form, const Order& order, float bottom, const Fabric& fabric, const Surface::Level& isLoose) {
  const Fit fit = FitOf(order.cut);
  const std::string neckline = order.neckline.empty() ? "round" : order.neckline;
  const float deep = DepthOfBack(order);
  const float hangsFrom = fit.hang ? form.bust : form.waist - .6f;  // close ones are only taut over her seat
  const Surface fitted = Fitted(form, fit.ease, fit.smooth, fit.hang.value_or(AsSheNarrows), hangsFrom);
  Surface shell = Fastened(form, fitted, order, neckline, deep);
  if (order.Has("sculpted shoulder")) RaiseShoulders(form, shell, .24f);
  if (fabric.isSheer && HasSleeves(order)) LoosenAtArmpits(form, shell);
  Upper upper{{}, Trunk(form, shell, neckline, bottom, deep)};
  const float sways = order.length == "hip" ? .35f : -.1f;  // its hem, over what is worn below
  upper.garment.covers = UnderBodice(form, neckline, bottom + sways, order.sleeve, deep);
  if (order.Has("crescent")) CutOutMoons(upper, form);
  Surface whole = upper.cloth;
  if (auto sleeves = Sleeves(form, shell, order.sleeve, neckline)) whole.Add(upper.sleeves = std::move(*sleeves));
  Sew(upper.garment, form, order, whole, fabric, isLoose);
  return upper;
}

// Below sheer cloth, from the bust down; above it her skin shows.
void Line(Upper& upper, const DressForm& form, const Order& order, float bottom) {
  const float top = form.bust + .5f;
  if (bottom > form.waist) {  // no belt reaches it, and a print is sharper alone
    Surface lining = upper.cloth.Cut([&](const Point& p) { return top - p.position.y; });
    lining.MoveOut(-.02f);
    upper.garment.Add(std::move(lining), LiningFabric(order));
  } else {  // both as one: a belt would draw the lining through the cloth
    const bool hasSleeves = !upper.sleeves.points.empty();
    const auto isLined = [&](const Point& p) { return std::min(top - p.position.y, hasSleeves ? -SleeveSeam(form, p.skin) : 1); };
    Surface& cloth = upper.garment.pieces.front().surface;
    Surface lined = cloth.Cut(isLined);
    cloth = cloth.Cut([&](const Point& p) { return -isLined(p); });
    upper.garment.Add(std::move(lined), LinedFabric(order));
  }
  upper.garment.covers = [whole = std::move(upper.garment.covers), top, &form](Vec3 p) {
    return std::min({whole(p), top - .1f - p.y, -form.Armhole(p)});
  };
}

}  // namespace

Upper MakeUpper(const DressForm& form, const Order& order, float bottom, LowerEdge edge) {
  const Fabric fabric = MainFabric(order);
  const auto isLoose = [=](const Point& p) { return edge == LowerEdge::Hemmed ? 1 : p.position.y - bottom - .05f; };
  Upper upper = (IsBare(order) ? MakeBare : MakeCovered)(form, order, bottom, fabric, isLoose);
  if (fabric.isSheer) Line(upper, form, order, bottom);
  AddDetails(upper, form, order, edge);
  return upper;
}
