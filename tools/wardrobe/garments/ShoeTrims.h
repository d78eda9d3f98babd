#pragma once
#include "wardrobe/garments/Garment.h"
#include "wardrobe/garments/Last.h"

// What the trim column says about a left shoe: caps, straps, buckles, bows. `upper` is its leather.
Garment ShoeTrims(const DressForm& form, const Order& order, const Last& last, const Surface& upper);
