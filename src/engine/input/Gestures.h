#pragma once
#include "engine/data/Math.h"

class Component;

// What tests and demonstrations do in place of a finger. It goes through the hit test, so masks and locks count.

// Taps the middle of a widget. False when something else lies over it there, and gets the tap.
bool Tap(const Component& widget);
void TapAt(Vec2 screen);

// Presses the middle of a widget, moves by so many pixels in equal steps, and lets go.
void Drag(const Component& widget, Vec2 pixels, int steps = 4);
