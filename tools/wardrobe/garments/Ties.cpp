#include "wardrobe/garments/Trims.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

class Ties {
 public:
  Ties(const Upper& upper, const DressForm& form, const Order& order)
      : upper_(upper), form_(form), order_(order), ground_(form, upper.cloth), fabric_(MainFabric(order)),
        second_(Plain("satin", order.secondColour)) {
    for (const Point& point : upper.cloth.points) low_ = std::min(low_, point.position.y);
  }

  Garment Make() {
    using Step = void (Ties::*)();
    static const std::pair<std::string_view, Step> steps[] = {
        {"bow at the back", &Ties::BackBow}, {"bow back", &Ties::BackBow}, {"pussy bow", &Ties::NeckBow},
        {"bow at the collar", &Ties::NeckBow}, {"ribbon tie", &Ties::RibbonTie}, {"scarf tie", &Ties::ScarfTie},
        {"tie front", &Ties::FrontTie}, {"side knot", &Ties::SideKnot}, {"knotted waist", &Ties::WaistKnot},
        {"tie shoulders", &Ties::ShoulderBows}, {"ribbon straps", &Ties::ShoulderBows}, {"tied neck", &Ties::NapeBow},
        {"narrow belt", &Ties::NarrowBelt}, {"rope belt", &Ties::RopeBelt}};
    for (const auto& [words, step] : steps)
      if (order_.Has(words)) (this->*step)();
    return std::move(made_);
  }

 private:
  void Tie(Vec2 place, float size, float tails, const Fabric& fabric) { made_.Add(Bow(ground_.At(place), size, tails), fabric); }

  void BackBow() {
    Tie({Pi, low_ + .25f}, 1.25f, 2, order_.Has("bow at") ? fabric_ : second_);
    made_.pieces.back().root = [knot = ground_.At({Pi, low_ + .25f}).position](Vec3) { return knot; };  // untied below a jacket
  }
  void NeckBow() { Tie({0, form_.neck - .62f}, order_.Has("pussy") ? .62f : .42f, order_.Has("pussy") ? 1.2f : .35f, second_); }
  void RibbonTie() { Tie({0, form_.neck - .6f}, .34f, .85f, second_); }
  void NapeBow() { Tie({Pi, form_.neck - .4f}, .4f, 1, fabric_); }
  void FrontTie() { Tie({0, low_ + .2f}, .5f, .5f, fabric_); }
  void SideKnot() { Tie({.85f, low_ + .2f}, .34f, 1, fabric_); }
  void WaistKnot() { Tie({.3f, low_ + .12f}, .5f, 1.2f, second_); }
  void ShoulderBows() {
    for (const float side : {1.f, -1.f}) {
      const Vec3 place(side * .8f, form_.shoulder.y + .45f, .1f);
      const auto [position, normal] = form_.OnBody(place, .05f);
      made_.Add(Bow({position, Unit(normal + Vec3(0, 0, 1.2f)), form_.WeightsNear(place)}, .4f, .5f),
                order_.Has("ribbon") ? second_ : fabric_);
    }
  }
  void ScarfTie() {
    for (const float side : {1.f, -1.f}) {
      const float end = form_.waist + (side > 0 ? .2f : -.3f);
      const Ground::Line down = {{0, form_.neck - .6f}, {side * .1f, form_.neck - 1.3f}, {side * .16f, form_.bust - .3f},
                                 {side * .12f, end}};
      made_.Add(ground_.Strap(Curved(down), .34f, .09f), second_);
    }
    made_.Add(ground_.Button({0, form_.neck - .62f}, .14f, .16f), second_);
  }

  void NarrowBelt() {
    made_.Add(Belt(form_, form_.waist, .015f, .16f, &upper_.cloth, .025f), second_);
    made_.Add(ground_.Button({0, form_.waist}, .1f, .07f), Gold());
  }
  void RopeBelt() {
    const Fabric rope = MakeFabric("straw", "plain", ColourOf("#D9BE8C"), {});
    made_.Add(Belt(form_, form_.waist, .02f, .1f, &upper_.cloth, .06f), rope);
    for (const float side : {.25f, .4f}) made_.Add(Tassel(ground_.At({side, form_.waist}, .05f), 1.5f, .05f), rope);
  }

  const Upper& upper_;
  const DressForm& form_;
  const Order& order_;
  const Ground ground_;
  const Fabric fabric_, second_;
  float low_ = 99;
  Garment made_;
};

}  // namespace

Garment TiesOf(const Upper& upper, const DressForm& form, const Order& order) { return Ties(upper, form, order).Make(); }
