#pragma once
#include <string>

#include "data/db/LookRequirement.h"

namespace Tovani::KIV::DB {

// Something that a battle or a request asks of a look, rewards or forbids. Each has a table of them, with the same columns.
// A hidden one shows once the player has found it.
struct ChallengeRequirement : LookRequirement {
  int RequirementType = 0;  // a ::RequirementType
  bool HiddenTag = false;
  struct Fields : JoinedFields<FieldList<&ChallengeRequirement::RequirementType, &ChallengeRequirement::requireIndex,
                                         &ChallengeRequirement::HiddenTag>, LookRequirement::Fields> {};

  virtual ~ChallengeRequirement() = default;
  virtual std::string Description() const = 0;
};

}  // namespace Tovani::KIV::DB
