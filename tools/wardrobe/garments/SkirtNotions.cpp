#include "wardrobe/garments/Notions.h"

#include "wardrobe/cloth/Badges.h"
#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Bodice.h"
#include "wardrobe/garments/Stitches.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

// Rows of fringe, from above, in the colours of an evening that becomes night.
struct FringeRow {
  float top;
  Color colour;
  static constexpr float Length = 1.65f;
};

std::vector<FringeRow> FringeRowsOf(const DressForm& form, const Order& order, float hem) {
  std::vector<FringeRow> rows;
  for (const float k : Steps(0, 1, 5))
    rows.push_back({Lerp(form.bust + .2f, hem + .8f, k), Lerp(order.secondColour, order.mainColour, k * .85f)});
  return rows;
}

class SkirtNotions {
 public:
  SkirtNotions(const Surface& skirt, const DressForm& form, const Order& order, float top, float hem)
      : skirt_(skirt), form_(form), order_(order), ground_(form, skirt), top_(top), hem_(hem) {}

  Garment Make() {
    using Step = void (SkirtNotions::*)();
    static const std::pair<std::string_view, Step> steps[] = {
        {"swags", &SkirtNotions::Swags},            {"valance", &SkirtNotions::Valance},
        {"peplum", &SkirtNotions::Peplum},          {"orbit", &SkirtNotions::Orbit},          {"tentacles", &SkirtNotions::Tentacles},
        {"fringe rows", &SkirtNotions::FringeRows}, {"cane handle", &SkirtNotions::Handle},   {"crooked hem", &SkirtNotions::Crooked},
        {"stamped", &SkirtNotions::Stamp},          {"chalk marks", &SkirtNotions::Chalk},    {"half finished", &SkirtNotions::PinnedUp},
        {"title card", &SkirtNotions::CardBelow},   {"toothed waist", &SkirtNotions::Sawn}};
    for (const auto& [words, step] : steps)
      if (order_.Has(words)) (this->*step)();
    for (Piece& piece : made_.pieces) piece.hangs = true;
    return std::move(made_);
  }

 private:
  Fabric Second() const { return Plain("satin", order_.secondColour); }

