#pragma once
#include "wardrobe/cloth/Prints.h"

// Pictures that are sewn on or printed once; clear around them. "crest", "mission", "slogan", "dates"
const Print* BadgeOf(std::string_view name);
