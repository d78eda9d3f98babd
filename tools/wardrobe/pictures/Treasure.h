#pragma once
#include "wardrobe/House.h"

// Gems, coins and tickets in a heap: what is sold, won and found. More of them look like more, though not one for one.
struct Treasure {
  int gems = 0, coins = 0, tickets = 0;
  bool isPresent = false;  // with a parcel behind them
};
Picture HeapOf(const House& house, const Treasure& treasure, int width, int height);
