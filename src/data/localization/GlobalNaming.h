#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// A short text of the screens, under the tag by which they ask for it.
class GlobalNaming : public SQLite::Row<GlobalNaming> {
 public:
  int GlobalNamingId = 0;
  std::optional<std::string> Tag, Text;
  struct Fields : FieldList<&GlobalNaming::GlobalNamingId, &GlobalNaming::Tag, &GlobalNaming::Text> {};
};

}  // namespace Tovani::KIV::Localization
