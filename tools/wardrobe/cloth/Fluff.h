#pragma once
#include "wardrobe/garments/Garment.h"

// Feathers or fur: small barbs that stand out all over a surface and take the light as one. The same each time.
struct Barbs {
  int count = 1500;
  float length = .2f, width = .07f;
  Vec3 fall{0, -.8f, 0};  // which way they lie
};
Piece Fluff(const Surface& cloth, const Barbs& barbs, const Fabric& fabric, bool hangs = false);
