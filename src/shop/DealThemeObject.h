#pragma once
#include "base/DateTime.h"

// What the player has made of one deal theme.
struct DealThemeObject {
  int DealThemeId = 0;
  DateTime StartDate, EndDate;
  bool IsPurchased = false;
  bool HasRead = false;
};
