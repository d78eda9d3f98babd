#pragma once
#include "wardrobe/cloth/Drape.h"
#include "wardrobe/cloth/Ground.h"
#include "wardrobe/garments/Garment.h"

// Clothes of which a part is wrapped around her and thrown over a shoulder.
Garment MakeSari(const DressForm& form, const Order& order);
Garment MakeLehenga(const DressForm& form, const Order& order);
Garment MakeHanbok(const DressForm& form, const Order& order);
Garment ShoulderCloth(const DressForm& form, const Order& order, const Surface& skirt);  // over a dress of the same cloth

// A skirt with a woven border, and cloth of the same kind that lies over it, as the order describes both.
class Wrap {
 public:
  Wrap(const DressForm& form, const Order& order, const Surface& skirt);

  Vec3 Beside(float angle, float y) const;                 // a place next to her, for cloth to go through
  DrapedCloth Laid(Drape drape) const;                     // over it, with the border
  Garment Skirt(const DrapedCloth* over = nullptr) const;  // without what that hides
  Garment Shawl(DrapedCloth cloth, const Fabric& fabric) const;
  const Fabric& Cloth() const { return cloth_; }
  const Fabric& Border() const { return border_; }

 private:
  Mould Below() const;

  const DressForm& form_;
  const Surface& skirt_;
  const Ground ground_;
  const Mould mould_;
  const Fabric cloth_, border_;
  const float wide_;  // the border; a narrow one edges cloth that has none
  float top_ = -99, hem_ = 99;
};

std::vector<Path> OverShoulder(const DressForm& form, const Wrap& wrap, float end);  // the left one, its ends in front and behind
