#pragma once
#include <memory>
#include <vector>

#include "challenges/BattleInfo.h"
#include "core/NotifyProperty.h"

namespace Tovani::KIV::DB {
class Battle;
class BattleRequirement;
}

// Knows the battles and what they ask of a look.
class BattleService : public NotifyPropertyBase {
  using Requirements = std::vector<std::shared_ptr<Tovani::KIV::DB::BattleRequirement>>;

 public:
  bool BattleListChanged = true;  // raised for lists that are open

  Requirements GetBattleRequirementListByBattleId(int battleId) const;
  Requirements GetBattleBonusListByBattleId(int battleId) const;
  Requirements GetBattleRestrictionListByBattleId(int battleId) const;

  // Not stored yet.
  std::shared_ptr<BattleInfo> CreateBattleInfo(const Tovani::KIV::DB::Battle& battle, BattleStatus status, bool notifyUpdate);
};
