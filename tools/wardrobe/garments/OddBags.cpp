#include "wardrobe/cloth/Badges.h"
#include "wardrobe/garments/Bags.h"

namespace {

// Bags that were something else before.
class OddBag : BagBench {
 public:
  using BagBench::BagBench;

  Garment Make() {
    using Step = void (OddBag::*)();
    static const std::map<std::string_view, Step> steps = {
        {"suitcase", &OddBag::Suitcase}, {"cello", &OddBag::Cello},           {"reel", &OddBag::Reel},
        {"scroll", &OddBag::Scroll},     {"pincushion", &OddBag::Pincushion}, {"label", &OddBag::Labelled}};
    (this->*steps.at(order_.cut))();
    return Finished();
  }

 private:
  Fabric Second(std::string_view fabric) const { return Plain(fabric, order_.secondColour); }

  void Suitcase() {
    const float wide = 3 * size_, high = 1.95f * size_, deep = .8f * size_, top = -.75f;
    const Vec3 middle(0, top - high / 2, 0);
    const Fabric leather = Second("leather");
    At(middle, Solid(RoundedBox({}, {wide, high}, .14f), {deep, .05f}), main_);
    At(middle, Solid(RoundedBox({}, {wide + .04f, high + .04f}, .15f), {.06f, .02f}), Gold());  // where it opens
    for (const Vec2 corner : {Vec2(1, 1), Vec2(1, -1), Vec2(-1, 1), Vec2(-1, -1)})
      At(middle + Vec3(corner.x * (wide / 2 - .2f), corner.y * (high / 2 - .2f), 0),
         Solid(RoundedBox({}, {.46f, .46f}, .14f), {deep + .05f, .03f}), leather);
    for (const float side : {1.f, -1.f}) {
      At(middle + Vec3(side * wide * .24f, 0, 0), Solid(RoundedBox({}, {.2f, high + .03f}, .03f), {deep + .03f, .02f}), leather);
      At(middle + Vec3(side * wide * .24f, high / 2 - .36f, deep / 2 + .03f), Solid(RoundedBox({}, {.26f, .2f}, .04f), {.06f, .02f}),
         Gold());
    }
    Add(Wire(Handle(.5f, top, 0), .075f), leather);
    At(middle + Vec3(.02f, -.05f, deep / 2 + .012f), Placed(Plate({.85f, .58f}), {}, Quaternion::FromAxis({0, 0, 1}, 9)),
       Sign("SHOES", ColourOf("#B3272F"), ColourOf("#F8EED8"), .68f));
    At(middle + Vec3(-wide * .37f, high * .2f, deep / 2 + .01f), Solid(Circle(.24f), {.02f, .005f}), Plain("cotton", ColourOf("#EFB23C")));
    At(middle + Vec3(wide * .38f, -high * .18f, deep / 2 + .01f), Solid(Star({}, .26f), {.02f, .005f}),
       Plain("cotton", ColourOf("#F8EED8")));
  }

  void Cello() {  // upright, as its owner would wish
    const Shape half = {{0, .02f},      {.24f, 0},      {.27f, -.5f},   {.3f, -1.15f},  {.62f, -1.4f}, {.86f, -1.85f}, {.82f, -2.3f},
                        {.66f, -2.65f}, {.78f, -3.05f}, {1.08f, -3.5f}, {1.1f, -4.05f}, {.8f, -4.5f},  {0, -4.62f}};
    Shape outline;
    for (const Vec2 p : half) outline.push_back(p);
    for (std::size_t i = half.size() - 1; i-- > 1;) outline.push_back({-half[i].x, half[i].y});
    const Vec3 place(0, -.5f, 0);
    const Shape whole = Drawn(outline);
    At(place, Solid(whole, {.72f, .1f, .1f}), main_);
    Path rim;
    for (const Vec2 p : whole) rim.push_back({p.x * 1.015f, p.y, 0});
    At(place, Cord(form_, rim, .045f, 6, {.isClosed = true, .weights = Weights()}), Gold());
    for (const Vec2 latch : {Vec2(.88f, -1.9f), Vec2(1.1f, -3.8f), Vec2(-.88f, -1.9f), Vec2(-1.1f, -3.8f)})
      At(place + Vec3(latch.x, latch.y, 0), Solid(RoundedBox({}, {.16f, .3f}, .04f), {.4f, .03f}), Gold());
    for (const float side : {1.f, -1.f}) {  // the shape of its voice
      const Path curl = Curved({{side * .26f, -2.35f, .5f},
                                {side * .4f, -2.45f, .5f},
                                {side * .3f, -2.75f, .5f},
                                {side * .44f, -3.05f, .5f},
                                {side * .3f, -3.15f, .5f}},
                               5);
      At(place, Wire(curl, .03f), Gold());
    }
    Add(Wire(Handle(.2f, -.52f, 0, .15f), .06f), strap_);
  }