  // A line that sags between so many nails.
  Ground::Line Sagging(float height, int count, float sag) const {
    Ground::Line line;
    for (int i = 0; i <= count * 8; ++i)
      line.push_back({-Pi + 2 * Pi * float(i) / float(count * 8), height - sag * (1 - Square(float(i % 8) / 4 - 1))});
    return line;
  }
  void Swags() {  // as on the balconies of a theatre
    for (const float down : {.2f, .46f, .72f}) {
      const float y = Lerp(top_, hem_, down);
      const int count = 8 + int(down * 9);
      for (const float apart : {0.f, .16f}) made_.Add(ground_.Seam(Sagging(y - apart, count, .62f), .045f, .14f), Gold());
      for (int i = 0; i < count; ++i)
        made_.Add(Tassel(ground_.At({-Pi + 2 * Pi * float(i) / float(count), y + .05f}, .14f), .62f, .075f), Gold());
    }
  }
  void Valance() {  // of the tent's roof
    const auto edge = [&](float angle) { return top_ - .75f - .35f * std::abs(std::sin(angle * 8)); };
    Surface roof = skirt_.Carved([&](const Point& p) { return p.position.y - edge(p.angle); }, 1);
    roof.MoveOut(.06f);
    made_.Add(std::move(roof), Plain("satin", ColourOf("#E3B24A")));
    for (int i = 0; i < 16; ++i)
      made_.Add(Pinned(Ball(.09f, 8), ground_.At({-Pi + 2 * Pi * (float(i) + .5f) / 16, top_ - 1.15f}, .1f)), Second());
  }
  void Peplum() {
    const ColumnCut cut{.slope = 0, .flare = .85f, .power = .9f, .folds = 11, .depth = .12f, .start = .02f, .rows = 10};
    const auto edge = [&](float angle) { return form_.waist - 1.2f - .5f * SmoothStep(-std::cos(angle), -.6f, 1); };
    made_.Add(Column(form_, form_.waist + .04f, edge, cut).Hemmed(.05f), MainFabric(order_));
  }
  void Orbit() {  // rings that never touch her
    for (const float wide : {.62f, .8f, .98f}) {
      Path ring;
      for (int i = 0; i < 72; ++i) {
        const float angle = 2 * Pi * float(i) / 72, r = 1.75f + wide;
        ring.push_back({std::sin(angle) * r, form_.hip.y + .9f + .62f * std::sin(angle + .5f),
                        std::cos(angle) * r * .86f + form_.Centre(form_.hip.y)});
      }
      made_.Add(Cord(form_, ring, .035f, 6, {.isClosed = true, .weights = OnlyBone("Bip01 Pelvis")}), wide == .8f ? Second() : Silver());
    }
    const Vec3 place(1.55f, form_.hip.y + 1.5f, 2.05f);
    made_.Add(Moving(Placed(Ball(.24f, 16), place), OnlyBone("Bip01 Pelvis")), Plain("pearl", ColourOf("#DCE6F5")));
  }
  void Tentacles() {
    for (int i = 0; i < 18; ++i) {
      const float angle = -Pi + 2 * Pi * float(i) / 18, length = 2.2f + 1.3f * std::abs(std::sin(float(i) * 2.3f));
      const Ground::Spot spot = ground_.At({angle, hem_ + .1f});
      Path path;
      for (const float k : Steps(0, 1, 14))
        path.push_back(spot.position + spot.normal * (.12f * std::sin(k * 9 + float(i)) - .25f * k) +
                       Vec3(.1f * std::cos(k * 8 + float(i) * 2), -length * k, 0));
      const Strip strip{.weights = spot.weights};
      made_.Add(Cord(
                    form_, path, [](std::size_t k) { return .05f - .003f * float(k); }, 5, strip),
                i % 2 == 0 ? Second() : Plain("satin", order_.mainColour));
    }
  }
  // What fringe between two heights hangs on. Above the skirt it falls from her breast, as the dress does.
  Surface Below(float top, const Hem& end) const {
    if (top < top_) {
      Surface band = skirt_.Carved([&](const Point& p) { return std::min(top - p.position.y, p.position.y - end(p.angle)); }, 1);
      if (end(0) < hem_)  // and on below the hem
        band.Move([&](const Point& p) {
          const float down = (top - p.position.y) / (top - hem_);
          return Vec3(p.position.x, Lerp(top, end(p.angle), down), p.position.z);
        });
      return band;
    }
    return Column(form_, form_.bust + .7f, end, {.ease = .14f, .slope = .12f, .columns = 96, .rows = 16}).Carved([&](const Point& p) {
      return std::min(TopLine(form_, order_.neckline, p.angle, p.position.x) - .05f, top) - p.position.y;
    });
  }
  void FringeRows() {
    for (const FringeRow& row : FringeRowsOf(form_, order_, hem_)) {
      const float y = row.top, end = y - FringeRow::Length;
      Surface fringe = Below(y > form_.bust ? form_.bust + .7f : y, [=](float angle) { return end - .08f * std::sin(angle * 17); });
      fringe.Move([&](const Point& p) {  // over the next row
        const float out = Lerp(.02f, .18f, std::clamp((y - p.position.y) / FringeRow::Length, 0.f, 1.f));
        return p.position + Vec3(std::sin(p.angle), 0, std::cos(p.angle)) * out;
      });
      made_.Add(std::move(fringe), Plain("fringe", row.colour));
    }
  }
  void Handle() {  // of cane: it hangs from the waistband
    const float y = top_ - 2.1f;
    const Ground::Line cane = {{.42f, top_ + .05f}, {.42f, y + .8f},  {.42f, y},       {.46f, y - .38f},
                               {.56f, y - .5f},     {.67f, y - .38f}, {.69f, y - .05f}};
    made_.Add(ground_.Seam(Curved(cane, 6), .085f, .05f), Plain("wood", ColourOf("#B5763A")));
    made_.Add(ground_.Strap({{.35f, y + .95f}, {.42f, y + .95f}, {.49f, y + .95f}}, .1f, .14f), Gold());
  }
  void Crooked() {  // the first one is still there
    const Fabric thread = Plain("cotton", order_.secondColour);
    const auto first = [this](float angle) { return hem_ + 1.9f - .45f * std::sin(angle + .5f); };
    const auto second = [this](float angle) { return hem_ + .45f + .5f * std::sin(angle + .5f); };
    for (const auto& height : {std::function<float(float)>(first), std::function<float(float)>(second)}) {
      Ground::Line line;
      for (const float angle : Steps(-Pi, Pi, 66)) line.push_back({angle, height(angle)});
      Baste(made_, ground_, line, thread);
    }
    for (const float angle : {-1.1f, -.6f, -.1f, .45f, 1.f}) {
      const float y = first(angle);
      made_.Add(ground_.Seam({{angle, y - .35f}, {angle + .02f, y}, {angle + .04f, y + .35f}}, .022f, .03f), Silver());
      made_.Add(Pinned(Ball(.1f, 8), ground_.At({angle + .04f, y + .4f}, .05f)),
                Plain("enamel", ColourOf(angle < 0 ? "#2E7F86" : "#C4232D")));
    }
  }
  void Stamp() { made_.Add(Decal(ground_, {0, top_ - 3}, {2, 1.45f}, 10), Lettered("HB", order_.secondColour, .73f)); }
  void Chalk() {
    const Fabric chalk = Plain("cotton", order_.secondColour);
    for (const float side : {1.f, -1.f}) Baste(made_, ground_, Upright(side * .5f, top_, hem_ + .5f, 24), chalk);
    Ground::Line line;
    for (const float angle : Steps(-Pi, Pi, 44)) line.push_back({angle, hem_ + .42f});
    Baste(made_, ground_, line, chalk);
  }
  void CardBelow() { FrameIn(made_, ground_, top_ + .05f, hem_ + .95f, Plain("cotton", order_.secondColour)); }
  void PinnedUp() {  // where one half ends, and where the hem will be
    const Fabric red = Plain("cotton", ColourOf("#C4232D"));
    Baste(made_, ground_, Upright(.015f, top_ - .05f, hem_ + .1f, 60), red);
    Ground::Line line;
    for (const float angle : Steps(0, Pi, 50)) line.push_back({angle, hem_ + .8f});
    Baste(made_, ground_, line, red);
    for (const float angle : {.3f, .75f, 1.2f}) {
      made_.Add(ground_.Seam({{angle, hem_ + .5f}, {angle, hem_ + .8f}, {angle, hem_ + 1.1f}}, .022f, .03f), Silver());
      made_.Add(Pinned(Ball(.09f, 8), ground_.At({angle, hem_ + 1.15f}, .05f)), Plain("enamel", ColourOf("#2E7F86")));
    }
  }
  void Sawn() { made_.Add(SawTeeth(ground_, top_ - .02f, .34f), Silver()); }

  const Surface& skirt_;
  const DressForm& form_;
  const Order& order_;
  const Ground ground_;
  const float top_, hem_;
  Garment made_;
};

}  // namespace

Garment NotionsOfSkirt(const Surface& skirt, const DressForm& form, const Order& order, float top, float hem) {
  return SkirtNotions(skirt, form, order, top, hem).Make();
}

Garment DyedLikeFringe(Garment dress, const DressForm& form, const Order& order, float hem) {
  Fabric above = MainFabric(order);
  float from = 99;
  for (const auto& [top, colour] : FringeRowsOf(form, order, hem)) {
    const Fabric cloth = LinedFabric({.fabric = "fringe", .pattern = "plain", .mainColour = colour});
    dress = Patched(std::move(dress), [=](const Point& p) { return from - p.position.y; }, above, cloth);
    above = cloth;
    from = top - FringeRow::Length;  // where this row ends
  }
  return dress;
}
