#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"
#include "rewards/RewardData.h"

// A track of the fund: the first is everybody's, the others are sold.
struct GrowthFundTierData {
  int TierLevel = 0;
  bool isFree = false;
  float Price = 0;
  std::string SKU;
  struct Fields : FieldList<&GrowthFundTierData::TierLevel, &GrowthFundTierData::isFree, &GrowthFundTierData::Price,
                            &GrowthFundTierData::SKU> {};
};

enum class RewardState { Locked, Claim, Claimed };

// What a track pays at a level.
struct GrowthFundRewardData {
  int TierLevel = 0, UnlockLevel = 0;
  int RewardAmount = 0;  // or a product's id
  ::RewardType RewardType = ::RewardType::None;
  ::RewardState RewardState = ::RewardState::Locked;  // the player's record says it
  struct Fields : FieldList<&GrowthFundRewardData::TierLevel, &GrowthFundRewardData::UnlockLevel, &GrowthFundRewardData::RewardAmount,
                            &GrowthFundRewardData::RewardType, &GrowthFundRewardData::RewardState> {};

  RewardData Reward() const { return {RewardType, RewardAmount}; }
};

struct GrowthFundTables {
  std::vector<GrowthFundTierData> GrowthFundTier;
  std::vector<GrowthFundRewardData> GrowthFundRewards;
  struct Fields : FieldList<&GrowthFundTables::GrowthFundTier, &GrowthFundTables::GrowthFundRewards> {};
};
