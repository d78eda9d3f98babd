#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// The texts of a popup.
class Popup : public SQLite::Row<Popup> {
 public:
  int PopupId = 0;
  std::optional<std::string> Title, Text, ButtonText;
  struct Fields : FieldList<&Popup::PopupId, &Popup::Title, &Popup::Text, &Popup::ButtonText> {};
};

}  // namespace Tovani::KIV::Localization
