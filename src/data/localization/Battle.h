/*
 * Holds one row of battle texts, keyed by BattleId.
 */
#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// The texts of a battle.
class Battle : public SQLite::Row<Battle> {
 public:
  int BattleId = 0;
  // Optional, so that a missing text stays distinct from an empty one.
  std::optional<std::string> Title, Description, ShortDescription;
  struct Fields : FieldList<&Battle::BattleId, &Battle::Title, &Battle::Description, &Battle::ShortDescription> {};
};

}  // namespace Tovani::KIV::Localization
