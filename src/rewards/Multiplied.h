#pragma once
#include "shell/FirebaseRemoteConfigService.h"

// An amount at today's rate. A rate that can't be read, and 0, change nothing. Halves go to the even number.
int Multiplied(int amount, FirebaseRemoteConfigService::Tag rate);
