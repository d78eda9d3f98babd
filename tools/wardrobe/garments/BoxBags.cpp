#include "wardrobe/garments/Bags.h"

namespace {

class BoxBag : BagBench {
 public:
  using BagBench::BagBench;

  Garment Make() {
    if (order_.cut == "box") Box();
    else if (order_.cut == "doctor") Doctor();
    else Duffle();
    return Finished();
  }

 private:
  void Box() {
    if (order_.Has("radio")) return Radio();
    if (order_.fabric == "leather") return Hatbox();
    if (order_.fabric == "brocade") return TeaCaddy();
    Stand();
  }
  void Radio() {
    const float wide = 2.5f * size_, high = 1.35f * size_, deep = .6f * size_, top = -.8f;
    const Vec3 middle(0, top - high / 2, 0), front = middle + Vec3(0, 0, deep / 2);
    const Fabric dark = Plain("vinyl", order_.secondColour), silver = Silver();
    At(middle, Solid(RoundedBox({}, {wide, high}, .12f), {deep, .05f}), main_);
    for (const float side : {1.f, -1.f}) {
      const Vec3 speaker = front + Vec3(side * wide * .31f, -high * .08f, 0);
      At(speaker, Solid(Circle(.42f * size_), {.07f, .02f}), dark);
      for (const float r : {.42f, .27f, .13f}) At(speaker + Vec3(0, 0, .035f), Hoop({r * size_, r * size_}, .02f), silver);
    }
    At(front + Vec3(0, -high * .14f, 0), Solid(RoundedBox({}, {wide * .2f, high * .42f}, .04f), {.06f, .015f}), silver);
    At(front + Vec3(0, -high * .12f, .02f), Solid(RoundedBox({}, {wide * .16f, high * .22f}, .03f), {.06f, .01f}), dark);
    At(front + Vec3(0, high * .35f, 0), Solid(RoundedBox({}, {wide * .84f, high * .12f}, .03f), {.06f, .015f}), dark);
    for (const float x : Steps(-.3f, .3f, 5)) At(front + Vec3(x * wide, high * .35f, .04f), Solid(Circle(.045f), {.06f, .015f}), silver);
    Add(Wire(Curved({{-wide * .42f, top - .1f, 0}, {-wide * .42f, -.3f, 0}, {-wide * .34f, -.03f, 0}, {0, 0, 0}, {wide * .34f, -.03f, 0},
                     {wide * .42f, -.3f, 0}, {wide * .42f, top - .1f, 0}},
                    7),
             .06f),
        dark);
    Add(Wire({{wide * .46f, top - .05f, -deep * .3f}, {wide * .68f, top + .75f, -deep * .3f}}, .02f), silver);
    At({wide * .68f, top + .78f, -deep * .3f}, Ball(.04f, 8), silver);
  }
  void Hatbox() {
    const float r = 1.12f * size_, top = -1.05f, low = top - 1.15f * size_;
    const Shape round = Ellipse({}, {r, r * .9f});
    const Fabric white = Plain("satin", order_.secondColour),
                 stripes = MakeFabric(order_.fabric, "upright stripes", order_.mainColour, order_.secondColour);
    Add(Stacked(round, {{low, {.001f, .001f}}, {low, {.96f, .96f}}, {low + .03f}, {top - .1f}}), stripes);
    Add(Stacked(round, {{top - .32f, {1.005f, 1.005f}},
                        {top - .32f, {1.04f, 1.04f}},
                        {top - .03f, {1.04f, 1.04f}},
                        {top, {1.01f, 1.01f}},
                        {top + .01f, {.5f, .5f}},
                        {top + .01f, {.001f, .001f}}}),
        Plain("leather", order_.mainColour));
    At({0, top - .3f, 0}, Stacked(round, {{-.03f, {1.03f, 1.03f}}, {0, {1.06f, 1.06f}}, {.03f, {1.03f, 1.03f}}}), white);
    Add(Wire(Handle(r * 1.02f, top - .2f, 0), .035f), white);
    for (const float side : {1.f, -1.f}) At({side * r * 1.04f, top - .2f, 0}, Ball(.075f), Gold());
  }
  void TeaCaddy() {
    const float wide = 1.5f * size_, high = 1.75f * size_, deep = 1.1f * size_, top = -1.05f, low = top - high;
    const Shape foot = RoundedBox({}, {wide, deep}, .1f);
    Add(Stacked(foot, {{low, {.001f, .001f}}, {low, {.95f, .95f}}, {low + .04f}, {top - .35f}}), main_);
    Add(Stacked(foot, {{top - .38f, {1, 1}},
                       {top - .38f, {1.05f, 1.05f}},
                       {top - .1f, {1.05f, 1.05f}},
                       {top - .03f, {1, 1}},
                       {top + .04f, {.7f, .7f}},
                       {top + .06f, {.001f, .001f}}}),
        main_);
    for (const float y : {low + .05f, top - .38f})
      At({0, y, 0}, Stacked(foot, {{-.04f}, {-.03f, {1.06f, 1.07f}}, {.03f, {1.06f, 1.07f}}, {.04f}}), Gold());
    Add(Wire(Handle(wide * .42f, top, 0), .04f), Gold());
    At({0, top - .4f, deep / 2 + .06f}, Solid(Circle(.12f), {.05f, .02f, .02f}), Gold());
    HangTassel({0, top - .48f, deep / 2 + .1f}, .62f);
  }
  void HangTassel(Vec3 at, float length) {
    At(at, Turned({{.001f, .02f}, {.05f, 0}, {.06f, -.07f}, {.04f, -.1f}, {.075f, -.16f}, {.095f, -length}, {.001f, -length}}, 12),
       Plain("silk", order_.secondColour));
  }
  // With an awning over its counter.
  void Stand() {
    const float wide = 2 * size_, high = 1.5f * size_, deep = .8f * size_, top = -1, low = top - high;
    const Fabric white = Plain("canvas", order_.secondColour);
    Add(Stacked(RoundedBox({}, {wide, deep}, .08f),
                {{low, {.001f, .001f}}, {low, {.96f, .96f}}, {low + .04f}, {top - .02f}, {top, {.96f, .96f}}, {top, {.001f, .001f}}}),
        main_);
    for (int i = 0; i < 8; ++i) {
      const float x = (float(i) - 3.5f) * wide * .135f;
      const Shape scallop =
          Drawn({{-wide * .0675f, .3f}, {wide * .0675f, .3f}, {wide * .0675f, -.04f}, {0, -.14f}, {-wide * .0675f, -.04f}});
      At({x, top - .3f, deep / 2 + .07f}, Solid(scallop, {.05f, .015f}), i % 2 == 0 ? white : Plain("canvas", ColourOf("#F0A92B")));
    }
    At({0, top - .95f * size_, deep / 2 + .02f}, Solid(Ellipse({}, {.3f, .24f}), {.07f, .02f, .05f}), Plain("satin", ColourOf("#FFE36B")));
    Add(Wire(Handle(wide * .4f, top, 0), .05f), white);
  }

