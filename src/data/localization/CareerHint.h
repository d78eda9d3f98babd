#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// A hint for a career stage.
class CareerHint : public SQLite::Row<CareerHint> {
 public:
  int CareerHintId = 0;
  std::optional<std::string> HintMessage;
  struct Fields : FieldList<&CareerHint::CareerHintId, &CareerHint::HintMessage> {};
};

}  // namespace Tovani::KIV::Localization
