#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// The texts of a goal that runs over several contests.
class ContestGoal : public SQLite::Row<ContestGoal> {
 public:
  int ContestGoalId = 0;
  std::optional<std::string> Title, RewardText, Description;
  struct Fields : FieldList<&ContestGoal::ContestGoalId, &ContestGoal::Title, &ContestGoal::RewardText,
                            &ContestGoal::Description> {};
};

}  // namespace Tovani::KIV::Localization
