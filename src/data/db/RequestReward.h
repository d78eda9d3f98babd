#pragma once
#include "data/sqlite/Row.h"
#include "rewards/RewardType.h"

namespace Tovani::KIV::DB {

// What a request pays for a number of stars.
class RequestReward : public SQLite::Row<RequestReward> {
 public:
  int RequestRewardId = 0;
  int RequestStarId = 0;
  int RewardTypeId = 0;  // a ::RewardType
  int Value = 0;
  struct Fields : FieldList<&RequestReward::RequestRewardId, &RequestReward::RequestStarId, &RequestReward::RewardTypeId,
                            &RequestReward::Value> {};

  ::RewardType RewardTypeEnum() const { return ::RewardType(RewardTypeId); }
};

}  // namespace Tovani::KIV::DB
