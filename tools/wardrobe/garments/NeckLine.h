#pragma once
#include "wardrobe/cloth/Solids.h"

// The line that necklaces follow: around her neck, over collars, and down in front. What hangs from it lies on what she wears.
class NeckLine {
 public:
  NeckLine(const DressForm& form, const Order& order);

 protected:
  Mould::Laid OnCloth(Vec3 place, float lift) const;
  Vec3 Out(Vec3 place) const { return OnCloth(place, 0).normal; }
  // In front, so far below the line, and flat on her.
  Ground::Spot Below(float by, float lift = .05f) const;

  void Add(Surface thing, const Fabric& fabric) { worn_.Add(MovingWithSkin(form_, std::move(thing)), fabric); }
  void AddChain(const Fabric& metal, float link);
  void AddEye(const Fabric& metal) { Pin(Below(.04f), Hoop({.05f, .07f}, .016f, 12), metal); }
  void Pin(const Ground::Spot& spot, Surface thing, const Fabric& fabric, Vec3 place = {});

  const DressForm& form_;
  const Order& order_;
  const Path line_;
  const Fabric main_, second_;
  Garment worn_{.presses = true};  // it lies on collars and sweaters, not in them

 private:
  Path Line(float drop, float lift) const;
};

bool IsPendant(const Order& order);
Garment MakePendant(const DressForm& form, const Order& order);
