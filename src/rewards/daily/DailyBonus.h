#pragma once
#include <string>
#include <vector>

#include "rewards/RewardData.h"

// Coins, gems and tickets that the House gives each player once a day. The remote settings say how many.
struct DailyBonus {
  static std::vector<RewardData> Amounts();
  static bool WasEverCollected();
  static std::string NextDate();  // the time until then: "2h 5m"
  static void Collect();  // counts the day and pays
};
