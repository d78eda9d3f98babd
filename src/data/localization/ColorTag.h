#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// What a colour is called.
class ColorTag : public SQLite::Row<ColorTag> {
 public:
  int ColorTagId = 0;
  std::optional<std::string> DisplayName;
  struct Fields : FieldList<&ColorTag::ColorTagId, &ColorTag::DisplayName> {};
};

}  // namespace Tovani::KIV::Localization
