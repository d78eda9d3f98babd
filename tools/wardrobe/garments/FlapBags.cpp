#include "wardrobe/garments/Bags.h"

namespace {

class FlapBag : BagBench {
 public:
  using BagBench::BagBench;

  Garment Make() {
    if (order_.cut == "baguette") Baguette();
    else if (order_.cut == "satchel") Satchel();
    else Shoulder();
    return Finished();
  }

 private:
  void Baguette() {
    const float wide = 2.5f * size_, high = .95f * size_, top = -.95f, deep = .42f * size_;
    const Vec3 middle(0, top - high / 2, 0);
    At(middle, Solid(RoundedBox({}, {wide, high}, high * .3f), {deep, .1f, .05f}), main_);
    At(middle + Vec3(0, high * .16f, deep / 2 + .06f), Solid(RoundedBox({}, {wide * .985f, high * .7f}, high * .26f), {.05f, .02f, .02f}),
       main_);
    At(middle + Vec3(0, -high * .16f, deep / 2 + .12f), Hoop({.13f, .1f}, .03f), Gold());
    At(middle + Vec3(0, -high * .16f, deep / 2 + .12f), Solid(RoundedBox({}, {.05f, .2f}, .02f), {.05f, .01f}), Gold());
    ShortStrap(wide * .46f, top - .12f);
  }
  void ShortStrap(float wide, float low) {
    const Path path = Handle(wide, low, 0, .35f);
    Add(Band(form_, path, {0, 0, 1}, .14f, .03f), strap_);
    for (const float side : {1.f, -1.f}) At({side * wide, low, 0}, Hoop({.09f, .07f}, .02f, 14), Gold());
  }

  void Shoulder() {
    const float wide = 1.9f * size_, high = 1.25f * size_, top = -1.25f, deep = .46f * size_;
    const Vec3 middle(0, top - high / 2, 0);
    if (order_.Has("fish")) return WithFish(middle, wide, high, deep);
    if (order_.Has("tin")) return Tin({0, -1.95f, 0});
    At(middle, Solid(RoundedBox({}, {wide, high}, .18f), {deep, .08f, .04f}), main_);
    At(middle + Vec3(0, high * .17f, deep / 2 + .05f),
       Solid(Drawn({{-wide * .49f, high * .33f}, {0, high * .36f}, {wide * .49f, high * .33f}, {wide * .46f, -high * .08f},
                    {0, -high * .36f},
                    {-wide * .46f, -high * .08f}}),
             {.06f, .025f, .01f}),
       main_);
    At(middle + Vec3(0, -high * .12f, deep / 2 + .1f), Solid(Circle(.1f), {.06f, .02f, .03f}), Gold());
    Link(Handle(wide * .47f, top - .08f, 0), .2f, Gold());
  }

  // It once held tuna.
  void Tin(Vec3 middle) {
    const Fabric label = Plain("satin", order_.secondColour);
    At(middle, Solid(Circle(.82f, 40), {.5f, .04f}), main_);
    At(middle, Solid(Circle(.835f, 40), {.36f, .01f}), label);
    for (const float r : {.74f, .6f}) At(middle + Vec3(0, 0, .25f), Hoop({r, r}, .022f, 36), main_);
    const Shape body = Drawn({{-.42f, 0}, {-.2f, .15f}, {.1f, .13f}, {.28f, .03f}, {.44f, .14f}, {.4f, 0}, {.44f, -.14f}, {.28f, -.03f},
                              {.1f, -.13f}, {-.2f, -.15f}});
    At(middle + Vec3(0, -.06f, .25f), Solid(body, {.06f, .015f, .03f}), label);
    At(middle + Vec3(0, .34f, .27f), Hoop({.1f, .14f}, .025f, 16), main_);
    Link(Handle(.6f, middle.y + .62f, 0), .2f, main_);
  }

