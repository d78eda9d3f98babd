#include "wardrobe/garments/Trims.h"

#include "wardrobe/cloth/Badges.h"
#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Hems.h"
#include "wardrobe/garments/Notions.h"
#include "wardrobe/garments/Stitches.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

class Trimmer {
 public:
  Trimmer(const Upper& upper, const DressForm& form, const Order& order)
      : upper_(upper), form_(form), order_(order), ground_(form, upper.cloth), fabric_(MainFabric(order)),
        second_(Satin(order.secondColour)), metal_(TrimFabric(order)) {
    for (const Point& point : upper.cloth.points) low_ = std::min(low_, point.position.y), high_ = std::max(high_, point.position.y);
  }

  Garment Make() {
    using Step = void (Trimmer::*)();
    static const std::pair<std::string_view, Step> steps[] = {
        {"crest", &Trimmer::Crest}, {"corona collar", &Trimmer::Corona}, {"cloud collar", &Trimmer::CloudCollar},
        {"shoulder chain", &Trimmer::ShoulderChain}, {"frogging", &Trimmer::Frogging}, {"lacing", &Trimmer::Lacing},
        {"boning", &Trimmer::Boning}, {"hooks", &Trimmer::Hooks}, {"thorn", &Trimmer::ThornSeams}, {"pom-pom", &Trimmer::PomPoms},
        {"tassel", &Trimmer::Tassels}, {"brooch", &Trimmer::Brooch}, {"giant button", &Trimmer::GiantButton},
        {"shoulder buttons", &Trimmer::ShoulderButtons}, {"watch pocket", &Trimmer::WatchPocket},
        {"pencil pocket", &Trimmer::PencilPocket}, {"zip", &Trimmer::Zip}, {"reflective stripe", &Trimmer::ReflectiveStripe},
        {"white piping", &Trimmer::Piping}, {"gold piping", &Trimmer::Piping}, {"wrapped", &Trimmer::WrapEdge},
        {"mission patch", &Trimmer::MissionPatch}, {"slogan", &Trimmer::Slogan}, {"tour dates", &Trimmer::TourDates},
        {"fringe hem", &Trimmer::Fringe},
        {"shell beads", &Trimmer::Beads}, {"lace cuffs", &Trimmer::LaceCuffs}, {"wings at the back", &Trimmer::Wings},
        {"rainbow sleeve", &Trimmer::Rainbow}, {"gold braid", &Trimmer::GoldBraid}, {"bear ears", &Trimmer::BearEars},
        {"lace edge", &Trimmer::LaceEdge}, {"pearl neckline", &Trimmer::PearlEdge}};
    for (const auto& [words, step] : steps)
      if (order_.Has(words)) (this->*step)();
    if (order_.cut == "qipao") Closure();
    if (order_.cut == "wrap") WrapEdge();
    if (order_.fabric == "denim") Stitches();
    return std::move(made_);
  }

 private:
  static Fabric Satin(Color colour) { return Plain("satin", colour); }
  static Fabric Badge(std::string_view name, Color main, Color second = {}) { return MakeFabric("cotton", name, main, second); }

  void Seam(const Ground::Line& line, float radius, const Fabric& fabric, float lift = 0) {
    made_.Add(ground_.Seam(line, radius, lift), fabric);
  }
  void Knob(Vec2 place, float radius, const Fabric& fabric, float height = .05f) {
    made_.Add(ground_.Button(place, radius, height), fabric);
  }
  Surface Over(const Surface::Level& where, float lift) const {
    Surface layer = upper_.cloth.Carved(where, 1);
    layer.MoveOut(lift);
    return layer;
  }

  // ---- around the neck: a flat collar that reaches as far as `reach` says for each angle
  void Yoke(const std::function<float(float angle)>& reach, const Fabric& fabric, float lift) {
    for (const Surface* cloth : {&upper_.cloth, &upper_.sleeves}) {
      Surface layer = cloth->Carved([&](const Point& p) { return reach(form_.AngleOf(p.skin)) - Neckline(form_, "round", p.skin); });
      layer.MoveOut(lift);
      made_.Add(std::move(layer), fabric);
    }
  }
  void Corona() {
    Yoke(
        [](float angle) {
          return .1f + (std::lround(angle * 10 / Pi) % 2 == 0 ? .95f : .6f) * (1 - 2 * std::abs(std::remainder(angle * 10 / Pi, 1.f)));
        },
        Gold(), .03f);
  }
  void CloudCollar() {
    Yoke([](float angle) { return .34f + .42f * std::pow(std::abs(std::cos(angle * 2)), .6f); },
         MakeFabric("silk", "embroidery", order_.secondColour, order_.mainColour), .03f);
  }
  void Piping() {
    const std::string line = order_.neckline.empty() ? "round" : order_.neckline;
    made_.Add(Over([&](const Point& p) { return .07f - Neckline(form_, line, p.skin); }, .015f), second_);
    if (order_.neckline == "collar") Seam(Upright(.1f, form_.neck - .6f, low_ + .05f), .02f, second_, .02f);
  }

