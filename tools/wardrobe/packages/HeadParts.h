#pragma once
#include "wardrobe/packages/Skin.h"

class House;

// What her head is made of, for its package as for pictures of her.

// Where the painted face lies on her skin. Points stand in it once for each side that they are on.
class FaceLayout {
 public:
  enum Side { Painted, Plain, InMouth, Sides };
  explicit FaceLayout(const Skin& skin);
  Side SideOf(const Quad& quad) const;
  Vec2 PlaceOf(int point, int side) const;  // in the picture

 private:
  const Skin& skin_;
  std::vector<bool> mouth_;
};

// What face shapes are mixed from: what 100 adds, and 0 takes away.
const std::vector<std::pair<std::string, HumanData::Mix>>& FaceShapes();
// Eyes, teeth and skull stay, and all that is made for them.
std::vector<Vec3> MovesOfFaceShape(const HumanData& data, const HumanData::Mix& shapes);

Model Eyeball();  // of radius 1, looking along z, as far as it can be seen
Model LashStrips(const std::vector<Vec3>& places);  // see LashPlaces; its corners are those places
Model UpperTeeth(const House& house);
