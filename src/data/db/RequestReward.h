#pragma once
#include "data/sqlite/Row.h"
#include "rewards/RewardData.h"

namespace Tovani::KIV::DB {

// What a request pays for a number of stars.
class RequestReward : public SQLite::Row<RequestReward> {
 public:
  int RequestRewardId = 0;
  int RequestStarId = 0;
  int RewardTypeId = 0;  // a ::RewardType
  int Value = 0;         // how many, or which one
  struct Fields : FieldList<&RequestReward::RequestRewardId, &RequestReward::RequestStarId, &RequestReward::RewardTypeId,
                            &RequestReward::Value> {};

  ::RewardType RewardTypeEnum() const { return ::RewardType(RewardTypeId); }
  RewardData Data() const {
    const auto type = RewardTypeEnum();
    const bool isOne = type == ::RewardType::Product || type == ::RewardType::CollectionCard || type == ::RewardType::SpinWheel;
    return isOne ? RewardData{type, 1, Value} : RewardData{type, Value};
  }
};

}  // namespace Tovani::KIV::DB
