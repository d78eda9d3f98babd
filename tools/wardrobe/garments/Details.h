#pragma once
#include "wardrobe/garments/Bodice.h"

// What is sewn to the upper half of a garment: its collar, what closes it, cuffs and ribs, and what the trim column names.
void AddDetails(Upper& upper, const DressForm& form, const Order& order, LowerEdge edge);
