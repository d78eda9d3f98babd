#pragma once
#include "wardrobe/cloth/Ground.h"

// A wrist, an ankle or a finger, for what goes around it. Angles begin in front and grow to its left, as seen from its end.
class Limb {
 public:
  struct Part {
    Vec3 middle, along;     // a place inside, and where the limb goes from there
    Vec3 front;             // which way its best side looks
    float reach = .7f;      // how far its skin lies from the middle at most
    std::string_view bone;  // of the data: what it moves with
  };
  Limb(const Figure& figure, const Part& part);

  static Limb WristOf(const DressForm& form, char side);
  static Limb AnkleOf(const DressForm& form);
  static Limb FingerOf(const DressForm& form, int finger, char side = 'L');  // 1 is the thumb

  Ground::Spot At(float angle, float lift, float along = 0) const;  // on taut cloth around it
  std::vector<Vec3> Around(float lift, float along = 0) const;       // once, from the front back to it
  const Weights& Moves() const { return weights_; }
  Vec3 Along() const { return along_; }

 private:
  static constexpr int Sides = 32, Rows = 9;
  float Radius(float angle, float along) const;

  Vec3 middle_, along_, front_, side_;
  float step_;  // from row to row
  Weights weights_;
  std::array<std::array<float, Sides>, Rows> radii_;
};
