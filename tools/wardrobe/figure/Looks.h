#pragma once
#include "wardrobe/figure/HumanData.h"

// What makes her who she is: shapes of the data, and what they can't do.
const HumanData::Mix& HerShape();
std::vector<Vec3> Charmed(const HumanData& data, const std::vector<Vec3>& points);
