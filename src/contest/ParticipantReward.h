#pragma once
#include <string>
#include <vector>

#include "rewards/RewardData.h"

// What everybody gets for entering a challenge the first time, if the settings say so.
std::vector<RewardData> ParticipantReward();
std::string ParticipantRewardText();  // "100 Coins · 2 Gems", or nothing
void GetParticipantReward();
