#pragma once
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "base/Format.h"
#include "events/EachYear.h"

namespace Pellida::EndlessTreasureEvent {

// Drawers that open one after the other, some of them for money.
class EndlessTreasure {
 public:
  int EndlessTreasureId = 0;
  std::string TreasureName;  // for whoever writes the tables
  DateTime StartTime, EndTime;
  struct Fields : FieldList<&EndlessTreasure::EndlessTreasureId, &EndlessTreasure::TreasureName, &EndlessTreasure::StartTime,
                            &EndlessTreasure::EndTime> {};

  std::string BGPath() const { return Format("Images/2x/EndlessTreasure/{0}.etc2.pvr", PictureOf(EndlessTreasureId)); }
  std::string IconPath() const { return Format("Images/2x/EndlessTreasure/Icon/{0}.etc2.pvr", PictureOf(EndlessTreasureId)); }
};

// One thing that lies in a drawer.
class EndlessTreasureContent {
 public:
  int EndlessTreasureContentId = 0, EndlessTreasureId = 0, Level = 0, Order = 0;
  std::string SKU;  // of a drawer that is sold
  int RewardTypeId = 0;
  int Value = 0;  // of a product: its id
  struct Fields : FieldList<&EndlessTreasureContent::EndlessTreasureContentId, &EndlessTreasureContent::EndlessTreasureId,
                            &EndlessTreasureContent::Level, &EndlessTreasureContent::Order, &EndlessTreasureContent::SKU,
                            &EndlessTreasureContent::RewardTypeId, &EndlessTreasureContent::Value> {};
};

struct EndlessTreasureConfig {
  int EndlessTreasureConfigId = 0;
  std::string Key, Value;
  struct Fields : FieldList<&EndlessTreasureConfig::EndlessTreasureConfigId, &EndlessTreasureConfig::Key, &EndlessTreasureConfig::Value> {};
};

struct EndlessTreasureConfigTag {
  static constexpr const char* UnlockLevel = "UnlockLevel";  // of the player, from which she sees them
};

}  // namespace Pellida::EndlessTreasureEvent

namespace Tovani::KIV::Localization {

struct EndlessTreasure {
  int EndlessTreasureId = 0;
  std::string Name, Description;
  struct Fields : FieldList<&EndlessTreasure::EndlessTreasureId, &EndlessTreasure::Name, &EndlessTreasure::Description> {};
};

}  // namespace Tovani::KIV::Localization

namespace Pellida::EndlessTreasureEvent {

// All that the treasures are made of, with the texts in the player's language.
struct EndlessTreasureTables {
  std::vector<EndlessTreasureEvent::EndlessTreasure> EndlessTreasure;
  std::vector<EndlessTreasureEvent::EndlessTreasureContent> EndlessTreasureContent;
  std::vector<EndlessTreasureEvent::EndlessTreasureConfig> EndlessTreasureConfig;
  std::vector<Tovani::KIV::Localization::EndlessTreasure> Texts;
  struct Fields : FieldList<&EndlessTreasureTables::EndlessTreasure, &EndlessTreasureTables::EndlessTreasureContent,
                            &EndlessTreasureTables::EndlessTreasureConfig, JsonName<"{0}/language.db">(&EndlessTreasureTables::Texts)> {};
};

}  // namespace Pellida::EndlessTreasureEvent
