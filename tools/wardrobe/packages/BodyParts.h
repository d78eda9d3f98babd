#pragma once
#include "wardrobe/packages/SkinPart.h"

class House;

// Which quads of her skin below the neck are trunk, arms and legs, and where they lie in their pictures of 1024 x 512.
class BodyParts {
 public:
  enum Part { Trunk, Arms, Legs };
  BodyParts(const Skin& skin, const NeckCut& cut);

  // Sides: front and back of the trunk; outer and inner side of the left limb, then of the right one.
  const std::vector<SkinPart::Face>& Of(Part part) const { return faces_.at(part); }
  static int SidesOf(Part part) { return part == Trunk ? 2 : 4; }
  static Vec2 PlaceOf(const House& house, Part part, int point, int side);

 private:
  int SideOf(const Quad& quad, Part part) const;
  const Skin& skin_;
  std::map<Part, std::vector<SkinPart::Face>> faces_;
};
