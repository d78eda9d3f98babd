#pragma once
#include "challenges/ChallengeStatus.h"

// The player's record of one request.
struct RequestInfo {
  int RequestId = 0;
  RequestStatus Status = RequestStatus::LOCK;
};
