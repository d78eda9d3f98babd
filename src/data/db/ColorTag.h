#pragma once
#include "data/sqlite/Row.h"
#include "engine/data/Math.h"

namespace Tovani::KIV::DB {

// A colour by which products are found.
class ColorTag : public SQLite::Row<ColorTag> {
 public:
  int ColorTagId = 0;
  std::optional<std::string> DisplayName;
  float Red = 0, Green = 0, Blue = 0;  // up to 1
  struct Fields : FieldList<&ColorTag::ColorTagId, &ColorTag::DisplayName, &ColorTag::Red, &ColorTag::Green, &ColorTag::Blue> {};

  ::Color Color() const { return {Red, Green, Blue, 1}; }
  std::string LocaleDisplayName() const;
};

}  // namespace Tovani::KIV::DB
