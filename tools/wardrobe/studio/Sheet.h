#pragma once
#include "wardrobe/House.h"
#include "wardrobe/studio/Studio.h"

// Draws products on her, one beside the other, for people to look at.
Picture ContactSheet(const House& house, const std::vector<int>& products, const Pose& pose, int columns = 10);
