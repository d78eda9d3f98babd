#pragma once
#include <string_view>

#include "engine/data/Math.h"

// A place on cloth, for the thread that runs there.
struct Place {
  Vec2 at;         // in the picture, from 0 to 1
  float size = 2;  // of the picture, in decimetres

  int Count(float perDm) const { return std::max(1, int(size * perDm + .5f)); }        // so many fit in and repeat
  Vec2 In(float across, float up) const { return {at.x * float(Count(across)), at.y * float(Count(up))}; }
};

struct Thread {
  float light = 1;   // what it does to the colour of the cloth
  float alpha = 1;
  float second = 0;  // how much of the second colour is in it
};

// What the fabrics of the garment table are made of.
struct Weave {
  std::string_view name;
  float sheen = 0;
  Thread (*thread)(const Place& place) = nullptr;  // none: too fine to be seen
  bool isSheer = false;
};
const Weave& WeaveOf(std::string_view name);
