#pragma once
#include "wardrobe/garments/Garment.h"

// Fly, pockets, seams, loops and creases of trousers and shorts, by their cut and fabric. `rise` is the waistband's lower edge.
Garment TrouserDetails(const DressForm& form, const Order& order, const Surface& cloth, float rise, float hem);

// A small bow with two ends, tied in front of her.
Garment Drawstring(const DressForm& form, const Surface& cloth, float height, const Fabric& fabric);
