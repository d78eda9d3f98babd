#include "wardrobe/garments/Notions.h"

#include "wardrobe/cloth/Badges.h"
#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Stitches.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

class Haberdasher {
 public:
  Haberdasher(const Upper& upper, const DressForm& form, const Order& order)
      : upper_(upper), form_(form), order_(order), ground_(form, upper.cloth), second_(TrimFabric(order)) {
    for (const Point& point : upper.cloth.points) low_ = std::min(low_, point.position.y);
  }

  Garment Make() {
    using Step = void (Haberdasher::*)();
    static const std::pair<std::string_view, Step> steps[] = {
        {"double row", &Haberdasher::DoubleRow}, {"corsage", &Haberdasher::Corsage},
        {"saw teeth", &Haberdasher::Sawn},       {"circus star", &Haberdasher::BigStar},
        {"name tape", &Haberdasher::NameTape},   {"all over", &Haberdasher::Everywhere},
        {"chalk marks", &Haberdasher::Chalk},    {"bib", &Haberdasher::Bib},
        {"title card", &Haberdasher::TitleCard}};
    for (const auto& [words, step] : steps)
      if (order_.Has(words)) (this->*step)();
    return std::move(made_);
  }

 private:
  void Knob(Vec2 place, float radius, const Fabric& fabric) { made_.Add(ground_.Button(place, radius, .06f), fabric); }

  void DoubleRow() {
    for (const float y : Steps(form_.bust + .35f, low_ + .25f, 5))
      for (const float side : {1.f, -1.f}) Knob({side * (.24f + .05f * (y - form_.waist)), y}, .1f, Gold());
  }
  void Corsage() {
    const Ground::Spot spot = ground_.At({.62f, form_.bust + .95f}, .06f);
    auto [outer, inner] = Peony(1.15f);
    for (const float lean : {-50.f, 20.f, 215.f})
      made_.Add(Pinned(Placed(Solid(Drawn({{0, 0}, {.16f, .1f}, {.58f, 0}, {.16f, -.1f}}), {.03f, .01f}), {},
                              Quaternion::FromAxis({0, 0, 1}, lean)),
                       spot),
                Plain("satin", ColourOf("#7C9A6A")));
    made_.Add(Pinned(std::move(outer), spot), Plain("silk", order_.secondColour));
    made_.Add(Pinned(std::move(inner), spot), Plain("silk", Lerp(order_.secondColour, Color(), .5f)));
  }
  void Sawn() { made_.Add(SawTeeth(ground_, low_ + .04f, -.34f), Silver()); }
  void BigStar() { made_.Add(Star(ground_.At({0, form_.bust + .1f}, .02f), .75f, 5), Plain("satin", order_.secondColour)); }
  void NameTape() {
    const Color white = ColourOf("#FBF8F0"), red = ColourOf("#B8232F");
    made_.Add(Decal(ground_, {.52f, form_.bust + .5f}, {.86f, .27f}), Sign("M. NOBODY", red, white, .32f));
  }
  void Everywhere() {  // buttons that stand out from the printed ones
    const char* colours[] = {"#D8404A", "#F2EAD8", "#2F7F86", "#F0B83C", "#32406E"};
    constexpr int Count = 90;
    for (int i = 0; i < Count; ++i) {
      const float y = Lerp(low_ + .15f, form_.bust + 1.05f, (float(i) + .5f) / Count), angle = std::remainder(float(i) * 2.39996f, 2 * Pi);
      Knob({angle, y}, .11f + .05f * std::abs(std::sin(float(i) * 3)), Plain("acetate", ColourOf(colours[i % 5])));
    }
  }
  void Chalk() {  // where the next cut will be
    const Fabric chalk = Plain("cotton", order_.secondColour);
    for (const float side : {1.f, -1.f}) {
      const Ground::Line seam = {
          {side * .62f, form_.bust + .75f}, {side * .52f, form_.bust}, {side * .4f, form_.waist}, {side * .5f, low_ + .05f}};
      Baste(made_, ground_, Curved(seam, 6), chalk);
    }
    for (const Vec2 at : {Vec2(.2f, form_.bust + .5f), Vec2(-.95f, form_.waist + .3f)})
      for (const float turn : {.07f, -.07f})
        made_.Add(ground_.Seam({at - Vec2(.09f, turn * 1.6f), at, at + Vec2(.09f, turn * 1.6f)}, .022f, .015f), chalk);
  }
  void Bib() {  // a pocket for brushes, and the buckles of both straps
    made_.Add(ground_.Patch(
                  [this](float across, float up) -> Vec2 {
                    return {(across - .5f) * .62f, form_.bust - .75f + up * .85f};
                  },
                  8, 7, .05f),
              MainFabric(order_));
    for (const float side : {1.f, -1.f}) Knob({side * .5f, form_.bust + .45f}, .12f, Gold());
    for (const float x : {-.12f, .02f, .14f})
      made_.Add(ground_.Strap(Upright(x, form_.bust - .1f, form_.bust + .45f + x, 5), .06f, .09f),
                Plain("wood", ColourOf(x < 0 ? "#C9783A" : "#3E7FB0")));
  }
  void TitleCard() {  // of a silent film
    FrameIn(made_, ground_, low_, form_.bust + .95f, Plain("cotton", order_.secondColour));
    made_.Add(Decal(ground_, {0, form_.bust - .3f}, {2.35f, 1.1f}, 12), Lettered("MEANWHILE,\nAT THE BALL", order_.secondColour, .46f));
  }

  const Upper& upper_;
  const DressForm& form_;
  const Order& order_;
  const Ground ground_;
  const Fabric second_;
  float low_ = 99;
  Garment made_;
};

}  // namespace

Garment NotionsOf(const Upper& upper, const DressForm& form, const Order& order) { return Haberdasher(upper, form, order).Make(); }
