#pragma once
#include "wardrobe/cloth/Fabric.h"
#include "wardrobe/cloth/Prints.h"

// Pictures that are sewn on once, clear around them: "crest" and "mission".
const Print* BadgeOf(std::string_view name);

Fabric Lettered(std::string_view text, Color colour, float height);  // printed words; their height as a share of the width
Fabric Sign(std::string_view text, Color ink, Color paper, float height);  // the same in a frame, on a ground of its own
