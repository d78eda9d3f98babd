#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// What a product is called.
class Product : public SQLite::StrictRow<Product> {
 public:
  int ProductId = 0;
  std::optional<std::string> Name;
  struct Fields : FieldList<&Product::ProductId, &Product::Name> {};
};

}  // namespace Tovani::KIV::Localization
