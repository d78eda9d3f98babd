#pragma once
#include "wardrobe/garments/Garment.h"

// Both legs of trousers and shorts, from the table's cut and length; "rise": the height where they begin.
struct Legs {
  Surface cloth;
  float hem = 0;
};
Legs CutLegs(const DressForm& form, std::string_view cut, std::string_view length, float rise);
Garment::Cover UnderLegs(const DressForm& form, std::string_view cut, float hem, float rise);

// Trousers with all that belongs to their cut: pockets, seams, creases. Without a waistband.
Garment MakeLegs(const DressForm& form, const Order& order, std::string_view cut, float rise);
