#pragma once
#include <string>

#include "base/DateTime.h"

// Messages to a player who isn't looking at the game.
class Notifications {
 public:
  virtual ~Notifications() = default;
  virtual void Schedule(std::string title, std::string body, DateTime when) = 0;
  virtual void CancelPending() = 0;
  virtual void DismissShown() = 0;
};
