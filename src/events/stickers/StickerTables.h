#pragma once
#include <memory>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "base/Format.h"
#include "engine/data/Math.h"
#include "events/EachYear.h"
#include "rewards/RewardData.h"

// What the sample book consists of: seasons, albums, stickers, and what they bring.

namespace Tovani::KIV::DB {

// A sample of cloth that the player can win, and stick into its album.
class Sticker {
 public:
  int StickerId = 0, StickerAlbumId = 0;
  std::string Title;
  int Rarity = 0;  // from 1 to 5 stars
  struct Fields : FieldList<&Sticker::StickerId, &Sticker::StickerAlbumId, &Sticker::Title, &Sticker::Rarity> {};

  std::string Image() const { return Format("Images/2x/Sticker/Sticker/{0}.etc2.pvr", PictureOf(StickerId)); }
  std::string LocaleTitle() const;
};

// Stickers that belong together.
class StickerAlbum {
 public:
  int StickerAlbumId = 0, StickerSeasonId = 0;
  std::string Title;
  std::string AlbumColor;  // "#F5DCD6"
  struct Fields : FieldList<&StickerAlbum::StickerAlbumId, &StickerAlbum::StickerSeasonId, &StickerAlbum::Title,
                            &StickerAlbum::AlbumColor> {};

  std::string Image() const { return Format("Images/2x/Sticker/Album/{0}.etc2.pvr", PictureOf(StickerAlbumId)); }
  std::string LocaleTitle() const;
  ::Color Color() const;
};

// The time in which the albums can be filled.
class StickerSeason {
 public:
  int StickerSeasonId = 0;
  std::string Title;
  DateTime SeasonalStartDateTime, SeasonalEndDateTime;
  struct Fields : FieldList<&StickerSeason::StickerSeasonId, &StickerSeason::Title, &StickerSeason::SeasonalStartDateTime,
                            &StickerSeason::SeasonalEndDateTime> {};

  std::string BGPath() const { return Format("Images/2x/Sticker/StickerSeason/{0}.etc2.pvr", StickerSeasonId); }
  std::string IconPath() const { return "icon-sticker"; }
  std::string LocaleTitle() const;
};

}  // namespace Tovani::KIV::DB

namespace Tovani::KIV::Localization {

// The titles of the same rows in one language.
struct Sticker {
  int StickerId = 0;
  std::string Title;
  struct Fields : FieldList<&Sticker::StickerId, &Sticker::Title> {};
};
struct StickerAlbum {
  int StickerAlbumId = 0;
  std::string Title;
  struct Fields : FieldList<&StickerAlbum::StickerAlbumId, &StickerAlbum::Title> {};
};
struct StickerSeason {
  int StickerSeasonId = 0;
  std::string Title;
  struct Fields : FieldList<&StickerSeason::StickerSeasonId, &StickerSeason::Title> {};
};

}  // namespace Tovani::KIV::Localization

// One of the things that a complete season brings.
struct StickerSeasonReward {
  int StickerSeasonRewardId = 0, StickerSeasonId = 0, RewardTypeId = 0, RewardContentId = 0, RewardValue = 0, CollectionId = 0;
  struct Fields : FieldList<&StickerSeasonReward::StickerSeasonRewardId, &StickerSeasonReward::StickerSeasonId,
                            &StickerSeasonReward::RewardTypeId, &StickerSeasonReward::RewardContentId,
                            &StickerSeasonReward::RewardValue, &StickerSeasonReward::CollectionId> {};

  ::RewardType RewardType() const { return ::RewardType(RewardTypeId); }
  ::RewardData RewardData() const { return {RewardType(), RewardValue, RewardContentId}; }
};

// One of the things that a complete album brings.
struct StickerAlbumReward {
  int StickerAlbumRewardId = 0, StickerAlbumId = 0, RewardTypeId = 0, RewardContentId = 0, RewardValue = 0;
  struct Fields : FieldList<&StickerAlbumReward::StickerAlbumRewardId, &StickerAlbumReward::StickerAlbumId,
                            &StickerAlbumReward::RewardTypeId, &StickerAlbumReward::RewardContentId, &StickerAlbumReward::RewardValue> {};

  ::RewardType RewardType() const { return ::RewardType(RewardTypeId); }
  ::RewardData RewardData() const { return {RewardType(), RewardValue, RewardContentId}; }
};

// What spare stickers are worth. Rows with one id are one offer: the first one's price buys all of them.
struct StickerExchange {
  int StickerExchangeId = 0;
  int SourceRewardTypeId = 0, SourceRewardContentId = 0, SourceRewardAmount = 0;
  int TargetRewardTypeId = 0, TargetRewardContentId = 0, TargetRewardAmount = 0;
  struct Fields : FieldList<&StickerExchange::StickerExchangeId, &StickerExchange::SourceRewardTypeId,
                            &StickerExchange::SourceRewardContentId, &StickerExchange::SourceRewardAmount,
                            &StickerExchange::TargetRewardTypeId, &StickerExchange::TargetRewardContentId,
                            &StickerExchange::TargetRewardAmount> {};

  RewardType SourceRewardType() const { return RewardType(SourceRewardTypeId); }
  RewardType TargetRewardType() const { return RewardType(TargetRewardTypeId); }
  RewardData TargetRewardData() const { return {TargetRewardType(), TargetRewardAmount, TargetRewardContentId}; }
};

// All that the sample book is made of, with the titles in the player's language.
struct StickerTables {
  std::vector<std::shared_ptr<Tovani::KIV::DB::Sticker>> Sticker;
  std::vector<std::shared_ptr<Tovani::KIV::DB::StickerAlbum>> StickerAlbum;
  std::vector<std::shared_ptr<Tovani::KIV::DB::StickerSeason>> StickerSeason;
  std::vector<::StickerSeasonReward> StickerSeasonReward;
  std::vector<::StickerAlbumReward> StickerAlbumReward;
  std::vector<::StickerExchange> StickerExchange;
  std::vector<Tovani::KIV::Localization::Sticker> StickerTitles;
  std::vector<Tovani::KIV::Localization::StickerAlbum> AlbumTitles;
  std::vector<Tovani::KIV::Localization::StickerSeason> SeasonTitles;
  struct Fields : FieldList<&StickerTables::Sticker, &StickerTables::StickerAlbum, &StickerTables::StickerSeason,
                            &StickerTables::StickerSeasonReward, &StickerTables::StickerAlbumReward, &StickerTables::StickerExchange,
                            JsonName<"{0}/Sticker/language.db">(&StickerTables::StickerTitles),
                            JsonName<"{0}/StickerAlbum/language.db">(&StickerTables::AlbumTitles),
                            JsonName<"{0}/StickerSeason/language.db">(&StickerTables::SeasonTitles)> {};
};
