#pragma once
#include "wardrobe/garments/Bodice.h"

// What the trim column says about the upper half of a garment: bows, crests, laces, pockets, zips ...
Garment TrimsOf(const Upper& upper, const DressForm& form, const Order& order);
Garment TiesOf(const Upper& upper, const DressForm& form, const Order& order);  // bows, knots and belts
// And about what hangs below it, from one height to another.
Garment TrimsOfSkirt(const Surface& skirt, const DressForm& form, const Order& order, float top, float hem);
