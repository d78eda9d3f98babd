#pragma once
#include <string>

// What the makers write to the player, or ask her, is shown as it stands, unless it names one of the game's own texts:
// "tag:OpeningNight". That one is always in her language.
std::string InBoxText(const std::string& sent);
