#include "wardrobe/garments/TrouserDetails.h"

#include "wardrobe/cloth/Ground.h"

namespace {

constexpr int Sleepwear = 28;

class Details {
 public:
  Details(const DressForm& form, const Order& order, const Surface& cloth, float rise, float hem)
      : form_(form),
        order_(order),
        rise_(rise),
        hem_(hem),
        hips_(form, cloth.Cut([&](const Point& p) { return p.position.y - form.crotch + .6f; })),
        fabric_(MainFabric(order)),
        thread_(Thread()),
        metal_(MakeFabric("metal", "plain", ColourOf("#B98A4A"), ColourOf("#8A6230"))) {
    for (const float side : {1.f, -1.f}) {
      const auto axis = [&form, side](float y) { return Vec3(form.LegAxis(std::min(y, form.hip.y)).x * side, y, .4f); };
      legs_.emplace_back(cloth.Cut([&](const Point& p) { return p.position.x * side; }), axis);
    }
  }

  Garment Make() {
    const bool isCasual = order_.fabric == "denim" || order_.fabric == "corduroy" || order_.cut == "cargo" || order_.cut == "utility";
    static constexpr std::string_view soft[] = {"leggings", "running", "jogger", "harem", "bloomer", "briefs"};
    const bool isSoft = order_.category == Sleepwear || std::ranges::count(soft, order_.cut) > 0;
    if (isCasual) Jeans();
    else if (order_.Has("sailor buttons")) SailorFront();
    else if (!isSoft && !order_.Has("drawstring")) Tailored();
    if (order_.cut == "cargo") ThighPockets();
    if (order_.cut == "running" || order_.Has("side stripes")) SideStripes();
    if (order_.Has("silver zips")) Zips();
    const bool hidesCreases = order_.pattern == "tartan";
    if ((order_.cut == "tailored" && !hidesCreases) || order_.Has("crease")) Creases();
    return std::move(made_);
  }

 private:
  Fabric Thread() const {
    const bool isBlue = order_.fabric == "denim" && order_.mainColour.b > order_.mainColour.r * 1.15f;
    const Color colour = isBlue ? ColourOf("#C88B3E") : order_.secondColour;
    return Plain("cotton", colour);
  }

  // To the hem, wherever that lies there.
  Ground::Line Down(const Ground& leg, float angle, float from, int count) const {
    return Upright(angle, from, leg.At({angle, hem_}).position.y + .05f, count);
  }

  void Stitch(const Ground& ground, const Ground::Line& line) { made_.Add(ground.Seam(line, .011f, .02f), thread_); }

  void Jeans() {
    Stitch(hips_, Curved(Ground::Line{{.17f, rise_}, {.17f, rise_ - 1}, {.12f, rise_ - 1.3f}, {.01f, rise_ - 1.45f}}));  // the fly
    Stitch(hips_, Upright(.01f, rise_, form_.crotch + .3f, 14));
    for (const float side : {1.f, -1.f}) {
      for (const float apart : {0.f, .07f})
        Stitch(hips_, Curved(Ground::Line{{side * .47f, rise_}, {side * .56f, rise_ - .35f - apart}, {side * .86f, rise_ - .6f - apart},
                                          {side * 1.4f, rise_ - .64f - apart}}));
      BackPocket(Pi - side * .5f);
      const Ground& leg = legs_[side > 0 ? 0 : 1];
      const Ground::Line seam = Down(leg, side * Pi / 2, rise_ - .05f, 40);
      Stitch(leg, seam);
    }
    made_.Add(hips_.Button({0, rise_ + .13f}, .075f, .07f), metal_);
    for (const float angle : {.5f, -.5f, 1.45f, -1.45f, 2.5f, -2.5f})
      made_.Add(hips_.Strap({{angle, rise_ + .28f}, {angle, rise_ + .1f}, {angle, rise_ - .08f}}, .07f, .065f), fabric_);
  }

  void BackPocket(float middle) {
    const auto place = [=, this](float across, float up) -> Vec2 {
      const float point = .14f * (1 - std::abs(across * 2 - 1)) * (1 - up);
      return {middle + (across - .5f) * (.5f + .06f * up), rise_ - 1.62f + up * .82f - point};
    };
    made_.Add(hips_.Patch(place, 7, 7, .045f), fabric_);
    Ground::Line rim;
    for (const Vec2 at :
         {Vec2(.06f, 1), Vec2(.06f, .5f), Vec2(.06f, .06f), Vec2(.5f, .06f), Vec2(.94f, .06f), Vec2(.94f, .5f), Vec2(.94f, 1)})
      rim.push_back(place(at.x, at.y));
    made_.Add(hips_.Seam(rim, .013f, .055f), thread_);
    made_.Add(hips_.Seam(Curved(Ground::Line{place(.06f, .62f), place(.3f, .5f), place(.5f, .66f), place(.7f, .5f), place(.94f, .62f)}, 4),
                         .013f, .055f),
              thread_);
  }

