#pragma once
#include "base/DateTime.h"
#include "challenges/ChallengeStatus.h"

// The player's record of one career stage.
struct CareerInfo {
  int CareerId = 0;
  CareerStatus Status = CareerStatus::LOCK;
  DateTime ResultDate;  // of a submitted look
};
