#pragma once
#include <string>

#include "base/DateTime.h"

// The player's entry in one contest.
struct ContestEntityInfo {
  int contest_id = 0;
  std::string contest_name;
  std::string ContestType;
  std::string user_id, user_name;
  float base_percent = 0;
  DateTime vote_ends_date;
  int zoom_level = 0;
  std::string bg_path;
};
