#pragma once
#include <memory>
#include <string_view>

#include "rewards/RewardType.h"

class TransactionLog;
struct Sprite;

// Knows what there is to win.
class RewardManager {
 public:
  // Tables and servers name types freely: "Coin", "coins", "3" or "product card". What can't be understood is logged and None.
  static RewardType GetRewardType(std::string_view enumString);

  static std::shared_ptr<Sprite> GetThumbnailSprite(RewardType type, int contentId, int amount);  // none when it has none

  // Whether the player has so much of it. A content id names the collection or the tier.
  static bool CanSpendCurrency(RewardType type, int amount, int contentId);
  static int Balance(RewardType type, int contentId);

  // One for each kind that is counted, made at the first question; none for the others.
  static std::shared_ptr<TransactionLog> GetTransactionLog(RewardType type);
};
