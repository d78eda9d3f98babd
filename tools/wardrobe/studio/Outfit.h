#pragma once
#include "wardrobe/House.h"
#include "wardrobe/studio/Studio.h"

// Several products worn at once, as the game shows them: each without what lies covered by another.
class Outfit {
 public:
  Outfit(const House& house, const std::vector<int>& products);

  struct Worn {
    const Order* order;
    const Wearable* made;
    Model opaque, sheer;  // what of it can be seen
  };
  const std::vector<Worn>& Things() const { return things_; }  // the innermost first
  const Model& Body() const { return body_; }
  const Covered& Hidden() const { return hidden_; }  // of her skin
  // "moves": of the rig's bones, in a pose.
  std::vector<Shown> In(std::vector<Matrix4> moves) const;      // her skin first, then two for each thing: opaque and sheer
  std::vector<Shown> In(const Pose& pose) const { return In(house_.rig.Moves(pose)); }

 private:
  const House& house_;
  std::vector<Worn> things_;
  Model body_;
  Covered hidden_;
  Picture tone_;
};

// Where a corner of what is worn below lies.
Vec3 FittedInto(const Tovani::Ozu::Outline& outer, const Corner& corner, const Rig& rig);
// Heels, as the game does it: the toes go down, and a third of that back. All of her then stands higher.
void StandOnHeels(const House& house, const Order& order, std::vector<Matrix4>& moves);
// With the clothes of the house where nothing else is worn, as in the game.
std::vector<int> WithBasics(const House& house, std::vector<int> products);
