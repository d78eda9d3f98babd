#pragma once
#include <memory>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "base/Format.h"
#include "rewards/RewardType.h"

namespace Pellida::CollectionsEvent {

// Twelve pieces that belong together, won with cards.
class Collection {
 public:
  int CollectionId = 0;
  std::string Name;
  DateTime SeasonalStartDateTime, SeasonalEndDateTime;  // the earliest date: none
  struct Fields : FieldList<&Collection::CollectionId, &Collection::Name, &Collection::SeasonalStartDateTime,
                            &Collection::SeasonalEndDateTime> {};

  const std::string& EventName() const { return Name; }
  int ItemCount() const;
  TimeSpan TimeLeft() const;  // below zero after its end
  std::string BannerPath() const { return Format("Images/2x/Collection/{0}.etc2.pvr", CollectionId); }
};

// A piece of a collection. Those of one collection fill its grid row by row, in the file's order.
struct CollectionContent {
  int CollectionContentId = 0, CollectionId = 0, RewardTypeId = 0;
  int Value = 0;  // a product's id
  struct Fields : FieldList<&CollectionContent::CollectionContentId, &CollectionContent::CollectionId, &CollectionContent::RewardTypeId,
                            &CollectionContent::Value> {};

  ::RewardType RewardType() const { return ::RewardType(RewardTypeId); }
};

// What a full row or column of a grid pays, in every collection.
struct CollectionBingo {
  int CollectionBingoId = 0, Row = 0, Column = 0;
  std::string RewardType;
  int RewardTypeId = 0, Value = 0;
  struct Fields : FieldList<&CollectionBingo::CollectionBingoId, &CollectionBingo::Row, &CollectionBingo::Column,
                            &CollectionBingo::RewardType, &CollectionBingo::RewardTypeId, &CollectionBingo::Value> {};

  ::RewardType RewardTypeEnum() const { return ::RewardType(RewardTypeId); }
};

// Cards that the shop sells.
struct CollectionPacks {
  int CollectionPacksId = 0;
  std::string CostType;
  int CostTypeId = 0, CostValue = 0;
  std::string RewardType;
  int RewardTypeId = 0, RewardValue = 0;
  std::string Highlight;
  struct Fields : FieldList<&CollectionPacks::CollectionPacksId, &CollectionPacks::CostType, &CollectionPacks::CostTypeId,
                            &CollectionPacks::CostValue, &CollectionPacks::RewardType, &CollectionPacks::RewardTypeId,
                            &CollectionPacks::RewardValue, &CollectionPacks::Highlight> {};
};

struct CollectionConfig {
  std::string Config, Value;
  struct Fields : FieldList<&CollectionConfig::Config, &CollectionConfig::Value> {};
};

}  // namespace Pellida::CollectionsEvent

namespace Tovani::KIV::Localization {

struct Collection {
  int CollectionId = 0;
  std::string Title;
  struct Fields : FieldList<&Collection::CollectionId, &Collection::Title> {};
};

}  // namespace Tovani::KIV::Localization

namespace Pellida::CollectionsEvent {

// All that the collections are made of, with the titles in the player's language.
struct CollectionTables {
  std::vector<std::shared_ptr<CollectionsEvent::Collection>> Collection;
  std::vector<CollectionsEvent::CollectionContent> CollectionContent;
  std::vector<CollectionsEvent::CollectionBingo> CollectionBingo;
  std::vector<CollectionsEvent::CollectionPacks> CollectionPacks;
  std::vector<CollectionsEvent::CollectionConfig> CollectionConfig;
  std::vector<Tovani::KIV::Localization::Collection> Titles;
  struct Fields : FieldList<&CollectionTables::Collection, &CollectionTables::CollectionContent, &CollectionTables::CollectionBingo,
                            &CollectionTables::CollectionPacks, &CollectionTables::CollectionConfig,
                            JsonName<"{0}/Collection/language.db">(&CollectionTables::Titles)> {};
};

}  // namespace Pellida::CollectionsEvent
