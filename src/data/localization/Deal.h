#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// What a deal is called.
class Deal : public SQLite::Row<Deal> {
 public:
  int DealId = 0;
  std::optional<std::string> Title;
  struct Fields : FieldList<&Deal::DealId, &Deal::Title> {};
};

}  // namespace Tovani::KIV::Localization
