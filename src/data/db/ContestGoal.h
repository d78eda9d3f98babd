#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// What the player gets for entering a number of contests.
class ContestGoal : public SQLite::Row<ContestGoal> {
 public:
  int ContestGoalId = 0;
  int RewardCoin = 0, RewardGem = 0, RewardTicket = 0;
  int RewardProduct = 0;  // its id
  int RewardCollectionCardId = 0, RewardCollectionCardAmount = 0;
  int ChallengeToComplete = 0;  // contests to enter
  int UnlockLevel = 0;
  struct Fields : FieldList<&ContestGoal::ContestGoalId, &ContestGoal::RewardCoin, &ContestGoal::RewardGem,
                            &ContestGoal::RewardTicket, &ContestGoal::RewardProduct, &ContestGoal::RewardCollectionCardId,
                            &ContestGoal::RewardCollectionCardAmount, &ContestGoal::ChallengeToComplete,
                            &ContestGoal::UnlockLevel> {};
};

}  // namespace Tovani::KIV::DB
