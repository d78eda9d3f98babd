#pragma once
#include "wardrobe/paint/Canvas.h"

// Her face from the front, on the neutral mesh, in decimetres: what is painted there, and where make-up goes.
extern const Area FaceArea;  // as the game's picture of it lies: see packages/SkinPictures.h

struct SkinTone {
  Color base, blood, shade, light, lips, brows;
};
const SkinTone& HoneyTone();

// Bare skin with natural lips, thin brows and the dark line of the lashes.
Canvas BareFace(const SkinTone& tone);
void ShapeLips(Canvas& canvas, bool isMadeUp);  // light and shade, the same on any colour

namespace Makeup {

Mask Lips(float blur = .0035f);
Mask Stain();  // strongest inside
enum class Shadow { Lid, Smoky, Corner };
Mask EyeShadow(Shadow kind);
struct Line {
  float thickness;
  Shape tail;  // beyond the outer corner of the eye
};
Mask Liner(const Line& line);
Mask LowerLashes();
enum class Cheek { Apple, High, Sun, Round };
Mask Blush(Cheek kind);
struct BrowShape {
  Shape arch;
  float start, late;  // how thick at the nose and toward the end
};
Mask Brows(const BrowShape& shape);
Mask Freckles(float many);  // 1: a few across her nose
Mask LaughLines();

}  // namespace Makeup