  void Reel() {
    const float r = 1.18f * size_;
    const Vec3 middle(0, -.55f - r, 0);
    const Fabric film = Second("vinyl"), hole = Plain("vinyl", ColourOf("#2A2C33"));
    At(middle, Solid(Circle(r * .93f, 40), {.42f, .02f}), film);
    for (const float side : {1.f, -1.f}) {
      const Vec3 face = middle + Vec3(0, 0, side * .25f);
      At(face, Solid(Circle(r, 44), {.07f, .025f}), main_);
      for (int i = 0; i < 5; ++i) {
        const float angle = float(i) * 2 * Pi / 5 + Pi / 2;
        At(face + Vec3(std::cos(angle), std::sin(angle), 0) * (r * .58f), Solid(Circle(r * .25f, 22), {.085f, .01f}), hole);
      }
      At(face, Solid(Circle(r * .16f, 18), {.14f, .03f}), Gold());
    }
    Path strip;  // the end of the picture
    for (const float t : Steps(0, 1, 18))
      strip.push_back({r * .9f + .1f * std::sin(t * 5), -.5f - r - .2f - 1.9f * t, .04f * std::sin(t * 7)});
    Add(Band(form_, strip, {0, 0, 1}, .36f, .02f), film);
    Surface frames;
    for (std::size_t i = 1; i < strip.size(); i += 2)
      frames.Add(Placed(Solid(RoundedBox({}, {.2f, .14f}, .02f), {.07f, .005f}), strip[i], Quaternion::FromAxis({0, 1, 0}, 90)));
    Add(std::move(frames), Plain("cotton", ColourOf("#F3E9D2")));
    Add(Wire(Handle(r * .42f, middle.y + r * .94f, 0), .06f), strap_);
  }

  void Scroll() {  // rolled from both ends, with a seal
    const float half = 1.25f * size_, r = .34f * size_;
    const Vec3 middle(0, -.62f - r, 0);
    const Quaternion lying = Quaternion::FromAxis({0, 0, 1}, -90);
    At(middle,
       Placed(Turned({{.001f, -half + .1f},
                      {r * .25f, -half + .1f},
                      {r * .3f, -half},
                      {r * .6f, -half},
                      {r * .65f, -half + .06f},
                      {r * .92f, -half + .02f},
                      {r, -half},
                      {r, half},
                      {r * .92f, half - .02f},
                      {r * .65f, half - .06f},
                      {r * .6f, half},
                      {r * .3f, half},
                      {r * .25f, half - .1f},
                      {.001f, half - .1f}},
                     26),
              {}, lying),
       main_);
    const Surface ribbon = Turned({{r * .99f, -.12f}, {r * 1.05f, -.11f}, {r * 1.05f, .11f}, {r * .99f, .12f}}, 26);
    At(middle, Placed(ribbon, {}, lying), Second("satin"));
    At(middle + Vec3(0, 0, r * 1.05f), Solid(Circle(.22f, 18), {.08f, .03f, .03f}), Second("enamel"));
    At(middle + Vec3(0, 0, r * 1.05f + .07f), Solid(Star({}, .12f, 0, 5), {.04f, .01f}),
       Plain("enamel", order_.secondColour * Color{.7f, .7f, .7f, 1}));
    for (const float side : {.16f, -.13f})
      Add(Band(form_,
               {middle + Vec3(side * .4f, -.15f, r), middle + Vec3(side, -.55f, r * .9f), middle + Vec3(side * 1.5f, -.95f, r * .95f)},
               {1, 0, 0}, .15f, .012f),
          Second("satin"));
    Add(Wire(Handle(half * .5f, middle.y + r, 0), .035f), Second("satin"));
  }