  // A clear bag with water in it, or so it seems.
  void WithFish(Vec3 middle, float wide, float high, float deep) {
    Fabric clear = Plain("vinyl", order_.secondColour.WithAlpha(.34f));
    clear.isSheer = true;
    At(middle, Solid(RoundedBox({}, {wide, high}, .2f), {deep, .08f, .06f}), clear);
    const Fabric orange = Plain("satin", order_.mainColour);
    At(middle + Vec3(-.06f, -.06f, 0),
       Solid(Drawn({{-.42f, .02f}, {-.2f, .2f}, {.1f, .18f}, {.3f, .05f}, {.3f, -.05f}, {.1f, -.16f}, {-.2f, -.18f}}), {.05f, .02f, .06f}),
       orange);
    At(middle + Vec3(.4f, -.06f, 0),
       Solid(Drawn({{-.18f, 0}, {.12f, .24f}, {.2f, .2f}, {.12f, 0}, {.2f, -.2f}, {.12f, -.24f}}), {.04f, .015f}), orange);
    At(middle + Vec3(-.1f, .13f, 0), Solid(Drawn({{-.14f, 0}, {0, .13f}, {.2f, .1f}, {.14f, 0}}), {.04f, .015f}), orange);
    for (const float side : {1.f, -1.f}) At(middle + Vec3(-.33f, 0, side * .075f), Ball(.028f, 8), Plain("satin", ColourOf("#17161A")));
    At(middle + Vec3(0, high / 2, 0), Solid(RoundedBox({}, {wide * 1.01f, .14f}, .05f), {deep * 1.08f, .03f}), orange);
    strap_ = orange;
    ShortStrap(wide * .47f, middle.y + high / 2);
  }

  void Satchel() {
    const float wide = 2.3f * size_, high = 1.6f * size_, top = -.85f, deep = .68f * size_;
    const Vec3 middle(0, top - high / 2, 0), front(0, 0, deep / 2);
    At(middle, Solid(RoundedBox({}, {wide, high}, .14f), {deep, .05f}), main_);
    const float reach = order_.Has("buckles") ? .66f : .5f;  // of the flap
    At(middle + front + Vec3(0, high * (.5f - reach / 2), .02f), Solid(RoundedBox({}, {wide * 1.01f, high * reach}, .17f), {.07f, .025f}),
       main_);
    if (order_.Has("buckles")) AddBuckles(middle + front, wide, high);
    else AddLock(middle + front + Vec3(0, high * (.5f - reach) + .05f, .06f));
    const Path path = Curved({{-.5f, top - .02f, 0}, {-.5f, top + .3f, 0}, {-.36f, -.1f, 0}, {0, 0, 0}, {.36f, -.1f, 0},
                              {.5f, top + .3f, 0}, {.5f, top - .02f, 0}},
                             7);
    Add(Wire(path, .055f), strap_);
    for (const float side : {1.f, -1.f}) At({side * .5f, top + .02f, 0}, Solid(RoundedBox({}, {.2f, .08f}, .02f), {.2f, .02f}), Gold());
  }
  void AddBuckles(Vec3 front, float wide, float high) {
    for (const float side : {1.f, -1.f}) {
      const Vec3 at = front + Vec3(side * wide * .27f, 0, .07f);
      At(at + Vec3(0, high * .04f, 0), Solid(RoundedBox({}, {.2f, high * .88f}, .04f), {.05f, .015f}),
         Plain("leather", order_.mainColour * Color{.72f, .7f, .68f, 1}));
      At(at - Vec3(0, high * .17f, -.035f), Placed(Hoop({.15f, .12f}, .028f, 12), {}, {}), Gold());
      At(at - Vec3(0, high * .17f, -.05f), Solid(RoundedBox({}, {.03f, .2f}, .01f), {.03f, .008f}), Gold());
    }
  }
  void AddLock(Vec3 at) {
    At(at, Solid(RoundedBox({}, {.42f, .34f}, .06f), {.08f, .02f}), Gold());
    At(at + Vec3(0, -.02f, .045f), Solid(Circle(.05f), {.03f, .01f}), Plain("leather", ColourOf("#2B2118")));
    At(at + Vec3(0, -.07f, .045f), Solid(RoundedBox({}, {.035f, .09f}, .01f), {.028f, .01f}), Plain("leather", ColourOf("#2B2118")));
  }
};

}  // namespace

Garment MakeFlapBag(const DressForm& form, const Order& order) { return FlapBag(form, order).Make(); }
