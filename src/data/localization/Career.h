#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// The texts of a career stage.
class Career : public SQLite::Row<Career> {
 public:
  int CareerId = 0;
  std::optional<std::string> Title, Description, ShortDescription;
  struct Fields : FieldList<&Career::CareerId, &Career::Title, &Career::Description, &Career::ShortDescription> {};
};

}  // namespace Tovani::KIV::Localization
