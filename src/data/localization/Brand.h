#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// What a brand is called.
class Brand : public SQLite::Row<Brand> {
 public:
  int BrandId = 0;
  std::optional<std::string> DisplayName;
  struct Fields : FieldList<&Brand::BrandId, &Brand::DisplayName> {};
};

}  // namespace Tovani::KIV::Localization
