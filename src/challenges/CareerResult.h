#pragma once
#include "contest/ContestResultView.h"

void RateCareer(ChallengeResult& result);  // what is said of its score

// Opening the result completes the stage. Its stars, gems and product are there to collect until that has been done.
ChallengeResult CareerResult(const std::shared_ptr<InBoxObject>& message);
