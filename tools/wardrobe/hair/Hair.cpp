#include "wardrobe/hair/Hairdresser.h"

#include <ranges>

Hairdresser::Hairdresser(const DressForm& form, const Order& order)
    : order_(order), scalp_(form), loose_(scalp_), combed_(scalp_), hairline_(scalp_), high_(scalp_), pressed_(scalp_),
      thinPressed_(scalp_), coils_(scalp_), thinCoils_(scalp_), braids_(scalp_), metal_(scalp_) {}

namespace {

// The skin that has to be covered for hair at a place to be hidden.
struct Anchors {
  explicit Anchors(const Scalp& scalp)
      : crown(scalp.On({0, 1, 0}, 0)), brow(scalp.OnHead({0, 8.12f, 1.3f})), temple(scalp.OnHead({.6f, 7.85f, .6f})),
        nape(scalp.OnHead({0, 6.65f, -.5f})), throat(scalp.OnHead({0, 5.8f, .9f})) {}

  // What hangs before her face goes with her throat: hats and scarves leave it there, and only a hijab hides it. All that falls below
  // her head is tucked into a scarf with her nape.
  Vec3 Loose(Vec3 place) const {
    const bool isBeforeFace = place.z > temple.z + .45f * (temple.y - place.y) && place.y < brow.y - .6f * Square(place.x);
    return IsBelowHead(place) ? nape : isBeforeFace ? throat : place.y < nape.y + .6f ? nape : place;
  }
  // Plaits come out below a scarf.
  Vec3 Plait(Vec3 place) const { return IsBelowHead(place) ? throat : Loose(place); }
  // Scarves hide all of it, and hats what would stand through their brims.
  Vec3 Tail(Vec3 place) const { return place.y < nape.y ? nape : place + Vec3(0, .25f, 0); }
  Vec3 Pin(Vec3 place) const { return place.y > nape.y ? crown : Loose(place); }
  bool IsBelowHead(Vec3 place) const { return place.y < throat.y + .6f * std::abs(place.x); }

  Vec3 crown, brow, temple, nape, throat;
};

}  // namespace

Garment Hairdresser::Make() {
  Style();
  const bool hasTips = order_.pattern == "ombre" || Is({"layered", "side", "wolfcut"});
  const Color colour = order_.mainColour, tips = hasTips ? order_.secondColour : colour;
  const Anchors anchors(scalp_);
  const auto loose = [anchors](Vec3 place) { return anchors.Loose(place); };
  const auto onTop = [anchors](Vec3) { return anchors.crown; };  // under a hat there is none
  const auto hanging = [anchors, isTail = Is({"ponytail"}), isPlait = Is({"pigtails", "fishtail"})](Vec3 place) {
    return isTail ? anchors.Tail(place) : isPlait ? anchors.Plait(place) : anchors.Loose(place);
  };
  Garment garment{.presses = true};
  combed_.AddTo(garment, CombedHair(colour, colour), loose);
  hairline_.AddTo(garment, HairlineOf(colour), loose);
  high_.AddTo(garment, CombedHair(colour, colour), onTop);
  loose_.AddTo(garment, LooseHair(colour, tips), hanging);
  pressed_.AddTo(garment, Coils(colour, false), loose);
  thinPressed_.AddTo(garment, Coils(colour, true), loose);
  const std::size_t close = garment.pieces.size();
  coils_.AddTo(garment, Coils(colour, false), onTop);
  thinCoils_.AddTo(garment, Coils(colour, true), onTop);
  for (Piece& piece : garment.pieces | std::views::drop(close)) piece.isCloud = Is({"afro"});
  braids_.AddTo(garment, Braided(colour), loose);
  metal_.AddTo(garment, TrimFabric(order_), [anchors](Vec3 place) { return anchors.Pin(place); });
  if (hidesEars_) garment.covers = Ears();
  return garment;
}

void Hairdresser::Style() {
  if (const Knot* knot = KnotOfStyle()) AddKnot(*knot);
  else if (Is({"ponytail"})) AddPonytail();
  else if (Is({"pigtails", "fishtail"})) AddPlaits();
  else if (Is({"afro"})) AddAfro();
  else if (Is({"puff"})) AddPuff();
  else if (Is({"pixie"})) AddPixie();
  else if (Is({"slickback", "cornrows"})) AddBack();
  else AddLong();
  if (Is({"crownbraid"})) AddGarland(-180, 180, 8.02f, .12f);
  if (Is({"waterfallbraid"})) AddGarland(50, 310, 7.76f, .12f);
  if (order_.fringe == "full" && !Is({"pixie"})) AddFringe();
}

Garment::Cover Hairdresser::Ears() const {
  return [low = scalp_.Height(6.8f), high = scalp_.Height(7.7f)](Vec3 p) {
    return p.y > low && p.y < high && p.z < .6f ? std::abs(p.x) - Lerp(.74f, .85f, (p.y - low) / (high - low)) : -1;
  };
}

float Hairdresser::Tips() const {
  if (Is({"bob"})) return order_.length == "chin" ? 6.12f : 5.86f;
  return order_.length == "waist" ? 2.4f : order_.length == "long" ? 3.8f : order_.length == "medium" ? 4.9f : 6.12f;
}

void Hairdresser::AddCap(float back, bool isCombed) {
  Surface cap = scalp_.Cap(back);
  for (Point& point : cap.points) {
    const float around = std::abs(std::atan2(point.skin.x, point.skin.z - .35f));
    point.uv = {isCombed ? around * .4f + point.skin.y : around * 1.1f, Roots - std::clamp(point.along, 0.f, .9f)};
  }
  combed_.AddSheet(cap, [&](Vec3 p) { return scalp_.Outward(p); });
}

void Hairdresser::AddFringe() {
  const bool isBetween = Is({"pigtails"});  // it comes out of combed hair, and nothing falls beside it
  std::vector<Path> paths;
  for (const float a : Steps(-1, 1, 25)) {
    const float angle = a * (isBetween ? 33 : 40) * Pi / 180;
    const Vec3 brow =
        scalp_.OnHead({std::sin(angle) * .95f, 7.42f - .20f * std::pow(std::abs(a), 2.4f), .35f + std::cos(angle) * .98f});
    const Scalp::Bow bow{.lift = .15f, .start = isBetween ? .45f : .75f, .steps = 14};
    paths.push_back(scalp_.Arc(Scalp::Direction(a * 62, 86 - 16 * a * a), scalp_.Toward(brow), bow));
  }
  loose_.AddShell(paths, 2);
}

namespace {

Garment MakeHair(const DressForm& form, const Order& order) { return Hairdresser(form, order).Make(); }

const Makes hair({17}, MakeHair);

}  // namespace
