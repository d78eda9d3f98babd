#pragma once
#include "data/db/LookRequirement.h"

namespace Tovani::KIV::DB {

// Something that a career stage asks of a look.
class CareerRequirement : public SQLite::Row<CareerRequirement>, public LookRequirement {
 public:
  int CareerRequirementId = 0;
  int CareerId = 0;
  struct Fields : JoinedFields<FieldList<&CareerRequirement::CareerRequirementId, &CareerRequirement::CareerId,
                                         &CareerRequirement::requireIndex>, LookRequirement::Fields> {};
};

}  // namespace Tovani::KIV::DB
