/*
 * Stores the values of a contest requirement as rows of their own, each with a label and two
 * integers, so that a requirement can have several without more columns.
 */
#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// A named value of a contest's requirement.
class ContestRequirementContent : public SQLite::Row<ContestRequirementContent> {
 public:
  static constexpr bool AutoIncrement = true;
  int ContestRequirementContentId = 0;
  // The requirement that the value belongs to; rows with different labels may share it.
  int ContestRequirementId = 0;
  std::optional<std::string> Label;
  int IntValue = 0, IntValueOr = 0;
  struct Fields : FieldList<&ContestRequirementContent::ContestRequirementContentId,
                            &ContestRequirementContent::ContestRequirementId, &ContestRequirementContent::Label,
                            &ContestRequirementContent::IntValue, &ContestRequirementContent::IntValueOr> {};
  struct Indexed : FieldList<&ContestRequirementContent::ContestRequirementId> {};
};

}  // namespace Tovani::KIV::DB
