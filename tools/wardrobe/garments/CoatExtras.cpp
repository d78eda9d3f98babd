#include "wardrobe/cloth/Badges.h"
#include "wardrobe/cloth/Fluff.h"
#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/CoatDetails.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

class Extras : CoatBench {
 public:
  using CoatBench::CoatBench;

  Garment Make() {
    using Step = void (Extras::*)();
    static const std::pair<std::string_view, Step> steps[] = {
        {"berth number", &Extras::BerthNumber}, {"luggage tag", &Extras::LuggageTag}, {"tufted", &Extras::Tufts},
        {"fringe hem", &Extras::FringeHem}, {"sold out", &Extras::SoldOut}, {"bound edges", &Extras::BoundEdges},
        {"gold shears", &Extras::Shears}, {"brass ring", &Extras::DiversRing}, {"fur cuffs", &Extras::FurCuffs},
        {"lace cuffs", &Extras::LaceCuffs}};
    for (const auto& [words, step] : steps)
      if (order_.Has(words)) (this->*step)();
    return std::move(made_);
  }

 private:
  void BerthNumber() {
    made_.Add(Decal(ground_, {.66f, form_.bust + .3f}, {.62f, .5f}), Sign("11", ColourOf("#3A2410"), ColourOf("#D9B25B"), .8f));
  }
  void LuggageTag() {  // nobody has come for it yet
    const Ground::Spot spot = ground_.At({.42f, form_.waist - .2f}, .22f);
    const Quaternion askew = Quaternion::FromAxis({1, 0, 0}, -9) * Quaternion::FromAxis({0, 0, 1}, -13);  // it lies on her hip
    const Shape paper = {{-.42f, -1.5f}, {.42f, -1.5f}, {.42f, -.42f}, {.2f, -.2f}, {-.2f, -.2f}, {-.42f, -.42f}};
    made_.Add(Pinned(Placed(Solid(paper, {.03f, .008f}), {}, askew), spot), Plain("cotton", ColourOf("#F4E6C4")));
    made_.Add(Pinned(Placed(Placed(Plate({.72f, .72f}), {0, -.98f, .025f}), {}, askew), spot),
              Sign("?", ColourOf("#B3272F"), ColourOf("#F4E6C4"), 1));
    made_.Add(Pinned(Cord(form_, {{-.1f, .25f, -.05f}, {-.02f, 0, .02f}, {.06f, -.3f, .03f}}, .02f, 5, {.weights = Weights()}), spot),
              Plain("cotton", ColourOf("#B3272F")));
    made_.Add(Pinned(Placed(Hoop({.06f, .06f}, .02f, 12), {.07f, -.33f, .03f}), spot), Gold());
  }
  void Tufts() {  // buttons pull the stuffing in
    for (int row = 0; row < 9; ++row)
      for (int i = 0; i < 8; ++i) {
        const float y = form_.bust + .5f - 1.15f * float(row), angle = -Pi + 2 * Pi * (float(i) + (row % 2 == 0 ? .25f : .75f)) / 8;
        if (y > coat_.hem + .8f) made_.Add(ground_.Button({angle, y}, .095f, .05f), second_, y < form_.waist);
      }
  }
  void FringeHem() {
    const Surface edge = coat_.trunk.Cut([&](const Point& p) { return coat_.hem + .2f - p.position.y; });
    made_.pieces.push_back(
        Fluff(edge, {.count = 1500, .length = .62f, .width = .08f, .fall = {0, -5, 0}}, Plain("silk", order_.secondColour), true));
    const Surface cuffs = CuffsOf(.12f, .02f);
    made_.pieces.push_back(
        Fluff(cuffs, {.count = 500, .length = .34f, .width = .07f, .fall = {0, -5, 0}}, Plain("silk", order_.secondColour)));
  }
  void SoldOut() {
    const Color ink = order_.secondColour;
    made_.Add(Decal(ground_, {Pi, form_.bust + .1f}, {2.1f, .9f}, 12), Lettered("SOLD OUT", ink, .42f));
    made_.Add(Decal(ground_, {.55f, form_.bust + .35f}, {.72f, .42f}, 8), Sign("ADMIT\nONE", ColourOf("#7A1024"), ink, .58f));
  }
  void BoundEdges() {  // so that it can be found
    const Fabric yellow = Plain("vinyl", order_.secondColour);
    for (const float side : {.13f, -.13f}) made_.Add(ground_.Seam(FrontLine(side), .035f, .02f), yellow, IsLong());
    Surface hem = coat_.trunk.Cut([&](const Point& p) { return coat_.hem + .16f - p.position.y; });
    hem.MoveOut(.02f);
    made_.Add(hem.Hemmed(.03f), yellow, true).Add(CuffsOf(.16f, .02f).Hemmed(.03f), yellow);
    for (const float side : {1.f, -1.f}) {
      const float y = form_.hip.y + 1.02f;
      made_.Add(ground_.Strap({{side * .48f, y}, {side * .8f, y - .05f}, {side * 1.1f, y - .1f}}, .11f, .06f), yellow);
    }
  }
  void Shears() {  // they hold the front together
    const Ground::Spot spot = ground_.At({0, coat_.closing - .3f}, .1f);
    Surface shears;
    for (const float side : {1.f, -1.f}) {
      const Quaternion lean = Quaternion::FromAxis({0, 0, 1}, 90 + side * 13);
      shears.Add(Placed(Solid(Drawn({{-.05f, 0}, {.05f, .02f}, {.075f, .5f}, {.01f, 1.1f}, {-.05f, .5f}}), {.05f, .015f}),
                        {0, 0, side * .02f}, lean));
      shears.Add(Placed(Cord(form_, {{0, 0, 0}, {-.02f * side, -.3f, 0}}, .045f, 8, {.weights = Weights()}), {}, lean));
      shears.Add(Placed(Hoop({.15f, .2f}, .045f, 20), lean * Vec3(-.05f * side, -.48f, 0), lean));
    }
    shears.Add(Ball(.075f, 10));
    made_.Add(Pinned(std::move(shears), spot), Gold());
  }
  void DiversRing() {  // where the helmet goes
    const Fabric brass = Plain("metal", order_.secondColour);
    Path ring;
    for (int i = 0; i < 48; ++i) {
      const float angle = 2 * Pi * float(i) / 48;
      ring.push_back({std::sin(angle) * 1.12f, form_.neck - .1f - .14f * std::cos(angle), std::cos(angle) * 1.12f + .14f});
    }
    const Strip moves{.isClosed = true, .weights = OnlyBone("Bip01 Spine3")};
    made_.Add(Cord(form_, ring, .17f, 12, moves), brass);
    const Fabric dark = Plain("metal", order_.secondColour * Color{.75f, .7f, .65f, 1});
    for (std::size_t i = 0; i < ring.size(); i += 6) {  // and its bolts
      const Vec3 out = Unit({ring[i].x, 0, ring[i].z - .14f});
      made_.Add(Moving(Placed(Ball(.1f, 10), ring[i] + out * .13f + Vec3(0, .09f, 0)), *moves.weights), dark);
    }
    const Ground::Spot gauge = ground_.At({.5f, form_.bust + .05f}, .1f);
    made_.Add(Pinned(Solid(Circle(.3f, 24), {.1f, .03f}), gauge), brass);
    made_.Add(Pinned(Placed(Solid(Circle(.235f, 24), {.03f, .01f}), {0, 0, .055f}), gauge), Plain("enamel", ColourOf("#F6EFDD")));
    const Shape hand = {{-.03f, -.05f}, {.03f, -.05f}, {.12f, .17f}};
    made_.Add(Pinned(Placed(Solid(hand, {.03f, .01f}), {0, 0, .075f}), gauge), Plain("enamel", ColourOf("#C4232B")));
  }
  void LaceCuffs() { made_.Add(CuffsOf(.7f, .03f), Plain("lace", order_.secondColour)); }
  void FurCuffs() {
    const Surface cuffs = CuffsOf(.55f, .04f);
    made_.Add(cuffs, Plain("fur", order_.secondColour));
    made_.pieces.push_back(Fluff(cuffs, {.count = 1300, .length = .26f, .width = .1f, .fall = {0, -.4f, 0}},
                                 Plain("fur", Lerp(order_.secondColour, Color(), .6f))));
  }
};

}  // namespace

Garment CoatExtras(const CutCoat& coat) { return Extras(coat).Make(); }
