#pragma once
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "challenges/ChallengeStatus.h"

// The player's record of one request.
struct RequestInfo {
  int RequestId = 0;
  float Star = 0, Score = 0;
  std::vector<int> WearIdList;
  RequestStatus Status = RequestStatus::LOCK;
  DateTime ResultDate, CompleteDate;
  bool IsRewarded = false, FeePaid = false;
  std::string ImagePath;
  struct Fields : FieldList<&RequestInfo::RequestId, &RequestInfo::Star, &RequestInfo::Score, &RequestInfo::WearIdList,
                            &RequestInfo::Status, &RequestInfo::ResultDate, &RequestInfo::CompleteDate, &RequestInfo::IsRewarded,
                            &RequestInfo::FeePaid, &RequestInfo::ImagePath> {};
};
