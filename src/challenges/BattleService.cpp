#include "challenges/BattleService.h"

#include "challenges/RequirementRows.h"
#include "data/db/Battle.h"
#include "data/db/BattleRequirement.h"

BattleService::Requirements BattleService::GetBattleRequirementListByBattleId(int battleId) const {
  return RequirementRows<Tovani::KIV::DB::BattleRequirement>("battle", battleId, RequirementType::Requirement);
}
BattleService::Requirements BattleService::GetBattleBonusListByBattleId(int battleId) const {
  return RequirementRows<Tovani::KIV::DB::BattleRequirement>("battle", battleId, RequirementType::Bonus);
}
BattleService::Requirements BattleService::GetBattleRestrictionListByBattleId(int battleId) const {
  return RequirementRows<Tovani::KIV::DB::BattleRequirement>("battle", battleId, RequirementType::Restriction);
}

std::shared_ptr<BattleInfo> BattleService::CreateBattleInfo(const Tovani::KIV::DB::Battle& battle, BattleStatus status,
                                                            bool notifyUpdate) {
  auto info = std::make_shared<BattleInfo>(BattleInfo{.BattleId = battle.BattleId, .Status = status});
  if (notifyUpdate) OnPropertyChanged<&BattleService::BattleListChanged>();
  return info;
}
