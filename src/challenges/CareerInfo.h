#pragma once
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "challenges/ChallengeStatus.h"

// The player's record of one career stage.
struct CareerInfo {
  int CareerId = 0;
  float Star = 0, Score = 0;
  std::vector<int> WearIdList;
  CareerStatus Status = CareerStatus::LOCK;
  DateTime ResultDate;  // of a submitted look
  DateTime CompleteDate;
  bool IsRewarded = false;
  std::string ImagePath;

  int GetRank() const { return 2000 - 36 * int(Score - 50); }  // the best look is 236th

  struct Fields : FieldList<&CareerInfo::CareerId, &CareerInfo::Star, &CareerInfo::Score, &CareerInfo::WearIdList, &CareerInfo::Status,
                            &CareerInfo::ResultDate, &CareerInfo::CompleteDate, &CareerInfo::IsRewarded, &CareerInfo::ImagePath> {};
};
