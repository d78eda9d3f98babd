#pragma once
#include "base/Fields.h"
#include "rewards/RewardType.h"
#include "rewards/TransactionPlace.h"

// What the player has earned and not yet been given: it survives the end of the game.
struct OwedReward {
  TransactionPlace Place = TransactionPlace::NONE;
  ::RewardType Type = ::RewardType::None;
  int Amount = 0;
  int ContentId = 0;
  struct Fields : FieldList<&OwedReward::Place, &OwedReward::Type, &OwedReward::Amount, &OwedReward::ContentId> {};
  friend bool operator==(const OwedReward&, const OwedReward&) = default;
};
