#pragma once
#include "wardrobe/cloth/Solids.h"

// The bench that all bags are made on: below the hand that holds them at (0, 0, 0), with their broad side to the front.
class BagBench {
 public:
  BagBench(const DressForm& form, const Order& order);

 protected:
  Garment Finished();  // turned a little away from her
  Garment InHand();    // what has no handle: it looks where her thumb is

  void Add(Surface thing, const Fabric& fabric) { bag_.Add(std::move(thing), fabric); }
  void At(Vec3 place, Surface thing, const Fabric& fabric) { Add(Placed(std::move(thing), place), fabric); }
  void Link(const Path& path, float link, const Fabric& fabric);
  Surface Wire(const Path& path, float radius) const { return Cord(form_, path, radius, 8); }
  Surface Turned(const std::vector<Vec2>& profile, int sides = 16) const {
    return Lathe(form_, profile, {.weights = Weights(), .sides = sides});
  }

  // From one side of the bag through the hand to the other; `z` is where it begins and ends.
  static Path Handle(float wide, float low, float z, float grip = .3f);

  const DressForm& form_;
  const Order& order_;
  const float size_;
  Fabric main_, strap_;

 private:
  Garment CarriedBy(std::string_view bone, const Quaternion& turn);

  Garment bag_;
};

Garment MakeOpenBag(const DressForm& form, const Order& order);  // totes, buckets and baskets
Garment MakeFlapBag(const DressForm& form, const Order& order);
Garment MakeClutch(const DressForm& form, const Order& order);
Garment MakeBouquet(const DressForm& form, const Order& order);
Garment MakeBoxBag(const DressForm& form, const Order& order);   // and other stiff ones
Garment MakeOddBag(const DressForm& form, const Order& order);
