#pragma once
#include "base/DateTime.h"

// For this program it is then, and its clock goes on from there, whatever the machine's clock says.
void SetNow(DateTime now);
