#pragma once
#include <chrono>

#include "engine/loop/Routine.h"

class kivCharacter;

// Hands to the driver what a figure is made of and wears, a few things in each frame. The first frame that shows her takes no longer than
// the next one then.
Routine MakeReadyToShow(Ref<kivCharacter> figure, std::chrono::milliseconds inEachFrame = std::chrono::milliseconds(2));
