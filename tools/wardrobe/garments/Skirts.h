#pragma once
#include "wardrobe/garments/Garment.h"

// What hangs from waist or hips, with the fullness of its cut.
ColumnCut FullnessOf(const Order& order, float length);
Garment Hanging(const DressForm& form, const Order& order, float top, float hem, const Surface* follow);
Garment::Cover UnderSkirt(const DressForm& form, float hem, float top);

bool ShowsSkin(const Order& order);  // by its fabric: it needs a lining
