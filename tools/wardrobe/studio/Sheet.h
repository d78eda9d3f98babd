#pragma once
#include "wardrobe/studio/Sitter.h"

struct Shot {
  enum class Part { Product, Head, Neck, Feet };
  Look look;
  Part near = Part::Product;  // what is looked at: the first product, or a part of her
};

// Draws products, or several worn at once, on her, one beside the other, for people to look at.
Picture ContactSheet(const House& house, const std::vector<Shot>& shots);
