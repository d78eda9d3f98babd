#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// A message with its button, found by its tag.
class Popup : public SQLite::Row<Popup> {
 public:
  int PopupId = 0;
  std::optional<std::string> Tag;
  struct Fields : FieldList<&Popup::PopupId, &Popup::Tag> {};
};

}  // namespace Tovani::KIV::DB
