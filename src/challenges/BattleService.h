#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "challenges/BattleInfo.h"
#include "challenges/BattleScore.h"
#include "core/NotifyProperty.h"
#include "messages/Battles.h"

namespace Tovani::KIV::DB { class Battle; }

// Knows the battles and what they ask of a look, and finds somebody to fight against. The player has one battle at a time.
class BattleService : public NotifyPropertyBase {
  template <class Row> using List = std::vector<std::shared_ptr<Row>>;
  using Battle = Tovani::KIV::DB::Battle;
  using Requirements = List<Tovani::KIV::DB::BattleRequirement>;

 public:
  bool BattleListChanged = true;  // raised for lists that are open

  List<Battle> GetBattleList() const;
  std::shared_ptr<Battle> GetBattle(int battleId) const;      // none when there is no such battle
  std::shared_ptr<Battle> GetNextBattle(int battleId) const;  // any other one, as long as there is one
  std::shared_ptr<Battle> GetCurrentPlayingBattle() const;    // the same until it is over
  Requirements GetBattleRequirementListByBattleId(int battleId) const;
  Requirements GetBattleBonusListByBattleId(int battleId) const;
  Requirements GetBattleRestrictionListByBattleId(int battleId) const;

  // Not stored yet.
  std::shared_ptr<BattleInfo> CreateBattleInfo(const Battle& battle, BattleStatus status, bool notifyUpdate);

  // What she wears now is the player's look, with its score.
  void Submit(const Battle& battle) const;
  static BattleScore ScoreOf(const std::vector<int>& productIds);  // without what has left the catalogue
  // After both have been compared. What she was submitted in has been used, and another battle begins.
  void UnlockNextBattle(const Battle& battle);

  // The server's part. Nobody comes when it knows nobody; without an answer there is no call.
  void PickBattleRecord(const Battle& battle, std::function<void(std::optional<BattleLook> opponent)> callBack) const;
  void ActionSubmitBattle(const Battle& battle) const;
};
