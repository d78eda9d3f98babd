#pragma once
#include "formats/ozu/Outline.h"
#include "wardrobe/garments/Garment.h"

// How closely a garment lies around her, for what is worn below it.
Tovani::Ozu::Outline OutlineOf(const Garment& garment, const DressForm& form);
