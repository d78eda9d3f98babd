#pragma once
#include <functional>
#include <string>
#include <vector>

#include "base/DateTime.h"

// Something that happens in a contest while the player may be away.
struct ContestReminder {
  enum class Kind { Voting, NewChallenge, Result } About;
  std::string ContestTitle;
  DateTime Time;  // of the game's clock
};

// Reminds the player of contests on the device's own screen, as far as the player's settings allow.
class MobileNotificationService {
 public:
  // What there is to be reminded of; the contest lobby tells it.
  std::function<std::vector<ContestReminder>()> Reminders;

  void ScheduleNotification(const std::string& title, const std::string& body, DateTime localTime);
  void DisableAllNotifications();    // those that are shown
  void ReScheduleAllNotification();  // all contest reminders, anew
};
