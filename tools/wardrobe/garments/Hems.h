#pragma once
#include "wardrobe/garments/Garment.h"

// What the trim column says about the lower edge of a skirt.

// Open from the hem up to a height, on one side or on both.
struct Slit {
  float angle = 0, top = 0;
  bool isTwice = false;
  float sight = .9f;  // how far beside it one looks at her legs
  float widens = .035f;  // to both sides, for each dm down

  float Away(float at) const {
    const float apart = std::abs((isTwice ? std::abs(at) : at) - angle);
    return std::min(apart, 2 * Pi - apart);
  }
  float Keeps(float at, float y) const { return y > top ? .2f : Away(at) - .05f - widens * (top - y); }  // cloth
  float Hides(float at, float y) const { return std::max(y - top, Away(at) - sight); }                   // skin
};
constexpr float SarongKnot = .8f;  // at which angle it is tied, and opens below the hem of a shirt that is tucked in
std::optional<Slit> SlitOf(const DressForm& form, const Order& order);

Surface AboveBorder(const Order& order, const Surface& skirt);  // without where another cloth takes the place of its own
Garment HemTrim(const DressForm& form, const Order& order, const Surface& skirt);

// A woven braid in gold on the second colour; its UVs run along it, and across it from 0 to 1.
constexpr float BraidWidth = .5f;
Fabric BraidOf(const Order& order);
