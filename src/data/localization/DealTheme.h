#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// The title of a deal's theme.
class DealTheme : public SQLite::Row<DealTheme> {
 public:
  int DealThemeId = 0;
  std::optional<std::string> Title;
  struct Fields : FieldList<&DealTheme::DealThemeId, &DealTheme::Title> {};
};

}  // namespace Tovani::KIV::Localization
