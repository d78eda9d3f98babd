#pragma once
#include "base/Ref.h"
#include "rewards/RewardData.h"

class Image;
class Text;

// Shows a reward like RewardManager::SetRewardImage(), but money as a heap that grows with the amount.
void ShowRewardHeap(const RewardData& reward, const Ref<Image>& image, const Ref<Text>& label);
