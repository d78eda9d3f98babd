#pragma once
#include "engine/data/Math.h"

// How a surface looks in the studio's light. Colours are linear here.
struct Surroundings {
  Vec3 albedo, normal, toEye;
  float lit = 1;     // by the main light: 0 in its shadow
  float open = 1;    // how much of the sky it sees
  float sheen = 0;
};
Vec3 LightOf(const Surroundings& at);  // ready for the screen

Vec3 MainLight();  // where it stands
