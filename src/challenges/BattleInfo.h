#pragma once
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "challenges/ChallengeStatus.h"
#include "messages/ContestEntityInfo.h"

// The player's record of one battle, and the opponent's look in it.
struct BattleInfo {
  int BattleId = 0;
  int RecordId = 0;
  std::string UserId, UserName;  // the opponent's
  int Score = 0;
  ContestEntityEquipmentMeta EquipmentMeta;
  std::vector<int> WearIdList;
  BattleStatus Status = BattleStatus::LOCK;
  DateTime ResultDate, CompleteDate;
  bool IsRewarded = false, FeePaid = false, IsSubmitted = false;
  std::string ImagePath;
  struct Fields : FieldList<JsonName<"battleId">(&BattleInfo::BattleId), JsonName<"recordId">(&BattleInfo::RecordId),
                            JsonName<"userDeviceId">(&BattleInfo::UserId), JsonName<"userName">(&BattleInfo::UserName),
                            JsonName<"score">(&BattleInfo::Score), JsonName<"meta">(&BattleInfo::EquipmentMeta),
                            &BattleInfo::WearIdList, &BattleInfo::Status, &BattleInfo::ResultDate, &BattleInfo::CompleteDate,
                            &BattleInfo::IsRewarded, &BattleInfo::FeePaid, &BattleInfo::IsSubmitted, &BattleInfo::ImagePath> {};
};
