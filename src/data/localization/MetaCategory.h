#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// What a group of categories is called.
class MetaCategory : public SQLite::Row<MetaCategory> {
 public:
  int MetaCategoryId = 0;
  std::optional<std::string> DisplayName;
  struct Fields : FieldList<&MetaCategory::MetaCategoryId, &MetaCategory::DisplayName> {};
};

}  // namespace Tovani::KIV::Localization