  void Pincushion() {  // every workroom has this one
    const float r = 1 * size_;
    const Vec3 middle(0, -.95f - r * .78f, 0);
    constexpr int Parts = 8;
    Surface ball = Ball(r, 48);
    for (Point& point : ball.points) {
      const float angle = std::atan2(point.position.x, point.position.z), seam = std::abs(std::cos(angle * Parts / 2));
      point.position = point.position * (1 - .11f * std::pow(1 - seam, 3.f)) * Vec3(1, .78f, 1);
    }
    At(middle, std::move(ball), main_);
    const Fabric felt = Second("wool");
    for (int i = 0; i < 6; ++i) {
      const Quaternion turn = Quaternion::FromAxis({0, 1, 0}, float(i) * 60) * Quaternion::FromAxis({1, 0, 0}, 66);
      At(middle + Vec3(0, r * .83f, 0), Placed(Solid(Drawn({{0, 0}, {.15f, .22f}, {0, .72f}, {-.15f, .22f}}), {.04f, .015f}), {}, turn),
         felt);
    }
    const char* heads[] = {"#F6C33B", "#FBF6EA", "#2E86A0", "#F08FB0"};
    for (int i = 0; i < 13; ++i) {
      const float around = float(i) * 2.4f, up = .62f - .09f * float(i % 6);
      const Vec3 out = Unit({std::sin(around), up, std::cos(around)}), on = middle + out * Vec3(r, r * .78f, r) * .96f;
      Add(Wire({on, on + out * .34f}, .016f), Silver());
      At(on + out * .38f, Ball(.075f, 10), Plain("enamel", ColourOf(heads[i % 4])));
    }
    Add(Wire(Handle(r * .3f, middle.y + r * .76f, 0, .2f), .05f), felt);
  }

  void Labelled() {  // the name is larger than the bag needs
    const float wide = 2.3f * size_, high = 1.65f * size_, deep = .8f * size_, top = -1.1f, low = top - high;
    Add(Stacked(RoundedBox({}, {wide, deep}, .1f), {{low, {.001f, .001f}},
                                                    {low, {.97f, .95f}},
                                                    {low + .05f},
                                                    {Lerp(low, top, .5f), {.96f, .9f}},
                                                    {top - .04f, {.86f, .62f}},
                                                    {top, {.84f, .56f}},
                                                    {top, {.001f, .001f}}}),
        main_);
    At({0, top - .03f, 0},
       Stacked(RoundedBox({}, {wide * .86f, deep * .62f}, .06f), {{-.06f}, {-.05f, {1.02f, 1.05f}}, {.05f, {1.02f, 1.05f}}, {.06f}}),
       Gold());
    for (const float x : {-.07f, .07f}) At({x, top + .1f, 0}, Ball(.09f, 12), Gold());
    const Quaternion lean = Quaternion::FromAxis({1, 0, 0}, -4);
    At({0, low + high * .44f, deep * .5f - .005f}, Placed(Solid(RoundedBox({}, {1.56f, .8f}, .03f), {.03f, .01f}), {}, lean),
       Second("satin"));
    At({0, low + high * .44f, deep * .5f + .018f}, Placed(Plate({1.5f, .75f}), {}, lean),
       Sign("MINE", ColourOf("#8E1F33"), order_.secondColour, .5f));
    for (const float side : {1.f, -1.f}) Add(Wire(Handle(wide * .3f, top + .02f, side * deep * .22f), .055f), strap_);
  }
};

}  // namespace

Garment MakeOddBag(const DressForm& form, const Order& order) { return OddBag(form, order).Make(); }
