#pragma once
#include <vector>

#include "rewards/RewardData.h"
#include "rewards/TransactionPlace.h"

// Takes the whole price from the player or, when anything is short, nothing, and says so.
bool Charge(TransactionPlace place, const std::vector<RewardData>& price);