  void Tailored() {
    made_.Add(hips_.Seam(Curved(Ground::Line{{.1f, rise_}, {.1f, rise_ - 1}, {.01f, rise_ - 1.3f}}), .014f), fabric_);
    made_.Add(hips_.Button({.03f, rise_ + .12f}, .05f, .06f), Plain("satin", order_.secondColour));
    for (const float side : {1.f, -1.f})
      made_.Add(hips_.Strap({{side * .98f, rise_ - .02f}, {side * 1.12f, rise_ - .5f}, {side * 1.25f, rise_ - 1}}, .07f, .022f), fabric_);
  }

  // A broad flap that is buttoned on both sides.
  void SailorFront() {
    for (const float side : {1.f, -1.f}) {
      Stitch(hips_, {{side * .62f, rise_}, {side * .6f, rise_ - .5f}, {side * .56f, rise_ - 1.05f}});
      for (const float y : Steps(rise_ - .1f, rise_ - .95f, 4)) made_.Add(hips_.Button({side * .5f, y}, .075f, .05f), TrimFabric(order_));
    }
    Stitch(hips_, {{-.56f, rise_ - 1.05f}, {-.2f, rise_ - 1.07f}, {.2f, rise_ - 1.07f}, {.56f, rise_ - 1.05f}});
  }

  void Creases() {
    for (const Ground& leg : legs_)
      for (const float side : {0.f, Pi}) {
        const Ground::Line line = Down(leg, side, form_.crotch + .9f, 30);
        made_.Add(leg.Seam(line, .03f), Pressed());
      }
  }
  Fabric Pressed() const {  // black cloth shows its creases only where it shines
    const Color main = order_.mainColour;
    return main.g > .14f ? fabric_ : MakeFabric("satin", "plain", Lerp(main, ColourOf("#8A8894"), .35f), {});
  }

  // On the hips, and from the ankles up.
  void Zips() {
    const Fabric silver = MakeFabric("metal", "plain", order_.secondColour, {});
    for (const float side : {1.f, -1.f})
      made_.Add(hips_.Strap({{side * .5f, rise_ - .5f}, {side * .8f, rise_ - .7f}, {side * 1.1f, rise_ - .85f}}, .08f, .03f), silver);
    for (std::size_t i = 0; i < 2; ++i) {
      const float side = i == 0 ? .5f : -.5f;
      made_.Add(legs_[i].Strap({{side, hem_ + .05f}, {side, hem_ + .9f}, {side, hem_ + 1.8f}}, .08f, .012f), silver);
    }
  }

  void ThighPockets() {
    for (std::size_t i = 0; i < 2; ++i) {
      const float middle = i == 0 ? Pi / 2 - .12f : .12f - Pi / 2, top = form_.crotch - 1.35f;
      for (const float drop : {0.f, 2.9f}) {  // on thigh and calf
        if (top - drop < hem_ + 1.8f) continue;
        const auto bag = [=](float across, float up) -> Vec2 { return {middle + (across - .5f) * 1.05f, top - drop - 1.15f + up * 1.15f}; };
        const auto flap = [=](float across, float up) -> Vec2 { return {middle + (across - .5f) * 1.15f, top - drop - .3f + up * .42f}; };
        made_.Add(legs_[i].Patch(bag, 8, 8, .07f), fabric_);
        made_.Add(legs_[i].Patch(flap, 8, 5, .1f), fabric_);
        made_.Add(legs_[i].Button({middle, top - drop - .18f}, .05f, .13f), TrimFabric(order_));
      }
    }
  }

  void SideStripes() {
    for (std::size_t i = 0; i < 2; ++i) {
      const Ground::Line line = Down(legs_[i], i == 0 ? 1.2f : -1.2f, rise_, 44);  // to be seen from the front
      const bool isCheckered = order_.Has("checkered");
      const Fabric stripe = isCheckered ? MakeFabric("cotton", "checkerboard", order_.secondColour, ColourOf("#FBF6E6"))
                                        : Plain(order_.fabric, order_.secondColour);
      made_.Add(legs_[i].Strap(line, isCheckered ? .38f : .22f, order_.cut == "leggings" ? .02f : .035f), stripe);
    }
  }

  const DressForm& form_;
  const Order& order_;
  const float rise_, hem_;
  const Ground hips_;
  std::vector<Ground> legs_;  // her left one first
  const Fabric fabric_, thread_, metal_;
  Garment made_;
};

}  // namespace

Garment TrouserDetails(const DressForm& form, const Order& order, const Surface& cloth, float rise, float hem) {
  return Details(form, order, cloth, rise, hem).Make();
}

Garment Drawstring(const DressForm& form, const Surface& cloth, float height, const Fabric& fabric) {
  const Ground ground(form, cloth);
  Garment bow;
  for (const float side : {1.f, -1.f}) {
    const Ground::Line loop = {{0, height}, {side * .2f, height + .1f}, {side * .34f, height - .02f}, {side * .2f, height - .1f},
                               {0, height}};
    bow.Add(ground.Seam(Curved(loop, 5), .025f, .05f), fabric);
    bow.Add(ground.Seam(Curved(Ground::Line{{0, height}, {side * .09f, height - .4f}, {side * .14f, height - .95f}}, 5), .025f, .04f),
            fabric);
  }
  return bow;
}
