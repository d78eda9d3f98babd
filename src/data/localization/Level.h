#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// What the player reads on reaching a level.
class Level : public SQLite::Row<Level> {
 public:
  int LevelId = 0;
  std::optional<std::string> LevelUpMessage;
  struct Fields : FieldList<&Level::LevelId, &Level::LevelUpMessage> {};
};

}  // namespace Tovani::KIV::Localization
