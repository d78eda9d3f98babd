#pragma once
#include <array>
#include <string>
#include <string_view>

#include "engine/data/Math.h"

namespace Tovani::Ozu {

// How closely a garment lies around her trunk and legs, on all sides and at all heights: what is worn below has to fit inside, and
// springs out again where the garment ends. In the space of the packages.
class Outline {
 public:
  static constexpr int Sides = 48, Rows = 64;
  static constexpr float Bottom = .11f, RowHeight = .0188f, Axis = -.026f;  // from above the shoes to below the shoulders; z of the middle
  static constexpr float Free = 1;                                          // as a radius: nothing lies there

  Outline() { radii_.fill(Free); }
  static Outline Read(std::string_view base64);  // of a definition file; free everywhere when it has none, or a damaged one
  std::string Text() const;

  float& At(int row, int side) { return radii_[std::size_t(row * Sides + side)]; }
  float At(int row, int side) const { return radii_[std::size_t(row * Sides + side)]; }

  Outline Under(const Outline& outer) const;  // for what is worn below both
  Vec3 Within(Vec3 place) const;              // where a point of that moves
  static bool IsOnArm(Vec3 place);            // arms and sleeves stand aside of all that is measured here

 private:
  float Radius(float row, float side) const;

  std::array<float, std::size_t(Rows * Sides)> radii_;
};

}  // namespace Tovani::Ozu
