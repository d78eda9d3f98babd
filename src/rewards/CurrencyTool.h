#pragma once
#include <string_view>

#include "rewards/CurrencyType.h"
#include "rewards/RewardType.h"

// Currencies by the names that tables give them, and the sprites that stand for them.
class CurrencyTool {
 public:
  static CurrencyType GetCurrencyType(std::string_view name);  // "Gems", "cash"
  static CurrencyType GetCurrencyType(RewardType type);         // none for what is no money
  static std::string_view GetCurrencyIcon(CurrencyType type);  // empty when it has none
  static std::string_view GetCurrencyIconDetail(CurrencyType type);
  static int InCoins(CurrencyType type, int price);  // of coins or gems, to compare them
};
