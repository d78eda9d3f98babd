#pragma once
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "base/Format.h"
#include "events/EachYear.h"

namespace Pellida::EndlessVideoEvent {

// An evening at the pictures: levels that open one after the other, some of them for a film.
class EndlessVideo {
 public:
  int EndlessVideoId = 0;
  std::string TreasureName;  // for whoever writes the tables
  DateTime StartTime, EndTime;
  struct Fields : FieldList<&EndlessVideo::EndlessVideoId, &EndlessVideo::TreasureName, &EndlessVideo::StartTime,
                            &EndlessVideo::EndTime> {};

  std::string PanelBG() const { return Format("EndlessVideo/Images/{0}/EndlessVideo_panel_bg.etc2.pvr", PictureOf(EndlessVideoId)); }
};

// One thing that a level brings.
class EndlessVideoContent {
 public:
  int EndlessVideoContentId = 0, EndlessVideoId = 0, Level = 0, Order = 0;
  bool RequireVideo = false;
  int RewardTypeId = 0;
  int Value = 0;  // of a product: its id
  struct Fields : FieldList<&EndlessVideoContent::EndlessVideoContentId, &EndlessVideoContent::EndlessVideoId, &EndlessVideoContent::Level,
                            &EndlessVideoContent::Order, &EndlessVideoContent::RequireVideo, &EndlessVideoContent::RewardTypeId,
                            &EndlessVideoContent::Value> {};
};

struct EndlessVideoConfig {
  int EndlessVideoConfigId = 0;
  std::string Key, Value;
  struct Fields : FieldList<&EndlessVideoConfig::EndlessVideoConfigId, &EndlessVideoConfig::Key, &EndlessVideoConfig::Value> {};
};

struct EndlessVideoConfigTag {
  static constexpr const char* UnlockLevel = "UnlockLevel";  // of the player, from which she sees them
  static constexpr const char* Cooldown = "Cooldown";        // seconds between two films
};

}  // namespace Pellida::EndlessVideoEvent

namespace Tovani::KIV::Localization {

struct EndlessVideo {
  int EndlessVideoId = 0;
  std::string Name, Description;
  struct Fields : FieldList<&EndlessVideo::EndlessVideoId, &EndlessVideo::Name, &EndlessVideo::Description> {};
};

}  // namespace Tovani::KIV::Localization

namespace Pellida::EndlessVideoEvent {

// All that the films' ladders are made of, with the texts in the player's language.
struct EndlessVideoTables {
  std::vector<EndlessVideoEvent::EndlessVideo> EndlessVideo;
  std::vector<EndlessVideoEvent::EndlessVideoContent> EndlessVideoContent;
  std::vector<EndlessVideoEvent::EndlessVideoConfig> EndlessVideoConfig;
  std::vector<Tovani::KIV::Localization::EndlessVideo> Texts;
  struct Fields : FieldList<&EndlessVideoTables::EndlessVideo, &EndlessVideoTables::EndlessVideoContent,
                            &EndlessVideoTables::EndlessVideoConfig, JsonName<"{0}/language.db">(&EndlessVideoTables::Texts)> {};
};

}  // namespace Pellida::EndlessVideoEvent
