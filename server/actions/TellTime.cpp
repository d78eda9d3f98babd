#include "base/DateTime.h"
#include "server/actions/Actions.h"

// The game reads the "Date" that every answer carries; it only wants some body with it.
Answer TellTime(const Call&, World&) { return JsonAnswer(DateTime::Now()); }
