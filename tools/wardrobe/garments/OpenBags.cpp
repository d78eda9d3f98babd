#include "wardrobe/garments/Bags.h"

namespace {

class OpenBag : BagBench {
 public:
  using BagBench::BagBench;

  Garment Make() {
    if (order_.cut == "tote") Tote();
    else if (order_.cut == "bucket") Bucket();
    else Basket();
    return Finished();
  }

 private:
  // Two straps, sewn on in front and behind.
  void AddStraps(float wide, float top, float deep, float width) {
    for (const float side : {1.f, -1.f}) {
      Path path = Handle(wide, top, side * deep);
      path.insert(path.begin(), {-wide, top - .45f, side * deep}), path.push_back({wide, top - .45f, side * deep});
      const auto across = [&](std::size_t i) {
        const Vec3 along = path[std::min(i + 1, path.size() - 1)] - path[i == 0 ? 0 : i - 1];
        return Vec3(along.y, -along.x, 0) * side;
      };
      Add(Band(form_, path, across, width, .035f), strap_);
      for (const float end : {-wide, wide}) At({end, top - .35f, side * (deep + .04f)}, Solid(Circle(.04f), {.04f, .015f}), Gold());
    }
  }

  // Open at the top, with room inside.
  Surface Vessel(const Shape& foot, float top, float low, Vec2 wider) const {
    const float deep = std::min(.6f, (top - low) * .4f);
    return Stacked(foot, {{low, {.001f, .001f}},
                          {low, {.94f, .94f}},
                          {low + .02f, {.99f, .98f}},
                          {low + .08f, {1, 1}},
                          {Lerp(low, top, .35f), Lerp(Vec2(1, 1), wider, .4f)}, {Lerp(low, top, .7f), Lerp(Vec2(1, 1), wider, .75f)},
                          {top, wider}, {top + .02f, wider * .985f}, {top, wider * .96f}, {top - deep, wider * .92f},
                          {top - deep, {.001f, .001f}}});
  }

  void Tote() {
    const float wide = 2.15f * size_, top = -1.35f, low = top - 1.75f * size_, deep = .62f * size_;
    Add(Vessel(RoundedBox({}, {wide, deep}, .1f), top, low, {1.16f, 1.02f}), main_);
    AddStraps(wide * .27f, top, deep / 2 + .01f, .15f);
    if (order_.Has("keys")) HangKeys({wide * .27f, top - .02f, deep / 2 + .06f});
    if (order_.Has("novels")) AddNovels(top);
  }
  void AddNovels(float top) {
    for (const float side : {0.f, 1.f}) {
      const Color cover = ColourOf(side > 0 ? "#C2543D" : "#E3B04B");
      const Vec3 place(-.15f + .5f * side, top + .02f + .1f * side, .1f - .2f * side);
      At(place, Solid(RoundedBox({}, {.95f, 1.3f}, .03f), {.17f, .01f}), Plain("cotton", cover));
      At(place + Vec3(0, .015f, 0), Solid(RoundedBox({}, {.89f, 1.31f}, .02f), {.13f, .01f}), Plain("cotton", ColourOf("#F6EEDC")));
    }
  }

  void HangKeys(Vec3 place) {
    Link({place, place - Vec3(0, .3f, 0)}, .1f, Gold());
    At(place - Vec3(0, .42f, 0), Hoop({.11f, .11f}, .014f), Gold());
    for (const float lean : {-.1f, .12f}) {
      const Vec3 at = place + Vec3(lean * .8f, -.63f, .02f);
      At(at, Hoop({.07f, .07f}, .018f, 12), Gold());
      At(at - Vec3(-lean * .3f, .2f, 0),
         Solid(Shape{{-.014f, .14f}, {-.014f, -.14f}, {.06f, -.14f}, {.06f, -.1f}, {.014f, -.1f}, {.014f, -.06f}, {.05f, -.06f},
                     {.05f, -.02f}, {.014f, -.02f}, {.014f, .14f}},
               {.022f, .004f}),
         Gold());
    }
  }

  void Bucket() {
    const float r = .72f * size_, top = -1.15f, low = top - 1.45f * size_;
    if (order_.fabric == "pearl") return OfBeads(r, top, low);
    Add(Vessel(Ellipse({}, {r, r * .85f}), top, low, {1.1f, 1.1f}), main_);
    At({0, low + .16f, 0}, Stacked(Ellipse({}, {r * 1.03f, r * .88f}), {{-.15f}, {.1f, {1.02f, 1.02f}}, {.11f, {.98f, .98f}}}), strap_);
    for (const float side : {1.f, -1.f})
      At({side * r * 1.08f, top - .16f, 0}, Placed(Hoop({.07f, .07f}, .02f, 14), {}, Quaternion::FromAxis({0, 1, 0}, 90)), Gold());
    Add(Wire(Curved({{-r * 1.12f, top - .3f, 0}, {-r * 1.14f, top - .1f, 0}, {-r * .8f, top * .45f, 0}, {-.2f, -.03f, 0}, {.2f, -.03f, 0},
                     {r * .8f, top * .45f, 0}, {r * 1.14f, top - .1f, 0}, {r * 1.12f, top - .3f, 0}},
                    8),
             .05f),
        strap_);
    for (const float side : {1.f, -1.f}) At({side * r * 1.13f, top - .34f, 0}, Ball(.085f), strap_);
  }

