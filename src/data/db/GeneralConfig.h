#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// A setting of the game, by its key.
class GeneralConfig : public SQLite::Row<GeneralConfig> {
 public:
  int GeneralConfigId = 0;
  std::optional<std::string> Key, Value;
  struct Fields : FieldList<&GeneralConfig::GeneralConfigId, &GeneralConfig::Key, &GeneralConfig::Value> {};
};

}  // namespace Tovani::KIV::DB
