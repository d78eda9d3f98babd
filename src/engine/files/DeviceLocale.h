#pragma once
#include <string>

// The languages that the game knows, as the device names them.
enum class SystemLanguage { Unknown, English, Portuguese, ChineseTraditional, ChineseSimplified };

SystemLanguage DeviceLanguage();  // as the player has set the device

// Where the player has set the device to be: the country's name, or its code where the device doesn't know the name. Empty when
// none is set.
std::string DeviceRegion();
