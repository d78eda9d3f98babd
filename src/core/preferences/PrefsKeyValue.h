#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::IO {

// One setting as the preferences file keeps it.
class PrefsKeyValue : public SQLite::Row<PrefsKeyValue> {
 public:
  std::string Key;
  std::string StringValue;
  struct Fields : FieldList<&PrefsKeyValue::Key, &PrefsKeyValue::StringValue> {};
};

}  // namespace Tovani::IO
