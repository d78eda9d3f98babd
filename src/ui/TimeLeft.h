#pragma once
#include <string>

#include "base/DateTime.h"

std::string TimeLeft(DateTime until);  // "2h 5m ", or nothing once it is over

namespace TextHelpers {
std::string GetLeastTimeFormat(TimeSpan timeLeft);  // its two largest units: "2d 5h"
}
