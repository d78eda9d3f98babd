#pragma once
#include <vector>

#include "rewards/RewardData.h"

// Which piece it is. Some tables name it as the amount.
inline int PieceOf(const RewardData& reward) { return reward.ContentId == 0 ? reward.Amount : reward.ContentId; }

// Whether it is a piece that she has already.
bool IsHers(const RewardData& reward);

// What a reward brings the player now: the price of a piece that she has already, gems for cards that no collection needs, and all
// else as it is.
RewardData WorthNow(const RewardData& reward);

// Puts these pieces into her wardrobe. For those that she has already their price comes back, and whoever calls pays it.
std::vector<RewardData> GivePieces(const std::vector<int>& productIds);
