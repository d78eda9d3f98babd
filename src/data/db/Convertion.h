#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// An offer to change one currency into another.
class Convertion : public SQLite::Row<Convertion> {
 public:
  int ConvertionId = 0;
  std::optional<std::string> SourceType;  // "Gem", "Coin"
  int SourceAmount = 0;
  std::optional<std::string> TargetType;
  int TargetAmount = 0;
  std::optional<std::string> USD;
  struct Fields : FieldList<&Convertion::ConvertionId, &Convertion::SourceType, &Convertion::SourceAmount,
                            &Convertion::TargetType, &Convertion::TargetAmount, Column<"u_s_d">(&Convertion::USD)> {};
};

}  // namespace Tovani::KIV::DB
