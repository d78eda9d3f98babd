#pragma once

// The game's one source of chance, for the main thread.
namespace Random {

float Value();                     // from 0 to 1, both included
float Range(float min, float max);
int Range(int min, int max);       // below max, unless max is no more than min

int Between(float fraction, int min, int max);  // where Range(min, max) lands for a Value()

}  // namespace Random
