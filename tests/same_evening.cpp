#include <cstdlib>

#include "base/SetNow.h"

// All tests take place on the same evening and in English, whenever and wherever they run: the sample book, offers and contests change
// with the date, and the game speaks its machine's language.
static const struct SameEvening {
  SameEvening() {
    SetNow(DateTime::Of(2027, 1, 4, 19));
    for (const char* language : {"LC_ALL", "LC_MESSAGES", "LANG"}) unsetenv(language);
  }
} evening;
