#pragma once
#include "wardrobe/cloth/Cutting.h"

// Her head as a hairdresser sees it: an egg around the skull that locks run along, and a smooth skin over the ears that they rest on.
// Directions are unit vectors from the egg's middle. Places "on the neutral head" hold for every shape of the face.
class Scalp {
 public:
  explicit Scalp(const DressForm& form);

  Vec3 OnHead(Vec3 neutral) const;
  float Height(float neutral) const;  // 5.6 are the shoulders, 3.7 lies below the bust
  static float AboveHairline(Vec3 neutral);
  static float HairlineAt(float degrees);

  static Vec3 Direction(float around, float up);  // degrees: 0 is the front, 90 her left
  Vec3 Toward(Vec3 place) const { return Unit(Scaled(place - centre_, 1)); }
  Vec3 On(Vec3 direction, float lift) const { return centre_ + direction * (radii_ + Vec3(lift, lift, lift)); }
  Vec3 Outward(Vec3 place) const;  // for the light: the egg's normal above, a pillar's below
  Vec3 Centre() const { return centre_; }

  struct Bow {
    float over = 0;  // how far it rises on the way
    float lift = .06f, start = .5f;  // off the skull, and which share of that at its beginning
    int steps = 22;
  };
  Path Arc(Vec3 from, Vec3 to, const Bow& bow) const;
  Path Draped(Path path, const std::function<float(Vec3)>& distance) const;  // off her body, and smooth
  Weights WeightsAt(Vec3 place) const;
  // The skin that hair grows on, in front so far inside of the hairline; `along` is the distance from its rim.
  Surface Cap(float back) const;

 private:
  Vec3 Scaled(Vec3 v, int power) const;
  Vec3 Out(Vec3 place, float distance) const;
  void FitEgg(const std::vector<Vec3>& rest);

  const DressForm& form_;
  std::vector<Vec3> points_, normals_, moves_;
  std::vector<float> neutralHeights_, heights_;
  std::optional<Nearest> body_, neutral_;
  Vec3 centre_, radii_;
};
