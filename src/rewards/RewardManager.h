#pragma once
#include <string_view>

#include "rewards/RewardType.h"

// Knows what there is to win.
class RewardManager {
 public:
  // Tables and servers name types freely: "Coin", "coins", "3" or "product card". What can't be understood is logged and None.
  static RewardType GetRewardType(std::string_view enumString);
};
