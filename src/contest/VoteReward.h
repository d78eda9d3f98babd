#pragma once
#include <vector>

#include "rewards/RewardData.h"

namespace Tovani::KIV::DB { class Contest; }

// What the jury of a contest gets for its work, at today's rate.
std::vector<RewardData> VoteRewards(const Tovani::KIV::DB::Contest& contest);
