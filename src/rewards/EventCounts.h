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
