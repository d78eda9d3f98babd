#pragma once
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"

// An outfit: the products worn in it.
struct ContestEntityEquipmentMeta {
  std::vector<int> EquippedProducts;
  struct Fields : FieldList<&ContestEntityEquipmentMeta::EquippedProducts> {};
};

// The player's entry in one contest.
struct ContestEntityInfo {
  int contest_id = 0;
  std::string contest_name;
  int record_id = 0;  // on the server
  std::string user_id, user_name;
  std::string image_path;  // empty until a look is submitted
  ContestEntityEquipmentMeta equipment_meta, PreEnter_equipment_meta;
  std::string bg_path;
  int zoom_level = 0;
  std::string rank;  // empty or "0" before there is a result
  std::string score;
  bool rewarded = false, deleted = false;
  int submitted_count = 0;
  int total_user_count = 0;
  float base_percent = 0;
  DateTime vote_ends_date, CompleteDate;
  std::string ContestType;
  int CoinSpent = 0, GemSpent = 0;  // while dressing for it
  bool FeePaid = false;
  int SelfVoteCount = 0;

  bool IsFashionContest() const { return ContestType == "Fashion"; }
  bool IsMakeupContest() const { return ContestType == "Makeup"; }
  bool IsDailyContest() const { return ContestType == "Daily"; }

  struct Fields : FieldList<JsonName<"contestId">(&ContestEntityInfo::contest_id), &ContestEntityInfo::contest_name,
                            JsonName<"recordId">(&ContestEntityInfo::record_id), JsonName<"userDeviceId">(&ContestEntityInfo::user_id),
                            JsonName<"userName">(&ContestEntityInfo::user_name),
                            JsonName<"submittedImagePath">(&ContestEntityInfo::image_path),
                            JsonName<"meta">(&ContestEntityInfo::equipment_meta),
                            JsonName<"pre_meta">(&ContestEntityInfo::PreEnter_equipment_meta),
                            JsonName<"backgroundPath">(&ContestEntityInfo::bg_path), &ContestEntityInfo::zoom_level,
                            &ContestEntityInfo::rank, &ContestEntityInfo::score, &ContestEntityInfo::rewarded,
                            &ContestEntityInfo::deleted, &ContestEntityInfo::submitted_count,
                            JsonName<"totalUser">(&ContestEntityInfo::total_user_count), &ContestEntityInfo::base_percent,
                            &ContestEntityInfo::vote_ends_date, &ContestEntityInfo::CompleteDate, &ContestEntityInfo::ContestType,
                            &ContestEntityInfo::CoinSpent, &ContestEntityInfo::GemSpent, &ContestEntityInfo::FeePaid,
                            &ContestEntityInfo::SelfVoteCount> {};
};
