#pragma once
#include <vector>

#include "rewards/RewardData.h"
#include "rewards/TransactionPlace.h"

// Takes the whole price from the player or, when anything is short, nothing: then one offer covers all that is missing.
//   if (!Charge(TransactionPlace::ChallengeFee, Money(coins, gems, tickets))) return;
// What is the player's from now on goes into the record in the same frame.
bool Charge(TransactionPlace place, const std::vector<RewardData>& price);

void ShowNotEnough(const std::vector<RewardData>& price);  // to a player who is short of it; gems first, then coins and tickets
