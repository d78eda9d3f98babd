#pragma once
#include "wardrobe/garments/Bodice.h"

// What a haberdasher adds, as the trim column names it: to the upper half of a dress or to a top, and to what hangs below.
Garment NotionsOf(const Upper& upper, const DressForm& form, const Order& order);
Garment NotionsOfSkirt(const Surface& skirt, const DressForm& form, const Order& order, float top, float hem);

// What comes through below a jacket or a belt is made of the same as what lies on it.
Garment DyedLikeFringe(Garment dress, const DressForm& form, const Order& order, float hem);
// An apron is no second layer but takes the place of the cloth; only its pocket lies on it.
Garment WithApron(Garment dress, const Surface& skirt, const DressForm& form, const Order& order, float seam, float hem);
