#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// A stage of the player's career: a job with requirements, hints for sale and a result that takes its time.
class Career : public SQLite::Row<Career> {
 public:
  int CareerId = 0;  // the next stage has the next number
  int RewardProductId = 0;
  int OptionalZoomLevel = 0;
  int OptionalRotateAngle = 0;
  int ReqTicket = 0;  // the fee
  std::optional<std::string> PresetCategoryString, PresetProductString;  // ["12", "7"], or nothing
  float ResultTime = 0;  // hours from submitting a look to its result
  struct Fields : FieldList<&Career::CareerId, &Career::RewardProductId, &Career::OptionalZoomLevel, &Career::OptionalRotateAngle,
                            &Career::ReqTicket, Column<"preset_category">(&Career::PresetCategoryString),
                            Column<"preset_product">(&Career::PresetProductString), &Career::ResultTime> {};

  // Set by the result screens.
  bool ExtraScore = false;
  bool DoubleReward = false;
};

}  // namespace Tovani::KIV::DB
