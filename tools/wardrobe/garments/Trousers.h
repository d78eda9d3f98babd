#pragma once
#include "wardrobe/garments/Garment.h"

// The lower edge of a leg: over shoes it rises from the heel to the instep.
struct LegHem {
  float low = 0, rise = 0, back = 0, front = 1;
  float At(float z) const { return low + rise * SmoothStep(z, back, front); }
};

bool IsTight(std::string_view cut);  // boots go over such legs

// Both legs of trousers and shorts, from the table's cut and length; "rise": the height where they begin.
struct Legs {
  Surface cloth;
  LegHem hem;
};
Legs CutLegs(const DressForm& form, std::string_view cut, std::string_view length, float rise);
Garment::Cover UnderLegs(const DressForm& form, std::string_view cut, float hem, float rise);

// Trousers with all that belongs to their cut: pockets, seams, creases. Without a waistband.
Garment MakeLegs(const DressForm& form, const Order& order, std::string_view cut, float rise);
