#pragma once
#include <string>
#include <vector>

#include "rewards/RewardData.h"

// What everybody gets for entering a challenge the first time, if the settings say so.
std::vector<RewardData> ParticipantReward();
std::string ParticipantRewardText(bool isEntered);  // "100 Coins · 2 Gems", "Collected", or nothing
void GetParticipantReward();  // in the frame that records the entry: it counts towards the lobby's goal, too
