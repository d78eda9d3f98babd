#include "base/SetNow.h"

// All tests take place on the same evening, whenever they run: the sample book, offers and contests change with the date.
static const struct SameEvening {
  SameEvening() { SetNow(DateTime::Of(2027, 1, 4, 19)); }
} evening;
