#include "wardrobe/garments/Bodice.h"
#include "wardrobe/garments/Trousers.h"

namespace {

Garment MakeJumpsuit(const DressForm& form, const Order& order) {
  Upper upper = MakeUpper(form, order, form.waist - .1f, LowerEdge::SewnOn);
  Garment suit = std::move(upper.garment);
  Order trousers = order;
  if (MainFabric(order).isSheer) trousers.fabric = "silk";  // with its lining
  suit.Add(MakeLegs(form, trousers, order.cut == "romper" || order.cut == "onesie" ? "loose" : order.cut, form.waist + .05f));
  return suit.Add(Belt(form, form.waist, .035f, .26f, &upper.cloth, .02f), BandFabric(order, form.waist));
}

// A shirt or a camisole over trousers of the same cloth; or both in one piece.
Garment MakeSleepwear(const DressForm& form, const Order& order) {
  if (order.cut == "robe") return MakeGarment(form, AsCoat(order));
  if (order.cut == "slip" || order.cut == "empire") return MakeGarment(form, AsDress(order));
  if (order.cut == "onesie") return MakeJumpsuit(form, As(27, order));
  Order shirt = order;
  shirt.cut = order.cut == "camisole" ? "camisole" : "shirt";
  if (order.pattern == "stripes") shirt.pattern = "upright stripes";  // as on the trousers
  Garment suit = MakeUpper(form, shirt, form.crotch + .45f).garment;
  return suit.Add(MakeLegs(form, order, order.cut == "pyjama" ? "wide" : "loose", form.waist - .35f));
}

const Makes jumpsuits({27}, MakeJumpsuit), sleepwear({28}, MakeSleepwear);

}  // namespace
