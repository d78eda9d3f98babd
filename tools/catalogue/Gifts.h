#pragma once
#include "Catalogue.h"
#include "rewards/RewardType.h"

// What one row of any table gives: a piece of clothing, money, cards, a turn of the wheel.
struct Gift {
  std::string Table, Row;
  RewardType Type{};
  int Content = 0, Amount = 0;  // of a product its id; of all else how much of it
  std::string Sku;              // where it is sold: all with the same one are bought together
};
std::vector<Gift> AllGifts(const Catalogue& catalogue);
