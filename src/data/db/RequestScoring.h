#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// The points of a requirement, a bonus or a restriction of a request.
class RequestScoring : public SQLite::Row<RequestScoring> {
 public:
  int RequestScoringId = 0;  // a ::RequirementType
  int Score = 0;
  struct Fields : FieldList<&RequestScoring::RequestScoringId, &RequestScoring::Score> {};
};

}  // namespace Tovani::KIV::DB
