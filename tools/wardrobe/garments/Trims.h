#pragma once
#include "wardrobe/garments/Bodice.h"

// What the trim column says about the upper half of a garment: bows, crests, laces, pockets, zips ...
Garment TrimsOf(const Upper& upper, const DressForm& form, const Order& order);
