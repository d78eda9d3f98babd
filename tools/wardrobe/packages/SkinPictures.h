#pragma once
#include "engine/data/Picture.h"

// The pictures of her skin and eyes. Skin is grey, since the game multiplies it with her own tone; plain skin is 204 of 255, so
// that light places fit in.

// 1024 x 512, lying on its side: u goes up the face, v to her left, each over 1.6 dm of the neutral mesh from FaceCorner on. The
// corner at (0, 0) is plain skin, the one at (1, 1) the inside of the mouth.
constexpr float FaceSpan = 1.6f, FaceLeft = -.8f, FaceBottom = 6.25f;
const Picture& FacePicture();
const Picture& TrunkPicture();
const Picture& ArmsPicture();
const Picture& LegsPicture();

Picture IrisPicture();    // grey: 140 of 255 is the colour of the eyes as given
Picture EyeMapPicture();  // over it: white, pupil, lights and the lid's shadow; clear where the iris shows
struct LashKind {
  int count = 44;
  float thickness = 3.4f, length = .66f;  // as a share of the longest that there are
};
// 512 x 128: roots along the lower edge, from the inner corner of the eye to the outer one.
Picture LashesPicture(const LashKind& kind = {});

Picture TeethPicture();  // from her right to her left, and from their edges up

Picture PlainPicture(int width, int height, int grey);
