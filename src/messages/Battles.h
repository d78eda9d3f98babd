#pragma once
#include <string>

#include "messages/ContestEntityInfo.h"

// A battle is fought against a look that somebody else has sent in.

struct BattleLook {
  int BattleId = 0;
  int RecordId = 0;
  std::string UserId, UserName;
  int Score = 0;
  ContestEntityEquipmentMeta EquipmentMeta;
  std::string ImagePath;  // of the owner's picture, if there is one
  struct Fields : FieldList<&BattleLook::BattleId, &BattleLook::RecordId, &BattleLook::UserId, &BattleLook::UserName, &BattleLook::Score,
                            &BattleLook::EquipmentMeta, &BattleLook::ImagePath> {};
};

// Answered with a BattleLook, or null.
struct PickBattleRequest {
  static constexpr std::string_view Action = "actionPickBattleRecord";
  int battle_id = 0;
  int score = 0;      // the player's
  int win_rate = 50;  // how many of 100 opponents he beats for certain
  struct Fields : FieldList<&PickBattleRequest::battle_id, &PickBattleRequest::score, &PickBattleRequest::win_rate> {};
};

struct SubmitBattleRequest {
  static constexpr std::string_view Action = "actionSubmitBattle";
  static constexpr bool IsPosted = true;
  int battle_id = 0;
  int record_id = 0;
  std::string user_name, device_id;
  int score = 0;
  std::string meta;  // a ContestEntityEquipmentMeta
  struct Fields : FieldList<&SubmitBattleRequest::battle_id, &SubmitBattleRequest::record_id, &SubmitBattleRequest::user_name,
                            &SubmitBattleRequest::device_id, &SubmitBattleRequest::score, &SubmitBattleRequest::meta> {};
};
struct SubmitBattleReply {
  struct Record {
    int record_id = 0;
    struct Fields : FieldList<&Record::record_id> {};
  };
  std::string success = "0";  // or "1"
  Record data;
  struct Fields : FieldList<&SubmitBattleReply::success, &SubmitBattleReply::data> {};
};
