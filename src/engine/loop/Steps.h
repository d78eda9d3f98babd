#pragma once
#include <chrono>
#include <functional>
#include <vector>

#include "engine/loop/Routine.h"

// Takes one step after the other, in each frame as many as fit into that time, and at least one.
Routine TakeSteps(std::vector<std::function<void()>> steps, std::chrono::milliseconds inEachFrame);
