#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// What a category of products is called.
class Category : public SQLite::Row<Category> {
 public:
  int CategoryId = 0;
  std::optional<std::string> DisplayName;
  struct Fields : FieldList<&Category::CategoryId, &Category::DisplayName> {};
};

}  // namespace Tovani::KIV::Localization
