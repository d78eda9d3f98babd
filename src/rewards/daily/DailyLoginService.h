#pragma once
#include <array>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Ref.h"
#include "rewards/RewardData.h"

struct DailyLogin;

// The calendar in the cloakroom. Whoever comes back on the next day gets more, for seven days, and starts again after a day that was
// missed: on which she wasn't there, for the gift only comes when the game starts. Beside it every visit counts towards the milestones of
// thirty days.
class DailyLoginService : public Mortal {
 public:
  static constexpr int DaysOfStreak = 7;
  static constexpr std::array Milestones{8, 15, 22, 30};

  // Runs the action once the calendar is here, or can't be had: then there is none in this run of the game.
  void DownloadJson(std::function<void()> done);
  void Setup(const DailyLogin& calendar);

  bool ShowDailyLoginPanel = false;  // today's gift is still to be collected
  int LastLoginDayDiff = -1;         // days from the last gift to this start of the game; more than 1 when one was missed

  const std::vector<RewardData>& DayReward(int day) const;      // of a day from 1 to 7; the last one has two
  const std::vector<RewardData>& TotalDayReward(int day) const;  // of a milestone; none on other days
  std::string BannerImagePath() const;

  int CollectedDays() const;  // of this streak, from 0 to 6
  int TotalDays() const;      // of thirty
  int Today() const { return CollectedDays() + 1; }

  // Pays today's gift and counts the day, in one frame.
  void GetRewards();

  // Whole days of the calendar; -1, with a line in the log, when the first date is the later one.
  static int DayDiff(DateTime from, DateTime to);

  // For developers
  void CheatAddTotalDailyLoginDay();
  void CheatAddContinuousDailyLoginDay();
  void ResetTotalDailyLoginDay();
  void ResetContinuousDailyLoginDay();

 private:
  int DaysSinceLastGift(DateTime now) const;
  void NoteDay();
  void UpdateDailyLoginData();

  std::string banner_;
  std::array<std::vector<RewardData>, DaysOfStreak> days_;
  std::map<int, std::vector<RewardData>> milestones_;
  DateTime thisLoginTime_, today_;
};
