#pragma once
#include "base/Fields.h"

namespace Tovani::KIV::DB {

// How far the player has come with a contest goal.
struct ContestGoalInfo {
  int ContestGoalId = 0;
  int ContestCount = 0;  // contests entered for it
  bool IsFulfilled = false;
  bool IsRewarded = false;
  bool IsNewInfo = true;
  struct Fields : FieldList<&ContestGoalInfo::ContestGoalId, &ContestGoalInfo::ContestCount, &ContestGoalInfo::IsFulfilled,
                            &ContestGoalInfo::IsRewarded, &ContestGoalInfo::IsNewInfo> {};
};

}  // namespace Tovani::KIV::DB
