#include "wardrobe/garments/Bags.h"

#include "wardrobe/garments/Bodice.h"

namespace {

// Of leather where the bag is, or has no name for such a thing.
Fabric StrapFabric(const Order& order) {
  const bool isOwn = order.fabric == "canvas" || order.fabric == "straw" || order.fabric == "nylon";
  const Color second = order.secondColour;
  const bool isClasp = order.fabric == "leather" && second.r > second.b * 1.6f && second.g > .6f;  // gold
  const Color colour = isClasp ? order.mainColour : second;
  return Plain(isOwn ? order.fabric : "leather", colour);
}

}  // namespace

BagBench::BagBench(const DressForm& form, const Order& order)
    : form_(form),
      order_(order),
      size_(order.length == "large"   ? 1.22f
            : order.length == "small" ? .8f
                                      : 1),
      main_(MainFabric(order)),
      strap_(StrapFabric(order)) {
  if (order.fabric == "leather") main_.size = strap_.size = 1;  // the grain of small skins
}

Garment BagBench::Finished() { return CarriedBy("Bag", Quaternion::FromAxis({0, 1, 0}, 48)); }

Garment BagBench::InHand() {
  const auto joint = [&](const char* name) { return form_.Wearer().Joint(name); };
  const Vec3 thumb = joint("finger2-1.L") - joint("finger5-1.L"), fingers = joint("finger3-1.L") - joint("wrist.L");
  return CarriedBy("Bip01 L Hand", Quaternion::Looking(thumb, -fingers));
}

Garment BagBench::CarriedBy(std::string_view bone, const Quaternion& turn) {
  for (Piece& piece : bag_.pieces) piece.surface = Placed(std::move(piece.surface), {}, turn);
  bag_.carriedBy = bone;
  return std::move(bag_);
}

void BagBench::Link(const Path& path, float link, const Fabric& fabric) {
  Add(Chain(path, link, link * .14f, [](Vec3) { return Vec3(0, 0, 1); }), fabric);
}

Path BagBench::Handle(float wide, float low, float z, float grip) {
  return Curved({{-wide, low, z}, {-wide * .96f, low * .55f, z * .8f}, {-grip, -.06f, z * .25f}, {0, 0, z * .2f}, {grip, -.06f, z * .25f},
                 {wide * .96f, low * .55f, z * .8f}, {wide, low, z}},
                7);
}

namespace {

// The one that is worn: a pouch on a strap around her waist.
Garment MakeBeltBag(const DressForm& form, const Order& order) {
  constexpr float Lift = .09f;  // as high as belts lie
  const float height = form.waist - .15f, wide = 1.9f, high = .95f;
  const Fabric cloth = MainFabric(order), metal = MakeFabric("metal", "plain", ColourOf("#AEB5BF"), {});
  Garment bag;
  bag.Add(Belt(form, height, Lift, .17f, nullptr, .025f), cloth);
  const auto pouch = [&](const Shape& outline, const Bulge& relief, Vec3 place) {  // it bends around her
    Surface part = Placed(Solid(outline, relief), place);
    for (Point& point : part.points) {
      const Ground::Spot spot = OnBelt(form, .45f + point.position.x * .5f, height, Lift + .2f);
      point.position = spot.position + spot.normal * point.position.z + Vec3(0, point.position.y, 0), point.skin = point.position,
      point.weights = spot.weights;
    }
    return part;
  };
  bag.Add(pouch(RoundedBox({}, {wide, high}, .36f), {.3f, .1f, .1f}, {0, -.12f, 0}), cloth);
  bag.Add(pouch(RoundedBox({}, {wide * .8f, high * .42f}, .16f), {.12f, .04f, .04f}, {0, -.3f, .24f}), cloth);
  bag.Add(pouch(RoundedBox({}, {wide * .78f, .05f}, .02f), {.06f, .015f}, {0, .1f, .24f}), metal);
  bag.Add(pouch(RoundedBox({}, {.06f, .2f}, .02f), {.05f, .015f}, {-wide * .36f, .03f, .27f}), metal);
  return bag;
}

Garment MakeBag(const DressForm& form, const Order& order) {
  static const std::map<std::string_view, Maker> makers = {{"tote", MakeOpenBag},     {"bucket", MakeOpenBag},   {"basket", MakeOpenBag},
                                                           {"baguette", MakeFlapBag}, {"shoulder", MakeFlapBag}, {"satchel", MakeFlapBag},
                                                           {"clutch", MakeClutch},    {"box", MakeBoxBag},       {"doctor", MakeBoxBag},
                                                           {"duffle", MakeBoxBag},    {"belt", MakeBeltBag},
                                                           {"suitcase", MakeOddBag},  {"cello", MakeOddBag},     {"reel", MakeOddBag},
                                                           {"scroll", MakeOddBag},    {"pincushion", MakeOddBag}, {"label", MakeOddBag},
                                                           {"bouquet", MakeBouquet}};
  return makers.at(order.cut)(form, order);
}

const Makes bags({6}, MakeBag);

}  // namespace
