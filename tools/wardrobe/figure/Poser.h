#pragma once
#include "wardrobe/Order.h"
#include "wardrobe/figure/Figure.h"

// How she stands when a row of the poses table says so: feet on the floor, the hips over the foot that carries her, hands where
// the words put them.
Pose PoseOf(const Figure& figure, const Words& row);

// The same pose while she breathes: the chest lifts, the shoulders follow, the weight sways a little.
constexpr float BreathLength = 4.2f, SwayLength = 3 * BreathLength;  // seconds
Pose Breathing(const Pose& pose, float time);
