#pragma once
#include "data/Remembered.h"
#include "data/db/LookRequirement.h"

namespace Tovani::KIV::Localization { class BattleRequirement; }

namespace Tovani::KIV::DB {

// Something that a battle asks of a look, rewards or forbids.
class BattleRequirement : public SQLite::Row<BattleRequirement>, public LookRequirement {
 public:
  int BattleRequirementId = 0;
  int BattleId = 0;
  int RequirementType = 0;  // a ::RequirementType
  bool HiddenTag = false;
  struct Fields : JoinedFields<FieldList<&BattleRequirement::BattleRequirementId, &BattleRequirement::BattleId,
                                         &BattleRequirement::RequirementType, &BattleRequirement::requireIndex,
                                         &BattleRequirement::HiddenTag>, LookRequirement::Fields> {};

  std::shared_ptr<Localization::BattleRequirement> ReqLang() const;
  std::string Description() const;

 private:
  Remembered<Localization::BattleRequirement> lang_;
};

}  // namespace Tovani::KIV::DB
