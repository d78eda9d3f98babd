#pragma once
#include "wardrobe/cloth/Ground.h"
#include "wardrobe/garments/Garment.h"

// A coat as far as it is cut, for what is sewn onto it.
struct CutCoat {
  const DressForm& form;
  const Order& order;
  const Surface& trunk;    // with what hangs below the waist
  const Surface& sleeves;
  Fabric fabric;
  float closing = 0, hem = 0;  // heights: from where to where the front is closed
};
Garment CoatDetails(const CutCoat& coat);

// What they are sewn with, for all cuts alike.
class CoatBench {
 public:
  explicit CoatBench(const CutCoat& coat);

 protected:
  bool IsLong() const { return coat_.hem < form_.crotch - .3f; }  // then it swings with the part below the waist
  Ground::Line FrontLine(float angle) const { return Upright(angle, coat_.closing, coat_.hem + .03f, 30); }
  Surface CuffsOf(float width, float lift) const;

  const CutCoat& coat_;
  const DressForm& form_;
  const Order& order_;
  const Ground ground_;
  const Fabric metal_, second_;
  Garment made_;
};

// What makes a coat one of a kind, whatever its cut: a luggage tag, a diver's ring.
Garment CoatExtras(const CutCoat& coat);
