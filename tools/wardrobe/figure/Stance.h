#pragma once
#include "wardrobe/Order.h"

// What a pose is made from. Angles are in degrees; "left" and "right" are her own.
struct Stance {
  struct Foot {
    float x = 0, z = 0, turn = 0;
    float heel = 0;  // how far it stands up on its ball
  };
  Vec3 hips, chest, head;        // turned by so much, against what carries them
  std::string left, right;       // where the hands go: see HandPlaceOf
  Foot leftFoot, rightFoot;
  bool isOnLeft = true;          // the leg that carries her
  float height = 1;              // of the hips over that foot, as a share of the straight leg

  const Foot& FootOf(char side) const { return side == 'L' ? leftFoot : rightFoot; }
};
Stance StanceOf(const Words& row);

// Where a wrist goes, for her left hand; the right one mirrors it.
struct HandPlace {
  std::string_view bone;  // of the data: what the place moves with
  Vec3 wrist;             // at rest
  Vec3 elbow, fingers, palm;  // which way they point
  std::string_view curl;      // see FingersOf
};
const HandPlace& HandPlaceOf(const std::string& name);

// How far each finger bends at its joints, from the index to the little finger, and last the thumb at two.
using Fingers = std::array<std::array<float, 3>, 5>;
const Fingers& FingersOf(std::string_view curl);
