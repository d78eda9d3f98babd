#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// Advice on a career stage, for sale.
class CareerHint : public SQLite::Row<CareerHint> {
 public:
  int CareerHintId = 0;
  int CareerId = 0;
  int Order = 0;
  std::optional<std::string> CurrencyType;  // "Coin", "Gem"
  int Cost = 0;
  struct Fields : FieldList<&CareerHint::CareerHintId, &CareerHint::CareerId, &CareerHint::Order, &CareerHint::CurrencyType,
                            &CareerHint::Cost> {};
};

}  // namespace Tovani::KIV::DB
