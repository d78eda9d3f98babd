#pragma once
#include <vector>

#include "rewards/RewardData.h"

// What everybody gets for entering a challenge the first time, if the settings say so.
std::vector<RewardData> ParticipantReward();
void GetParticipantReward();
