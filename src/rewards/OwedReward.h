#pragma once
#include <string>

#include "base/Fields.h"
#include "rewards/RewardType.h"
#include "rewards/TransactionPlace.h"

// What the player has earned and not yet been given: it survives the end of the game.
struct OwedReward {
  TransactionPlace Place = TransactionPlace::NONE;
  ::RewardType Type = ::RewardType::None;
  int Amount = 0;
  int ContentId = 0;
  std::string Payment;  // what is handed over together has one name
  struct Fields : FieldList<&OwedReward::Place, &OwedReward::Type, &OwedReward::Amount, &OwedReward::ContentId,
                            &OwedReward::Payment> {};
};
