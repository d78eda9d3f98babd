#pragma once
#include "wardrobe/garments/Bodice.h"

// What a haberdasher adds, as the trim column names it: to the upper half of a dress or to a top, and to what hangs below.
Garment NotionsOf(const Upper& upper, const DressForm& form, const Order& order);
Garment NotionsOfSkirt(const Surface& skirt, const DressForm& form, const Order& order, float top, float hem);