  void GoldBraid() {  // and down the front
    const std::string line = order_.neckline.empty() ? "round" : order_.neckline;
    Surface collar = Over([&](const Point& p) { return BraidWidth - Neckline(form_, line, p.skin); }, .02f);
    for (Point& point : collar.points)
      point.uv = Vec2(point.skin.y, std::clamp(Neckline(form_, line, point.skin), 0.f, BraidWidth)) / BraidWidth;
    made_.Add(std::move(collar), BraidOf(order_));
    made_.Add(BraidDown(ground_, form_.neck - (line == "v" ? 1.95f : .9f), low_), BraidOf(order_));
  }

  // ---- pictures
  void Crest() { made_.Add(Decal(ground_, {0, form_.bust - .55f}, {1.05f, 1.15f}), Badge("crest", order_.secondColour)); }
  void MissionPatch() {
    made_.Add(Decal(ground_, {.5f, form_.bust + .55f}, {.62f, .62f}), Badge("mission", order_.secondColour, {.97f, .97f, .97f}));
  }
  void Slogan() {
    made_.Add(Decal(ground_, {0, form_.bust + .12f}, {1.8f, .8f}, 12), Lettered("LOUD AND\nNEARLY RIGHT", order_.secondColour, .45f));
  }
  void TourDates() {
    constexpr std::string_view dates = "LISBON 4 MAY\nLAGOS 9 MAY\nOSAKA 16 MAY\nLIMA 23 MAY\nCORK 30 MAY\nHOME 1 JUNE";
    made_.Add(Decal(ground_, {Pi, form_.bust + .2f}, {1.5f, 1.5f}, 12), Lettered(dates, order_.secondColour, 1));
    made_.Add(Decal(ground_, {0, form_.bust + .2f}, {1.5f, .6f}, 12), Lettered("ON TOUR", order_.secondColour, .4f));
  }

  // ---- what closes it
  void Frogging() {
    for (const float y : Steps(form_.neck - .65f, low_ + .35f, 5)) {
      const float wide = Lerp(.42f, .62f, (y - low_) / (form_.neck - low_));
      for (const float side : {1.f, -1.f}) {
        const Ground::Line loop = {{0, y + .03f}, {side * wide * .6f, y + .05f}, {side * wide, y + .1f}, {side * wide * 1.1f, y},
                                   {side * wide, y - .08f}, {side * wide * .6f, y - .03f}, {0, y - .03f}};
        Seam(Curved(loop, 3), .024f, metal_, .01f);
        Knob({side * wide * 1.04f, y}, .06f, metal_);
      }
      Knob({0, y}, .07f, metal_, .07f);
    }
  }
  void Lacing() {
    const float top = form_.bust + .1f, step = .28f;
    bool isLeft = false;
    Ground::Line line;
    for (float y = top; y > low_ + .15f; y -= step, isLeft = !isLeft) line.push_back({isLeft ? .13f : -.13f, y});
    const Ground::Line& there = line;
    Ground::Line back = there;
    for (Vec2& place : back) place.x = -place.x;
    for (const Ground::Line& cord : {there, back}) Seam(cord, .02f, second_, .02f);
    for (const Vec2 place : there)
      for (const float side : {1.f, -1.f}) Knob({side * .14f, place.y}, .035f, Gold(), .02f);
    made_.Add(Bow(ground_.At({0, top}), .22f, .5f), second_);
  }
  void Boning() {
    for (const float angle : {0.f, .35f, .75f, 1.2f, -.35f, -.75f, -1.2f})
      Seam(Upright(angle, form_.bust + (std::abs(angle) < .2f ? .1f : .2f), low_ + .03f), .022f, second_);
  }
  void Hooks() {
    made_.Add(ground_.Strap(Upright(0, form_.bust + .2f, low_ + .03f, 10), .16f, .02f), second_);
    for (const float y : Steps(form_.bust + .1f, low_ + .12f, 5)) Knob({0, y}, .055f, Silver(), .05f);
  }
  void Zip() {
    made_.Add(ground_.Strap(Upright(0, form_.bust + .3f, low_ + .03f), .13f, .03f), Silver());
    made_.Add(ground_.Strap(Upright(0, form_.bust + .25f, form_.bust - .1f, 3), .07f, .07f), Silver());
  }
  void Closure() {  // from the neck to below her arm
    const Ground::Line line =
        Curved(Ground::Line{{0, form_.neck - .3f}, {.25f, form_.neck - .85f}, {.7f, form_.bust + .65f}, {1.25f, form_.bust + .25f}});
    Seam(line, .028f, second_, .01f);
    for (const std::size_t at : {std::size_t(1), line.size() / 2, line.size() - 4}) {
      Knob(line[at], .06f, second_, .07f);
      for (const float side : {1.f, -1.f})
        Seam({line[at], line[at] + Vec2(side * .12f, .05f), line[at] + Vec2(side * .2f, .02f)}, .026f, second_, .015f);
    }
  }
  void WrapEdge() {
    const bool isClosed = order_.Has("wrapped");  // up to her collar
    Seam(Curved(Ground::Line{isClosed ? Vec2(.14f, form_.neck - .4f) : Vec2(.32f, form_.neck - 1.1f), {0, form_.bust + .1f},
                             {-.5f, form_.waist + .9f}, {-1.1f, std::max(low_, form_.waist - .1f) + .06f}}),
         .022f, isClosed ? second_ : fabric_, .006f);
  }

