#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// What a product is like: elegant, romantic, striped.
class FeatureTag : public SQLite::Row<FeatureTag> {
 public:
  int FeatureTagId = 0;
  std::optional<std::string> DisplayName;
  struct Fields : FieldList<&FeatureTag::FeatureTagId, &FeatureTag::DisplayName> {};
};

}  // namespace Tovani::KIV::DB
