#pragma once
#include "engine/data/Math.h"

union SDL_Event;
class Input;

// Hands a window's event to the input. The window's size is in its own points, which need not be the screen's pixels.
void FeedEvent(const SDL_Event& event, Vec2 windowSize, Input& input);
