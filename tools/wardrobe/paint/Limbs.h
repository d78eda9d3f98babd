#pragma once
#include "wardrobe/paint/Face.h"

// Her skin below the neck as packages/BodyParts.h lays it, in decimetres. x goes up the trunk and the legs, and down the arms. y goes
// to her left on the trunk and to her front on limbs; it is 0 in the middle of the first side, and each further side lies one step on.
struct SkinSheet {
  Area area;
  float step = 0;
};
extern const SkinSheet TrunkSheet, ArmSheet, LegSheet;

// Blood shines through at elbows, knuckles and knees; collarbones and shins catch the light.
Canvas BareTrunk(const SkinTone& tone);
Canvas BareArms(const SkinTone& tone);
Canvas BareLegs(const SkinTone& tone);
