#pragma once
#include <string>

// What the player can do about it when she didn't get in, in her language. What isn't known here is told as the account service put it.
std::string WordsForTrouble(const std::string& message);
bool IsServerAway(const std::string& message);  // then nothing is known about her account
