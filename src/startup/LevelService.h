#pragma once
#include <memory>
#include <string>
#include <vector>

#include "core/NotifyProperty.h"
#include "rewards/RewardData.h"

namespace Tovani::KIV::DB {
class Level;
class Product;
}
class UserDataService;

// Turns what the player spends on clothes into experience, and experience into levels. Both stand in the player's record.
class LevelService : public NotifyPropertyBase {
 public:
  using Level = std::shared_ptr<Tovani::KIV::DB::Level>;
  using Products = std::vector<std::shared_ptr<Tovani::KIV::DB::Product>>;

  explicit LevelService(std::shared_ptr<::UserDataService> player) : player_(std::move(player)) {}

  Level GetLevel(int levelId) const;  // none when there is no such level
  Level CurrentLevel() const;         // the last one for players whom the table doesn't reach
  bool IsLastLevel() const;
  int UserLevel() const;
  int UserXP() const;     // since the beginning
  int LevelXP() const;    // within the level
  int NewLevels() const;  // so many she has reached and not celebrated yet, maybe because the game ended before
  void NoteCelebrated(int levels);

  void AddXP(RewardType spent, int amount);  // coins and gems count
  void AddXP(int xp);                        // at the last level there is none to gain
  void CheatLevel() { AddXP(MissingXP()); }  // for developers: the next level
  // As far as the experience reaches. Each new level brings the products that it unlocks.
  bool CheckLevelUp();
  std::vector<Level> UpTo(const Tovani::KIV::DB::Level& last, int count) const;     // so many that follow each other
  static std::vector<RewardData> RewardsOf(const std::vector<Level>& levels);       // the money that reaching them brings
  static Products GiftsOf(const std::vector<Level>& levels);                        // without those that she had bought before
  static constexpr const char* Payment = "LevelUp";                                 // under which it is owed until it is celebrated

 private:
  int MissingXP() const;
  const std::vector<Level>& Levels() const;
  void Rise();

  const std::shared_ptr<::UserDataService> player_;
  mutable std::vector<Level> levels_;
};
