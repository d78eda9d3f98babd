/*
 * Holds one row with the wording of a requirement, which DB::RequestRequirement finds by
 * RequestRequirementId and shows as its description.
 */
#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// What a client asks for.
class RequestRequirement : public SQLite::Row<RequestRequirement> {
 public:
  int RequestRequirementId = 0;
  std::optional<std::string> Description;
  struct Fields : FieldList<&RequestRequirement::RequestRequirementId, &RequestRequirement::Description> {};
};

}  // namespace Tovani::KIV::Localization
