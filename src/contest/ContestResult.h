#pragma once
#include "contest/ContestResultView.h"

// The prizes of an entry's rank are there to collect until that has been done.
ChallengeResult ContestResult(const std::shared_ptr<InBoxObject>& message);
