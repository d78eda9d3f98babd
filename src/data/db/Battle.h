#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// A match of two looks, the player's against somebody else's.
class Battle : public SQLite::Row<Battle> {
 public:
  int BattleId = 0;
  int TargetDealThemeId = 0;
  int OptionalZoomLevel = 0;
  int OptionalRotateAngle = 0;
  int Xp = 0;
  int ReqTicket = 0;  // the fee
  struct Fields : FieldList<&Battle::BattleId, &Battle::TargetDealThemeId, &Battle::OptionalZoomLevel,
                            &Battle::OptionalRotateAngle, &Battle::Xp, &Battle::ReqTicket> {};
};

}  // namespace Tovani::KIV::DB
