#pragma once
#include "data/Remembered.h"
#include "data/db/ChallengeRequirement.h"

namespace Tovani::KIV::Localization { class BattleRequirement; }

namespace Tovani::KIV::DB {

class BattleRequirement : public SQLite::Row<BattleRequirement>, public ChallengeRequirement {
 public:
  int BattleRequirementId = 0;
  int BattleId = 0;
  struct Fields : JoinedFields<FieldList<&BattleRequirement::BattleRequirementId, &BattleRequirement::BattleId>,
                               ChallengeRequirement::Fields> {};

  std::shared_ptr<Localization::BattleRequirement> ReqLang() const;
  std::string Description() const override;

 private:
  Remembered<Localization::BattleRequirement> lang_;
};

}  // namespace Tovani::KIV::DB
