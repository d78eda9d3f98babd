#pragma once
#include <vector>

#include "rewards/RewardData.h"

// So much of each currency. What comes to nothing is left out.
std::vector<RewardData> Money(int coins, int gems, int tickets);
