#pragma once
#include "wardrobe/cloth/Cutting.h"

// The foot as a shoemaker has it: without toes, flat below and drawn together at the tip. Shoes are made for the left foot on flat
// ground; the figure's bones then lower the toes by the heel, and all that is sewn to them goes along.
class Last {
 public:
  struct Kind {
    float shaft = 0;  // above the ankle; 0 for low shoes
    bool isPointed = false;
    float inset = 0;  // how far the sole stays inside its edge
  };
  Last(const DressForm& form, const Kind& kind);

  const Surface& Whole() const { return surface_; }
  float Along(Vec3 skin) const { return (skin.z - rear_) / (tip_ - rear_); }  // 0 at the heel, 1 at the toes
  float Height(Vec3 skin) const { return skin.y - form_.floor; }
  float Drop(float z) const;  // which share of the heel's height the foot has gone down there

  // What is below the foot: a share of its outline from `top` to `bottom`, heights that may change from heel to toes.
  using Level = std::function<float(float z)>;
  Surface Slab(const Level& top, const Level& bottom, float share = 1) const;
  Path Edge() const;                // of the sole, from the toes over her left
  Path Across(float k) const;       // the highest places of the foot along its width
  float RearAt(float height) const;  // how far back it reaches there
  Vec3 HeelPlace() const;  // the middle of what a heel carries

 private:
  void Shape(const Kind& kind);
  void Widen(Point& point) const;
  Vec2 Outline(float angle) const;

  const DressForm& form_;
  Surface surface_;
  float rear_ = 99, tip_ = -99, ball_ = 0;
  std::vector<Vec2> below_;  // x and z of what touches the ground
  Vec2 middle_;
};
