#pragma once
#include "wardrobe/House.h"
#include "wardrobe/studio/Studio.h"

// Draws products, or several worn at once, on her, one beside the other, for people to look at. One pose for each.
Picture ContactSheet(const House& house, const std::vector<std::vector<int>>& outfits, const std::vector<Pose>& poses, int columns = 10);
