#pragma once
#include <string>

// Where the player has set the device to be: the country's name, or its code where the device doesn't know the name. Empty when
// none is set.
std::string DeviceRegion();
