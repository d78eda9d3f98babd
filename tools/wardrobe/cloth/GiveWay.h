#pragma once
#include "wardrobe/figure/Figure.h"
#include "wardrobe/geometry/Neighbours.h"

// Moves hanging cloth outward until it lies outside of the legs; what is around follows. "out" says for each point which way.
void GiveWay(std::vector<Vec3>& cloth, const std::vector<Vec3>& out, const std::vector<Figure::Cylinder>& legs,
             const Neighbours& neighbours);
