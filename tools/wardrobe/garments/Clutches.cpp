#include "wardrobe/garments/Bags.h"

namespace {

class ClutchBag : BagBench {
 public:
  using BagBench::BagBench;

  Garment Make() {
    Clutch();
    return Finished();
  }

 private:
  void Clutch() {
    const float wide = 2.3f * size_, high = 1.2f * size_, top = -.55f;
    const Vec3 middle(0, top - high / 2, 0);
    Link(Curved({{-wide * .42f, top - .04f, 0}, {-wide * .3f, top * .4f, 0}, {-.1f, 0, 0}, {.12f, -.04f, 0}, {-wide * .16f, top * .6f, 0},
                 {-wide * .42f, top - .04f, 0}},
                6),
         .1f, Gold());
    if (order_.Has("wing")) return BatWing(middle, wide, high);
    if (order_.pattern == "tortoise") return Tortoise(middle, wide, high);
    if (order_.fabric == "silk") return Envelope(middle, wide, high);
    const bool isMirror = order_.Has("mirror");
    const Shape outline = RoundedBox({}, {wide, high}, isMirror ? .07f : .3f);
    At(middle, Solid(outline, {.3f, .06f, isMirror ? 0 : .08f}), main_);
    At(middle, Solid(RoundedBox({}, {wide + .05f, high + .05f}, isMirror ? .08f : .32f), {.07f, .03f}),
       Plain("metal", order_.mainColour * Color{.72f, .7f, .68f, 1}));
    if (isMirror) return Mirror(middle, wide * .9f, high * .82f);
    for (const float x : Steps(-.4f, .4f, 7)) {
      const float thick = .33f + .15f * std::sqrt(1 - 4 * x * x);  // a little more than the case there
      At(middle + Vec3(x * wide, 0, 0), Solid(RoundedBox({}, {.09f, high * .66f}, .04f), {thick, .03f}), main_);
    }
    for (const float side : {1.f, -1.f}) At(middle + Vec3(side * .08f, high / 2 + .09f, 0), Ball(.09f), main_);
  }
  void Mirror(Vec3 middle, float wide, float high) {  // with the light of a flash
    At(middle, Solid(RoundedBox({}, {wide, high}, .04f), {.35f, .02f}), main_);
    const Fabric light = Plain("metal", Lerp(order_.mainColour, Color(), .8f));
    for (const Vec2 streak : {Vec2(-.22f, .03f), Vec2(.08f, .14f)}) {  // from there to there, and as high as the mirror
      const float from = streak.x * wide, to = streak.y * wide, lean = .3f, half = high / 2;
      At(middle, Solid(Shape{{from - lean, -half}, {to - lean, -half}, {to + lean, half}, {from + lean, half}}, {.37f, .005f}), light);
    }
  }
  void BatWing(Vec3 middle, float wide, float high) {
    At(middle, Solid(RoundedBox({}, {wide, high}, .16f), {.26f, .07f, .05f}), main_);
    const Shape wing = {{-.5f, .42f},  {-.25f, .47f}, {0, .5f},       {.25f, .47f},  {.5f, .42f},   {.56f, .1f},
                        {.5f, -.22f},  {.4f, -.04f},  {.28f, -.06f},  {.2f, -.34f},  {.1f, -.14f},  {0, -.48f},
                        {-.1f, -.14f}, {-.2f, -.34f}, {-.28f, -.06f}, {-.4f, -.04f}, {-.5f, -.22f}, {-.56f, .1f}};
    Shape flap;
    for (const Vec2 p : wing) flap.push_back({p.x * wide * .92f, p.y * high});
    At(middle + Vec3(0, 0, .19f), Solid(flap, {.05f, .015f, .03f}), Plain("satin", order_.secondColour));
    for (const float x : {-.5f, -.2f, 0.f, .2f, .5f})
      Add(Wire({middle + Vec3(x * wide * .25f, high * .47f, .235f), middle + Vec3(x * wide * .9f,
                                                                                  -high * (x == 0              ? .42f
                                                                                           : std::abs(x) < .3f ? .28f
                                                                                                               : .16f),
                                                                                  .225f)},
               .018f),
          main_);
  }
  void Tortoise(Vec3 middle, float wide, float high) {
    const Shape shell = Ellipse({}, {wide * .48f, high * .56f});
    At(middle, Solid(shell, {.16f, .05f, .24f}), main_);
    At(middle, Solid(Ellipse({}, {wide * .495f, high * .59f}), {.06f, .02f}), Gold());
    At(middle + Vec3(0, high * .56f + .04f, 0), Ball(.085f), Gold());
  }
  void Envelope(Vec3 middle, float wide, float high) {
    At(middle, Solid(RoundedBox({}, {wide, high}, .05f), {.16f, .03f}), main_);
    At(middle + Vec3(0, 0, .1f),
       Solid(Shape{{-wide * .5f, high * .49f}, {wide * .5f, high * .49f}, {.12f, -high * .1f}, {0, -high * .13f}, {-.12f, -high * .1f}},
             {.05f, .01f}),
       main_);
    const Fabric gold = Plain("satin", order_.secondColour);
    for (const float side : {1.f, -1.f})
      Add(Wire({middle + Vec3(side * wide * .49f, high * .47f, .13f), middle + Vec3(0, -high * .12f, .13f)}, .018f), gold);
    At(middle + Vec3(0, -high * .1f, .14f), Solid(Circle(.2f), {.05f, .02f, .02f}), gold);
    At(middle + Vec3(0, -high * .1f, .18f), Solid(Star({}, .13f, 0, 4), {.03f, .01f}), main_);
  }
};

}  // namespace

Garment MakeClutch(const DressForm& form, const Order& order) { return ClutchBag(form, order).Make(); }