  void OfBeads(float r, float top, float low) {
    const float bead = .078f;
    Add(Vessel(Ellipse({}, {r - bead, r * .9f - bead}), top, low, {1.04f, 1.04f}),
        Plain("satin", order_.mainColour * Color{.82f, .78f, .74f, 1}));
    const Surface one = Ball(bead, 6);
    Surface beads;
    const int around = int(2 * Pi * r / (bead * 1.95f));
    int row = 0;
    for (float y = low + bead; y < top + bead; y += bead * 1.72f, ++row)
      for (int i = 0; i < around; ++i) {
        const float angle = (float(i) + .5f * float(row % 2)) * 2 * Pi / float(around),
                    wide = r * Lerp(.96f, 1.02f, (y - low) / (top - low));
        beads.Add(Placed(one, {std::sin(angle) * wide, y, std::cos(angle) * wide * .9f}));
      }
    Add(std::move(beads), main_);
    Add(Beads(Evenly(Handle(r * .9f, top, 0), .15f), [](std::size_t) { return .075f; }), main_);
  }

  void Basket() {
    const float wide = 1.75f * size_, top = -1.2f, low = top - 1.05f * size_, deep = 1.05f * size_;
    Add(Vessel(RoundedBox({}, {wide, deep}, deep * .42f), top, low, {1.2f, 1.2f}), main_);
    At({0, top, 0},
       Stacked(
           RoundedBox({}, {wide * 1.2f, deep * 1.2f}, deep * .5f),
           {{-.07f, {1, 1}}, {-.04f, {1.04f, 1.05f}}, {.04f, {1.04f, 1.05f}}, {.06f, {1, 1}}, {.04f, {.95f, .94f}}, {-.07f, {.94f, .93f}}}),
       strap_);
    for (const float side : {1.f, -1.f}) Add(Wire(Handle(wide * .42f, top, side * deep * .5f), .055f), strap_);
    if (order_.Has("carrots")) return AddCarrots(wide, top);
    if (order_.Has("strawberry")) return HangStrawberry({wide * .3f, top - .08f, deep * .62f});
    const Fabric leather = Plain("leather", ColourOf("#8A5A34"));
    for (const float side : {1.f, -1.f}) {  // it was tied to the handlebar
      At({side * wide * .27f, (top + low) / 2 + .08f, deep * .555f},
         Placed(Solid(RoundedBox({}, {.15f, top - low - .1f}, .03f), {.04f, .01f}), {}, Quaternion::FromAxis({1, 0, 0}, 5)), leather);
      At({side * wide * .27f, top - .32f, deep * .6f}, Hoop({.1f, .08f}, .02f, 12), Gold());
    }
  }

  void AddCarrots(float wide, float top) {  // they look over the rim
    const Fabric orange = Plain("satin", ColourOf("#F0812E")), green = Plain("satin", ColourOf("#5C9A3F"));
    for (const float t : Steps(-1, 1, 5)) {
      const Vec3 place(t * wide * .42f, top + .12f + .1f * std::cos(t * 5), .1f * std::sin(t * 7));
      const Quaternion lean = Quaternion::FromAxis({0, 0, 1}, -t * 34);
      At(place, Placed(Turned({{.001f, .36f}, {.13f, .33f}, {.19f, .22f}, {.17f, -.1f}, {.1f, -.6f}, {.001f, -.7f}}, 12), {}, lean),
         orange);
      for (const float fan : {-30.f, -10.f, 12.f, 32.f}) {
        const Shape leaf = Drawn({{0, 0},
                                  {.07f, .25f},
                                  {.16f, .34f},
                                  {.07f, .46f},
                                  {.1f, .62f},
                                  {0, .8f},
                                  {-.1f, .62f},
                                  {-.07f, .46f},
                                  {-.16f, .34f},
                                  {-.07f, .25f}});
        At(place + lean * Vec3(0, .33f, 0),
           Placed(Solid(leaf, {.02f, .006f}), {}, lean * Quaternion::FromAxis({0, 0, 1}, fan) * Quaternion::FromAxis({0, 1, 0}, fan * 2)),
           green);
      }
    }
  }

  void HangStrawberry(Vec3 place) {
    Link({place, place - Vec3(0, .25f, -.04f)}, .1f, Gold());
    const Vec3 at = place + Vec3(0, -.45f, .1f);
    At(at, Turned({{.001f, .16f}, {.12f, .15f}, {.175f, .07f}, {.15f, -.06f}, {.08f, -.19f}, {.001f, -.25f}}, 14),
       Plain("enamel", order_.mainColour));
    At(at + Vec3(0, .17f, 0), Placed(Solid(Star({}, .17f, 0, 6), {.03f, .01f}), {}, Quaternion::FromAxis({1, 0, 0}, 90)),
       Plain("enamel", ColourOf("#4E8B3A")));
    Surface seeds;
    for (int i = 0; i < 18; ++i) {
      const float angle = float(i) * 2.39996f, y = .1f - .28f * float(i) / 18,
                  r = Along({-.25f, -.19f, -.06f, .07f, .15f}, {.02f, .083f, .153f, .178f, .13f}, y);
      seeds.Add(Placed(Ball(.014f, 4), {std::sin(angle) * r, y, std::cos(angle) * r}));
    }
    At(at, std::move(seeds), Plain("satin", ColourOf("#F7E39A")));
  }
};

}  // namespace

Garment MakeOpenBag(const DressForm& form, const Order& order) { return OpenBag(form, order).Make(); }
