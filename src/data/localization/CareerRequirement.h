#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// What a career stage asks for.
class CareerRequirement : public SQLite::Row<CareerRequirement> {
 public:
  int CareerRequirementId = 0;
  std::optional<std::string> Description;
  struct Fields : FieldList<&CareerRequirement::CareerRequirementId, &CareerRequirement::Description> {};
};

}  // namespace Tovani::KIV::Localization
