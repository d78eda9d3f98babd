#pragma once
#include "data/Remembered.h"
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization { class Level; }

namespace Tovani::KIV::DB {

class Product;

// A level of the player: what it takes to reach it, and what it gives.
class Level : public SQLite::Row<Level> {
 public:
  int LevelId = 0;
  int TotalXp = 0;    // since the beginning
  int RequireXp = 0;  // within the level
  int RewardTicket = 0, RewardGem = 0, RewardCoin = 0;
  struct Fields : FieldList<&Level::LevelId, &Level::TotalXp, &Level::RequireXp, &Level::RewardTicket, &Level::RewardGem,
                            &Level::RewardCoin> {};

  std::shared_ptr<Localization::Level> LevelLang() const;
  std::string LevelUpMessage() const;
  std::string ImagePath() const;  // below the content root, the same for all

  // What unlocks at this level, once the player has reached it, and at the next one.
  std::vector<std::shared_ptr<Product>> Products() const;
  std::vector<std::shared_ptr<Product>> NextLevelProducts() const;

 private:
  Remembered<Localization::Level> lang_;
  RememberedList<Product> products_, nextLevelProducts_;
};

}  // namespace Tovani::KIV::DB
