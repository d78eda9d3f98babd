#pragma once
#include "challenges/ChallengeStatus.h"

// The player's record of one battle.
struct BattleInfo {
  int BattleId = 0;
  BattleStatus Status = BattleStatus::LOCK;
};
