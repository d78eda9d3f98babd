#pragma once
#include <vector>

#include "rewards/RewardData.h"
#include "rewards/TransactionPlace.h"

class UserData;

// What the player gets of a reward from there. Tickets for playing, judging, a new level and the daily allowance only fill the purse up to
// a limit, and a screen that promises them asks here first. All others are paid whole: what was bought, presents, prizes of events, and a
// fee that comes back.
RewardData WithinLimit(RewardData reward, TransactionPlace place, const UserData& player);
std::vector<RewardData> WithinLimit(const std::vector<RewardData>& rewards, TransactionPlace place);  // without those that come to nothing
