#pragma once

enum class Ease { Linear, InQuad, OutQuad, InOutQuad, InOutQuart, OutCirc, InOutCirc, OutBack, InBounce, OutBounce };

// From 0 to 1 in the manner of the ease.
float Eased(Ease ease, float t);

// A swing that dies away from 1 over t = 0 to 1 and ends at 0. Elasticity 0 swings to one side only, 1 to both alike.
float Punch(float t, int vibrato, float elasticity);
