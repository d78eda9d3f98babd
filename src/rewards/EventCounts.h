#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"

// What the player holds of the timed events.

struct UserCollection {
  int CollectionId = 0, CardCount = 0;
  struct Fields : FieldList<&UserCollection::CollectionId, &UserCollection::CardCount> {};
};

struct UserCollectionContent {
  int CollectionId = 0, CollectionContentId = 0;
  struct Fields : FieldList<&UserCollectionContent::CollectionId, &UserCollectionContent::CollectionContentId> {};
};

struct UserCollectionBingo {
  int CollectionId = 0, CollectionBingoId = 0;
  struct Fields : FieldList<&UserCollectionBingo::CollectionId, &UserCollectionBingo::CollectionBingoId> {};
};

struct UserSpinWheel {
  int SpinCount = 0, SpinTierLevel = 0;
  struct Fields : FieldList<&UserSpinWheel::SpinCount, &UserSpinWheel::SpinTierLevel> {};
};

struct UserStickerData {
  std::vector<int> StickersOwned;
  std::string StickersOwnedNotReadString;  // a JSON list of ids
  std::vector<int> AlbumRewardsClaimed;
  bool SeasonRewardsClaimed = false;
  int StickerPoints = 0;
  struct Fields : FieldList<&UserStickerData::StickersOwned, &UserStickerData::StickersOwnedNotReadString,
                            &UserStickerData::AlbumRewardsClaimed, &UserStickerData::SeasonRewardsClaimed,
                            &UserStickerData::StickerPoints> {};
};

// How far the player is with one thing that a level of a ladder brings.
struct LadderStep {
  int ContentId = 0;
  bool IsUnlocked = false, IsClaimed = false;  // paid for, with money or a film; taken
};
struct UserEndlessTreasureContent : LadderStep {
  struct Fields : FieldList<JsonName<"EndlessTreasureContentId">(&LadderStep::ContentId), &LadderStep::IsUnlocked, &LadderStep::IsClaimed> {};
};
struct UserEndlessVideoContent : LadderStep {
  struct Fields : FieldList<JsonName<"EndlessVideoContentId">(&LadderStep::ContentId), &LadderStep::IsUnlocked, &LadderStep::IsClaimed> {};
};
