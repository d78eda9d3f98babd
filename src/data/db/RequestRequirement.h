#pragma once
#include "data/db/LookRequirement.h"

namespace Tovani::KIV::DB {

// Something that a request asks of a look, rewards or forbids. A hidden one shows once the player has found it.
class RequestRequirement : public SQLite::Row<RequestRequirement>, public LookRequirement {
 public:
  int RequestRequirementId = 0;
  int RequestId = 0;
  int RequirementType = 0;  // a ::RequirementType
  bool HiddenTag = false;
  struct Fields : JoinedFields<FieldList<&RequestRequirement::RequestRequirementId, &RequestRequirement::RequestId,
                                         &RequestRequirement::RequirementType, &RequestRequirement::requireIndex,
                                         &RequestRequirement::HiddenTag>, LookRequirement::Fields> {};
};

}  // namespace Tovani::KIV::DB
