#pragma once
#include "wardrobe/studio/Sitter.h"

struct Shot {
  Look look;
  bool isPortrait = false;  // her head; otherwise whatever shows the first product
};

// Draws products, or several worn at once, on her, one beside the other, for people to look at.
Picture ContactSheet(const House& house, const std::vector<Shot>& shots);
