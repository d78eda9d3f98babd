#include "challenges/BattleService.h"

#include "challenges/RequirementType.h"
#include "data/AppDataService.h"
#include "data/db/Battle.h"
#include "data/db/BattleRequirement.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "shell/ServiceManager.h"

using Tovani::KIV::DB::BattleRequirement;

namespace {

auto Rows(int battleId, RequirementType type) {
  return ServiceManager::Instance().AppDataService->Connection->Query<BattleRequirement>(
      "Select * from battle_requirement where battle_id = ? and requirement_type = ?", battleId, type);
}

}  // namespace

BattleService::Requirements BattleService::GetBattleRequirementListByBattleId(int battleId) const {
  return Rows(battleId, RequirementType::Requirement);
}
BattleService::Requirements BattleService::GetBattleBonusListByBattleId(int battleId) const {
  return Rows(battleId, RequirementType::Bonus);
}
BattleService::Requirements BattleService::GetBattleRestrictionListByBattleId(int battleId) const {
  return Rows(battleId, RequirementType::Restriction);
}

std::shared_ptr<BattleInfo> BattleService::CreateBattleInfo(const Tovani::KIV::DB::Battle& battle, BattleStatus status,
                                                            bool notifyUpdate) {
  auto info = std::make_shared<BattleInfo>(BattleInfo{battle.BattleId, status});
  if (notifyUpdate) OnPropertyChanged<&BattleService::BattleListChanged>();
  return info;
}
