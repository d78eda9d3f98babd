#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "base/Ref.h"
#include "rewards/CurrencyType.h"
#include "rewards/RewardData.h"

class Image;
class Text;
class TransactionLog;
struct Sprite;

// Knows what there is to win.
class RewardManager {
 public:
  // Tables and servers name types freely: "Coin", "coins", "3" or "product card". What can't be understood is logged and None.
  static RewardType GetRewardType(std::string_view enumString);

  static RewardType GetRewardType(CurrencyType ct);

  static bool IsCountable(RewardType type);  // whether five of them and five more are ten

  static std::shared_ptr<Sprite> GetThumbnailSprite(RewardType type, int contentId);  // none when it has none
  static std::string GetDisplayName(RewardType rt, int content, bool isPlural);  // in the player's language

  // The picture, and how many of them for those that are counted, where there is a label. The action runs once the picture is there.
  static void SetRewardImage(const RewardData& rd, const Ref<Image>& image, const Ref<Text>& label, std::function<void()> onFinish = {});

  // Whether the player has so much of it. A content id names the collection or the tier.
  static bool CanSpendCurrency(RewardType type, int amount, int contentId);
  static int Balance(RewardType type, int contentId);

  // One for each kind that is counted, made at the first question; none for the others.
  static std::shared_ptr<TransactionLog> GetTransactionLog(RewardType type);
};
