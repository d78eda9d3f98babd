#pragma once
#include "rewards/RewardData.h"
#include "rewards/TransactionPlace.h"

class UserData;

// What the player gets of a reward from there: tickets that come along with other things only fill the purse up to a limit.
RewardData WithinLimit(RewardData reward, TransactionPlace place, const UserData& player);
