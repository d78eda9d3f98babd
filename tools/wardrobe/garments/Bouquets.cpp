#include "wardrobe/garments/Bags.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

// Peonies on long stems, tied with a ribbon where the hand holds them, and pointing ahead.
class Bouquet : BagBench {
 public:
  using BagBench::BagBench;

  Garment Make() {
    AddFlower({0, 0, 1.62f}, 1.15f, true);
    for (int i = 0; i < 6; ++i) {
      const float angle = float(i) * Pi / 3;
      AddFlower({std::sin(angle) * .56f, std::cos(angle) * .56f, 1.32f}, 1, i % 2 == 0);
      AddLeaf(angle + .4f);
    }
    AddRibbon();
    return InHand();
  }

 private:
  void AddFlower(Vec3 place, float size, bool isMain) {
    auto [outer, inner] = Peony(size);
    const Quaternion turn = Quaternion::Looking(Unit(place - Vec3(0, 0, .5f)));
    const Fabric other = Plain("silk", order_.secondColour);
    At(place, Placed(std::move(outer), {}, turn), isMain ? main_ : other);
    At(place, Placed(std::move(inner), {}, turn), isMain ? other : main_);
    Add(Wire(Curved({{place.x * -.25f, place.y * -.25f, -.7f}, {0, 0, 0}, place * Vec3(.5f, .5f, .6f), place}, 5), .022f), Green());
  }

  void AddLeaf(float angle) {
    const Vec3 out(std::sin(angle), std::cos(angle), 0);
    const Surface leaf = Solid(Drawn({{0, 0}, {.17f, .35f}, {.12f, .75f}, {0, 1}, {-.12f, .75f}, {-.17f, .35f}}), {.02f, .006f, .02f});
    At(out * .2f + Vec3(0, 0, .62f), Placed(leaf, {}, Quaternion::Looking(Unit(Vec3(0, 0, 1) - out * .55f), Unit(out + Vec3(0, 0, .55f)))),
       Green());
  }

  void AddRibbon() {
    const Quaternion ahead = Quaternion::FromAxis({1, 0, 0}, 90);
    const Fabric satin = Plain("satin", order_.secondColour);
    Add(Placed(Turned({{.001f, .45f}, {.13f, .44f}, {.1f, 0}, {.13f, -.34f}, {.001f, -.35f}}), {}, ahead), satin);
    Add(Bow({{0, -.08f, .4f}, {0, -.25f, 1}, Weights()}, .5f, .7f), satin);
  }

  static const Fabric& Green() {
    static const Fabric green = Plain("satin", ColourOf("#5F8457"));
    return green;
  }
};

}  // namespace

Garment MakeBouquet(const DressForm& form, const Order& order) { return Bouquet(form, order).Make(); }