  // ---- seams and pockets
  void Stitches() {
    const Fabric thread = DenimThread();
    for (const float side : {1.f, -1.f}) {
      Seam(Upright(side * .1f, std::min(high_, form_.neck - .7f), low_ + .05f), .012f, thread, .018f);
      if (order_.neckline != "collar") continue;
      const float top = form_.bust + .42f, low = top - .62f;
      made_.Add(ground_.Patch(
                    [=](float across, float up) -> Vec2 {
                      return {side * (.3f + across * .48f), low + up * (top - low)};
                    },
                    6, 6, .04f),
                fabric_);
      const Ground::Line rim = {{side * .31f, top - .03f}, {side * .32f, low + .1f}, {side * .54f, low + .03f}, {side * .76f, low + .1f},
                                {side * .77f, top - .03f}};
      Seam(Curved(rim, 5), .013f, thread, .046f);
      Seam({{side * .31f, top - .12f}, {side * .54f, top - .12f}, {side * .77f, top - .12f}}, .013f, thread, .046f);
    }
  }
  void ThornSeams() {
    for (const float side : {1.f, -1.f}) {
      const Ground::Line line = Curved(Ground::Line{
          {side * .55f, form_.bust + .3f}, {side * .5f, form_.bust - .5f}, {side * .42f, form_.waist}, {side * .55f, low_ + .03f}});
      Seam(line, .022f, second_);
      for (std::size_t i = 2; i < line.size(); i += 3)
        Seam({line[i], line[i] + Vec2(i % 2 == 0 ? .09f : -.09f, .1f)}, .018f, second_, .004f);
    }
  }
  void WatchPocket() {
    made_.Add(ground_.Strap({{.42f, form_.waist + .75f}, {.62f, form_.waist + .78f}, {.82f, form_.waist + .75f}}, .1f, .025f), fabric_);
    Seam(Curved(Ground::Line{{0, form_.waist + .9f}, {.2f, form_.waist + .55f}, {.45f, form_.waist + .55f}, {.6f, form_.waist + .76f}}),
         .02f, Gold(), .02f);
  }
  void PencilPocket() {
    for (const float angle : {.42f, .5f}) {
      made_.Add(ground_.Strap(Upright(angle, form_.bust + .62f, form_.bust + .3f, 4), .05f, .07f),
                Satin(angle < .45f ? ColourOf("#F2C230") : ColourOf("#D2493A")));
    }
  }

