#pragma once
#include "rewards/RewardData.h"

// What a reward brings the player now: the price of a piece that she has already, gems for cards that no collection needs, and all
// else as it is.
RewardData WorthNow(const RewardData& reward);
