#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// What the client says to a look of so many stars.
class RequestStar : public SQLite::Row<RequestStar> {
 public:
  int RequestStarId = 0;
  std::optional<std::string> Description;
  struct Fields : FieldList<&RequestStar::RequestStarId, &RequestStar::Description> {};
};

}  // namespace Tovani::KIV::Localization
