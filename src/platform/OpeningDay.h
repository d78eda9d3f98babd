#pragma once
#include "base/DateTime.h"

// Nobody has played before the House opened: a machine that believes in an earlier day has a wrong clock.
inline DateTime OpeningDay() { return DateTime::Of(2026, 1, 1); }
