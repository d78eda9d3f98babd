#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// A level of the player: what it takes to reach it, and what it gives.
class Level : public SQLite::Row<Level> {
 public:
  int LevelId = 0;
  int TotalXp = 0;    // since the beginning
  int RequireXp = 0;  // within the level
  int RewardTicket = 0, RewardGem = 0, RewardCoin = 0;
  struct Fields : FieldList<&Level::LevelId, &Level::TotalXp, &Level::RequireXp, &Level::RewardTicket, &Level::RewardGem,
                            &Level::RewardCoin> {};
};

}  // namespace Tovani::KIV::DB