  void Doctor() {
    const float wide = 2.6f * size_, high = 1.5f * size_, deep = .95f * size_, top = -1, low = top - high;
    const Vec3 middle(0, top - high / 2, 0);
    Add(Stacked(RoundedBox({}, {wide, deep}, .16f), {{low, {.001f, .001f}},
                                                     {low, {.94f, .9f}},
                                                     {low + .05f, {.99f, .98f}},
                                                     {low + .15f},
                                                     {Lerp(low, top, .45f), {1, 1.04f}},
                                                     {Lerp(low, top, .72f), {.97f, .86f}},
                                                     {top - .08f, {.93f, .42f}},
                                                     {top, {.9f, .3f}},
                                                     {top, {.001f, .001f}}}),
        main_);
    At({0, top, 0}, Solid(RoundedBox({}, {wide * .95f, .16f}, .06f), {.34f * size_, .04f}), Gold());
    At({0, top - .02f, deep * .2f},
       Turned({{.001f, .15f}, {.07f, .14f}, {.095f, .06f}, {.12f, -.14f}, {.135f, -.15f}, {.13f, -.18f}, {.001f, -.18f}}, 16), Gold());
    for (const float side : {1.f, -1.f}) {
      Add(Wire(Handle(.55f, top + .05f, side * .2f), .055f), strap_);
      for (const float x : {.55f, -.55f}) At({x, top + .08f, side * .2f}, Hoop({.07f, .07f}, .022f, 12), Gold());
    }
  }

  void Duffle() {
    const float half = 1.55f * size_, r = .72f * size_, top = -1.05f;
    const Vec3 middle(0, top - r, 0);
    const Quaternion lying = Quaternion::FromAxis({0, 0, 1}, -90);
    const auto turned = [&](const std::vector<Vec2>& profile, const Fabric& fabric, float x) {
      At(middle + Vec3(x, 0, 0), Placed(Turned(profile, 28), {}, lying), fabric);
    };
    turned({{.001f, -half}, {r * .8f, -half}, {r * .97f, -half + .05f}, {r, -half + .16f}, {r * 1.03f, 0}, {r, half - .16f},
            {r * .97f, half - .05f}, {r * .8f, half}, {.001f, half}},
           main_, 0);
    for (const float side : {1.f, -1.f}) {
      turned({{r * .99f, -.08f}, {r * 1.05f, -.07f}, {r * 1.05f, .07f}, {r * .99f, .08f}}, strap_, side * half * .42f);
      turned({{r * .9f, -.04f}, {r * 1.02f, -.03f}, {r * 1.02f, .03f}, {r * .9f, .04f}}, strap_, side * (half - .04f));
      Add(Wire(Handle(half * .42f, top - .1f, side * r * .55f), .055f), strap_);
    }
    At({0, top + .01f, 0}, Solid(RoundedBox({}, {half * 1.8f, .05f}, .02f), {.07f, .015f}), Gold());
    At({half * .42f, middle.y + .1f, r * 1.05f}, Solid(RoundedBox({}, {.26f, .4f}, .06f), {.05f, .015f}), strap_);
  }
};

}  // namespace

Garment MakeBoxBag(const DressForm& form, const Order& order) { return BoxBag(form, order).Make(); }
