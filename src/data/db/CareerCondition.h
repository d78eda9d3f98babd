#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// Points that a career stage gives for each worn product that fits. 0 asks for nothing.
class CareerCondition : public SQLite::Row<CareerCondition> {
 public:
  int CareerConditionId = 0;
  int CareerId = 0;
  int CategoryId = 0;
  int TagId = 0;  // of a feature
  int ColorId = 0;
  int Score = 0;
  struct Fields : FieldList<&CareerCondition::CareerConditionId, &CareerCondition::CareerId, &CareerCondition::CategoryId,
                            &CareerCondition::TagId, &CareerCondition::ColorId, &CareerCondition::Score> {};
};

}  // namespace Tovani::KIV::DB
