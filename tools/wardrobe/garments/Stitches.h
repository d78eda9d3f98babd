#pragma once
#include "wardrobe/cloth/Ground.h"
#include "wardrobe/garments/Garment.h"

// What is sewn onto dresses and skirts alike.

// A saw's edge around her, up from there or down.
Surface SawTeeth(const Ground& ground, float height, float length);
// Stitches that can be taken out again.
void Baste(Garment& garment, const Ground& ground, const Ground::Line& line, const Fabric& thread);
// Two lines around the middle of her front: from one height to the other, and across there.
void FrameIn(Garment& garment, const Ground& ground, float from, float to, const Fabric& fabric);
Fabric DenimThread();
// In front, from one height to the other.
Surface BraidDown(const Ground& ground, float from, float to);
// Crystals or mirrors all over the cloth.
Garment Strewn(const Surface& cloth, const DressForm& form, const Order& order, int count);
