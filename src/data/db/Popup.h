#pragma once
#include "data/Remembered.h"
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization { class Popup; }

namespace Tovani::KIV::DB {

// A message with its button, found by its tag.
class Popup : public SQLite::Row<Popup> {
 public:
  int PopupId = 0;
  std::optional<std::string> Tag;
  struct Fields : FieldList<&Popup::PopupId, &Popup::Tag> {};

  std::shared_ptr<Localization::Popup> PopupLang() const;
  std::string Title() const;
  std::string Text() const;
  std::string ButtonText() const;

 private:
  Remembered<Localization::Popup> lang_;
};

}  // namespace Tovani::KIV::DB
