#pragma once
#include "base/Fields.h"
#include "rewards/RewardType.h"

// Something that the player gets or gives: so many of a kind. What the content's id means depends on the type.
struct RewardData {
  ::RewardType RewardType = ::RewardType::None;
  int Amount = 0;
  int ContentId = 0;
  struct Fields : FieldList<&RewardData::RewardType, &RewardData::Amount, &RewardData::ContentId> {};

  bool IsPack() const { return RewardType == ::RewardType::Sticker && ContentId == 0; }  // it is opened, in a screen of its own

  static RewardData CreateData(::RewardType type, int amount, int contentId) { return {type, amount, contentId}; }
  friend bool operator==(const RewardData&, const RewardData&) = default;
};
