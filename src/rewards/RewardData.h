#pragma once
#include "base/Fields.h"
#include "rewards/RewardType.h"

// Something that the player gets or gives: so many of a kind. What the content's id means depends on the type.
struct RewardData {
  ::RewardType RewardType = ::RewardType::None;
  int Amount = 0;
  int ContentId = 0;
  struct Fields : FieldList<&RewardData::RewardType, &RewardData::Amount, &RewardData::ContentId> {};

  // Stickers or cards of no kind in particular: they are opened, in a screen of their own.
  bool IsPack() const {
    return ContentId == 0 && (RewardType == ::RewardType::Sticker || RewardType == ::RewardType::CollectionCard);
  }

  static RewardData CreateData(::RewardType type, int amount, int contentId) { return {type, amount, contentId}; }
  friend bool operator==(const RewardData&, const RewardData&) = default;
};
