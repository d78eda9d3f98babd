#pragma once
#include "wardrobe/House.h"
#include "wardrobe/studio/Studio.h"

// Several products worn at once, as the game shows them: each without what lies covered by another.
class Outfit {
 public:
  Outfit(const House& house, const std::vector<int>& products);

  struct Worn {
    const Order* order;
    Wearable wearable;
  };
  const std::vector<Worn>& Things() const { return things_; }  // the innermost first
  const Model& Body() const { return body_; }
  std::vector<Matrix4> Moves(const Pose& pose) const;           // of the rig's bones, with the heels of her shoes
  std::vector<Shown> In(const Pose& pose) const;

 private:
  const House& house_;
  std::vector<Worn> things_;
  Model body_;
  Picture tone_;
};

// Heels, as the game does it: the toes go down, and a third of that back. All of her then stands higher.
void StandOnHeels(const House& house, const Order& order, std::vector<Matrix4>& moves);
