#pragma once
#include "wardrobe/cloth/Solids.h"

// What earrings hang from. They are made for the left ear, below (0, 0, 0); the right one mirrors them.
class EarHook {
 public:
  EarHook(const DressForm& form, const Order& order);

 protected:
  enum class Side { Both, Left, Right };

  void Hang(Surface thing, Vec3 place, const Fabric& fabric, Side side = Side::Both);
  void HangGem(Surface thing, Vec3 place, const Fabric& fabric);
  void Wire(const Path& path, float radius, const Fabric& fabric, Side side = Side::Both);
  void Hook(const Fabric& metal, Side side = Side::Both);

  const DressForm& form_;
  const Order& order_;
  const Fabric main_, second_;
  Garment pair_;

 private:
  Surface Worn(Surface thing, Vec3 place, Side side) const;
  void Add(Piece piece);  // a scarf over her ears hides all of it

  const Vec3 lobe_;
};

// Small copies of other things: fruit, animals, houses.
bool IsEarCharm(const Order& order);
Garment MakeEarCharms(const DressForm& form, const Order& order);
