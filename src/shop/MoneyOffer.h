#pragma once
#include <memory>
#include <string>
#include <vector>

#include "rewards/RewardData.h"

namespace Tovani::KIV::DB { class Convertion; class IAP; }

// One purchase that covers all that the player is short of: its gems buy the missing coins and tickets, and what is left of them is hers.
struct MoneyOffer {
  std::shared_ptr<Tovani::KIV::DB::IAP> Item;  // none when the store sells no gems
  std::vector<RewardData> Goods;
  std::string DebugText;  // how it was reckoned, for developers

  using Items = std::vector<std::shared_ptr<Tovani::KIV::DB::IAP>>;
  using Conversions = std::vector<std::shared_ptr<Tovani::KIV::DB::Convertion>>;
  static MoneyOffer For(const std::vector<RewardData>& missing, const Items& items, const Conversions& conversions);
  static int GetCeiling(RewardType type, int amount);  // nobody buys 1287 coins
};
