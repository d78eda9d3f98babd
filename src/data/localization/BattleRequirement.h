/*
 * Holds one row with the wording of a battle requirement, keyed by its id.
 */
#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// What a battle asks for.
class BattleRequirement : public SQLite::Row<BattleRequirement> {
 public:
  int BattleRequirementId = 0;
  // Without a value there is no text, which differs from an empty text.
  std::optional<std::string> Description;
  struct Fields : FieldList<&BattleRequirement::BattleRequirementId, &BattleRequirement::Description> {};
};

}  // namespace Tovani::KIV::Localization
