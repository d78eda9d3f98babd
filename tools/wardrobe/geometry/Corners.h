#pragma once
#include <span>

#include "wardrobe/geometry/Surface.h"

// Points that lie in one place (within a fifth of a tenth of a millimetre) get one number.
std::vector<int> SamePlaces(std::span<const Vec3> places);

std::vector<Vec3> SmoothNormals(std::span<const Vec3> places, std::span<const Triangle> triangles);
