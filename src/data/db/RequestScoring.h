#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// The points that a request gives for each thing.
class RequestScoring : public SQLite::Row<RequestScoring> {
 public:
  int RequestScoringId = 0;  // 1: a complete set, 2: a requirement, 3: a bonus, 4: a hidden one, 5: a restriction
  int Score = 0;
  struct Fields : FieldList<&RequestScoring::RequestScoringId, &RequestScoring::Score> {};
};

}  // namespace Tovani::KIV::DB
