#pragma once
#include <string>

#include "base/DateTime.h"

std::string TimeLeft(DateTime until);  // "2h 5m ", or nothing once it is over
