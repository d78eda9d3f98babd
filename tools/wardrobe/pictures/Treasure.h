#pragma once
#include <random>

#include "wardrobe/House.h"

// Gems, coins and tickets in a heap: what is sold, won and found. More of them look like more, though not one for one.
struct Treasure {
  int gems = 0, coins = 0, tickets = 0;
  bool isPresent = false;  // with a parcel behind them
};
Picture HeapOf(const House& house, const Treasure& treasure, int width, int height);

// Gems alone, heaped up around a place; "reach" is how far to the side, up and to the front.
void AddGems(Garment& things, int count, Vec3 foot, Vec3 reach, std::minstd_rand& dice);
Picture PictureOf(const House& house, Garment things, Vec3 toward, int width, int height);  // lying on a table at height 0
