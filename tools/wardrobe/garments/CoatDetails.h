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
