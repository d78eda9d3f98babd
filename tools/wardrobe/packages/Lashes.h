#pragma once
#include "wardrobe/figure/HumanData.h"

// The strips that carry her upper lashes, both eyes one after the other, from the roots to the tips. They are as long as the
// longest lashes of the shop.
constexpr int LashColumns = 13, LashRows = 6;
std::vector<Vec3> LashPlaces(const HumanData& data, const std::vector<Vec3>& points);  // points: of the data's mesh, in any shape