  // ---- pinned, hung and sewn on
  void Brooch() {
    Knob({0, form_.neck - .45f}, .15f, Silver(), .03f);
    Knob({0, form_.neck - .45f}, .11f, Satin(ColourOf("#0B0A0D")), .08f);
  }
  void GiantButton() {
    const Ground::Spot spot = ground_.At({0, form_.bust + .1f}, .04f);
    const auto add = [&](const Surface& part, Vec3 place, const Fabric& fabric) { made_.Add(Pinned(Placed(part, place), spot), fabric); };
    add(Solid(Circle(.36f, 28), {.1f, .03f}), {}, second_);
    add(Hoop({.31f, .31f}, .045f, 28), {0, 0, .05f}, second_);
    const Fabric dark = Satin(order_.secondColour * Color{.35f, .35f, .35f, 1});
    for (const Vec2 hole : {Vec2(1, 1), Vec2(1, -1), Vec2(-1, 1), Vec2(-1, -1)})
      add(Solid(Circle(.05f, 10), {.02f, .005f}), {hole.x * .09f, hole.y * .09f, .05f}, dark);
  }
  void ShoulderButtons() {
    for (const float x : {.95f, 1.15f, 1.35f}) {
      const auto [position, normal] = form_.OnBody({x, form_.shoulder.y + .5f, .25f}, .1f);
      const Ground::Spot spot{position, normal, form_.WeightsNear(position)};
      made_.Add(Disc(spot, .07f, .05f), Gold());
    }
  }
  void PomPoms() {
    const Fabric wool = Plain("fleece", order_.secondColour);
    for (const float side : {1.f, -1.f}) {
      Seam(Curved(Ground::Line{{0, form_.neck - .75f}, {side * .1f, form_.neck - 1.3f}, {side * .15f, form_.bust + .1f}}), .025f, wool,
           .02f);
      Knob({side * .15f, form_.bust + .05f}, .17f, wool, .26f);
    }
  }
  void Tassels() {
    for (const float side : {1.f, -1.f}) made_.Add(Tassel(ground_.At({side * .1f, form_.neck - .75f}, .02f), .9f, .07f), second_);
  }
  void Fringe() {
    const Fabric cord = Plain("cotton", order_.secondColour);
    for (const float angle : Steps(-Pi, Pi - .16f, 38))
      made_.Add(Tassel(ground_.At({angle, low_ + .04f}), .62f + .08f * std::sin(angle * 9), .045f), cord);
  }
  void ShoulderChain() {
    const OverShoulder way(form_, .74f, form_.bust + .35f, form_.bust - .45f, .05f);
    const auto out = [&](Vec3 place) {
      const auto away = [&](Vec3 p) { return (p - place).Length(); };
      return way.normals[std::size_t(std::ranges::min_element(way.path, {}, away) - way.path.begin())];
    };
    Surface chain = Chain(way.path, .17f, .026f, out);
    for (Point& point : chain.points) point.weights = way.WeightsAt(point.skin);
    made_.Add(std::move(chain), Gold());
  }
  void Beads() {
    for (const float angle : Steps(-1.5f, 1.5f, 19))
      Knob({angle, form_.bust + .62f + .1f * std::cos(angle * 19)}, .055f, Pearl(), .07f);
  }
  float BelowTopLine(const Point& p) const {
    return TopLine(form_, order_.neckline, form_.AngleOf(p.position), p.position.x) - p.position.y;
  }
  void LaceEdge() {  // over the upper edge of what ends below the shoulders
    made_.Add(Over([&](const Point& p) { return .26f - BelowTopLine(p); }, .014f), MakeFabric("lace", "plain", order_.secondColour, {}));
  }
  void PearlEdge() {
    for (const float angle : Steps(-1.55f, 1.55f, 41)) {
      const float x = std::sin(angle) * 1.2f, y = TopLine(form_, order_.neckline, angle, x) - .05f;
      made_.Add(Pinned(Ball(.052f, 6), ground_.At({angle, y}, .03f)), Pearl());
    }
  }
  void ReflectiveStripe() { made_.Add(Belt(form_, form_.waist + .9f, .03f, .2f, &upper_.cloth, .012f), Silver()); }
  void Wings() {
    for (const float side : {1.f, -1.f}) {
      const Ground::Spot spot = ground_.At({Pi - side * .25f, form_.bust + .7f});
      made_.Add(Wing(spot, -side, 4.6f), Plain("lace", order_.secondColour));
      made_.pieces.back().root = [spot](Vec3) { return spot.position; };  // folded away below a coat
    }
  }
  void Rainbow() {
    Surface sleeves = upper_.sleeves;
    sleeves.MoveOut(.012f);
    made_.Add(std::move(sleeves), MakeFabric("sequin", "rainbow", {}, {}));
  }
  void BearEars() {  // on the hood
    for (const float side : {1.f, -1.f}) {
      const Vec3 place(side * .8f, form_.neck + .78f, -.5f);
      for (const bool isInner : {false, true}) {
        const Ground::Spot spot{place + Vec3(0, 0, isInner ? .05f : 0), Unit({side * .35f, .25f, 1}), form_.WeightsNear(place)};
        made_.Add(Disc(spot, isInner ? .17f : .29f, .08f), isInner ? second_ : fabric_);
      }
    }
  }
  void LaceCuffs() {
    if (upper_.sleeves.points.empty()) return;
    Surface cuffs = upper_.sleeves.Cut([&](const Point& p) { return form_.AlongArm(p.skin).length - form_.ArmLength() + .7f; });
    cuffs.MoveOut(.02f);
    made_.Add(std::move(cuffs), Plain("lace", order_.secondColour));
  }

  const Upper& upper_;
  const DressForm& form_;
  const Order& order_;
  const Ground ground_;
  const Fabric fabric_, second_, metal_;
  float low_ = 99, high_ = -99;
  Garment made_;
};

}  // namespace

Garment TrimsOf(const Upper& upper, const DressForm& form, const Order& order) {
  Garment trims = TiesOf(upper, form, order);
  trims.Add(Trimmer(upper, form, order).Make());
  return trims.Add(Strewn(upper.cloth, form, order, 24)).Add(NotionsOf(upper, form, order));
}
