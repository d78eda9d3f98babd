#pragma once
#include "wardrobe/paint/Canvas.h"
#include "wardrobe/studio/Sitter.h"

// Where a challenge takes place, and who stands there.
struct Scene {
  std::string place;
  Look look;
};
Scene SceneOf(const Words& row);

// Puts a figure into a picture: where the middle of her and her soles are, and how tall she is, in pixels.
void AddPerson(Canvas& canvas, const House& house, const Look& look, Vec2 soles, float tall);
void AddHalf(Canvas& canvas, const House& house, const Look& look, Vec2 crown, float tall);  // by the top of her hat
void AddFace(Canvas& canvas, const House& house, const Look& look, Vec2 eyes, float tall);  // the same by the place of her eyes
