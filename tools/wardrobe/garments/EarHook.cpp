#include "wardrobe/garments/EarHook.h"

namespace {

// The lowest point of her left ear.
Vec3 EarLobe(const Figure& figure) {
  Vec3 lowest(0, 99, 0);
  for (std::size_t i = 0; i < HumanData::SkinPoints; ++i) {
    const Vec3 neutral = figure.Data().base[i], place = figure.Points()[i];
    if (neutral.x > .69f && neutral.y > 6.8f && neutral.y < 7.7f && neutral.z < .5f && place.y < lowest.y) lowest = place;
  }
  return lowest;
}

}  // namespace

EarHook::EarHook(const DressForm& form, const Order& order)
    : form_(form), order_(order), main_(MainFabric(order)), second_(Plain(order.fabric, order.secondColour)),
      lobe_(EarLobe(form.Wearer()) + Vec3(.02f, .06f, .04f)) {}

Surface EarHook::Worn(Surface thing, Vec3 place, Side side) const {
  static const Quaternion turn = Quaternion::FromAxis({0, 1, 0}, 24);  // to be seen from the front, and a little from the side
  Surface left = Moving(Placed(Placed(std::move(thing), place), lobe_, turn), OnlyBone("Bip01 Head"));
  if (side == Side::Left) return left;
  Surface pair = AsPair(left);
  return side == Side::Both ? pair : pair.Cut([](const Point& p) { return -p.position.x; });
}

void EarHook::Add(Piece piece) {
  piece.root = [behind = lobe_ + Vec3(-.1f, .2f, -.4f)](Vec3 place) { return behind * Vec3(std::copysign(1.f, place.x), 1, 1); };
  pair_.pieces.push_back(std::move(piece));
}

void EarHook::Hang(Surface thing, Vec3 place, const Fabric& fabric, Side side) {
  Add({Worn(std::move(thing), place, side), fabric});
}

void EarHook::HangGem(Surface thing, Vec3 place, const Fabric& fabric) {
  Add(Faceted(Worn(std::move(thing), place, Side::Both), fabric));
}

void EarHook::Wire(const Path& path, float radius, const Fabric& fabric, Side side) {
  Hang(Cord(form_, path, radius, 6, {.weights = Weights()}), {}, fabric, side);
}

void EarHook::Hook(const Fabric& metal, Side side) { Hang(Hoop({.05f, .07f}, .014f, 20), {0, -.03f, 0}, metal, side); }
