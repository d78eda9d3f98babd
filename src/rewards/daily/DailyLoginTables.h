#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"

// What a day of the calendar may pay.
struct DailyLoginRewardSet {
  int id = 0;
  std::string type;  // by name, as RewardManager::GetRewardType reads it
  int amount = 0, productId = 0;
  struct Fields : FieldList<&DailyLoginRewardSet::id, &DailyLoginRewardSet::type, &DailyLoginRewardSet::amount,
                            &DailyLoginRewardSet::productId> {};
};

// The calendar: which set each day of a week pays, and the milestones among thirty days.
struct DailyLogin {
  std::string banner;
  int day1SetId = 0, day2SetId = 0, day3SetId = 0, day4SetId = 0, day5SetId = 0, day6SetId = 0;
  std::vector<int> day7SetId;  // two
  std::vector<int> totalDay8SetId, totalDay15SetId, totalDay22SetId, totalDay30SetId;
  std::vector<DailyLoginRewardSet> dailyLoginRewardSet;
  struct Fields : FieldList<&DailyLogin::banner, &DailyLogin::day1SetId, &DailyLogin::day2SetId, &DailyLogin::day3SetId,
                            &DailyLogin::day4SetId, &DailyLogin::day5SetId, &DailyLogin::day6SetId, &DailyLogin::day7SetId,
                            &DailyLogin::totalDay8SetId, &DailyLogin::totalDay15SetId, &DailyLogin::totalDay22SetId,
                            &DailyLogin::totalDay30SetId, &DailyLogin::dailyLoginRewardSet> {};
};

struct DailyLoginFile {
  DailyLogin daily_login;
  struct Fields : FieldList<&DailyLoginFile::daily_login> {};
};
struct DailyLoginTables {
  DailyLoginFile File;
  struct Fields : FieldList<JsonName<"DailyLogin">(&DailyLoginTables::File)> {};
};
