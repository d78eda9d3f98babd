#pragma once
#include <algorithm>
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Mesh.h"

namespace Tovani::Ozu {

// How far something lies from a line, in rows along it and on all sides.
class Rings {
 public:
  static constexpr float Free = 1;  // nothing lies there

  Rings(int rows, int sides) : rows_(rows), sides_(sides), radii_(std::size_t(rows * sides), Free) {}

  int Rows() const { return rows_; }
  int Sides() const { return sides_; }
  std::vector<float>& Radii() { return radii_; }
  const std::vector<float>& Radii() const { return radii_; }
  float& At(int row, int side) { return radii_[std::size_t(row * sides_ + (side + sides_) % sides_)]; }
  float At(int row, int side) const { return const_cast<Rings&>(*this).At(row, side); }
  float Between(float row, float side) const;  // what lies between them is the mean
  friend bool operator==(const Rings&, const Rings&) = default;

 private:
  int rows_, sides_;
  std::vector<float> radii_;
};

// How closely a garment lies around her: what is worn below has to fit inside, and springs out again where the garment ends. In the
// space of the packages.
class Outline {
 public:
  static constexpr float RowHeight = .0188f;

  Rings Trunk{64, 48}, LeftArm{28, 12}, RightArm{28, 12};  // from above the shoes upwards, and from the shoulders down
  Rings Nape{15, 48};                  // the trunk from this row on, up to her head: what hair falls over
  static constexpr int FirstOfNape = 60;
  static constexpr Rings Outline::*Limbs[] = {&Outline::Trunk, &Outline::LeftArm, &Outline::RightArm, &Outline::Nape};

  static Outline Read(std::string_view base64);  // of a definition file; free everywhere when it has none, or a damaged one
  std::string Text() const;
  friend bool operator==(const Outline&, const Outline&) = default;

  struct Spot {
    Rings Outline::*limb;
    float row, side, radius;
    Vec3 middle;  // the nearest point of the line
  };
  static Spot SpotOf(Vec3 place);
  // A wide sleeve may hang where a skirt is, and a cape where an arm is: their bones tell them apart.
  static Spot SpotOf(Vec3 place, bool isOnArm);
  static bool IsOnArm(const BoneWeight& weight, const auto& nameOf) {
    float arm = 0;
    for (std::size_t i = 0; i < weight.bones.size(); ++i) {
      const std::string_view name = nameOf(std::size_t(weight.bones[i]));
      const auto isPart = [&](const char* part) { return name.find(part) != name.npos; };
      if (weight.weights[i] > 0 && std::ranges::any_of(std::array{"sleeve_", " UpperArm", " Forearm", " Hand", " Finger"}, isPart))
        arm += weight.weights[i];
    }
    return arm > .5f;
  }
  static Vec3 PlaceOnTrunk(float row, float side, float radius);

  Outline Under(const Outline& outer) const;  // for what is worn below both
  Vec3 Within(Vec3 place, bool isOnArm = false) const;  // where a point of that moves
};

// Things that lie over others, from the outermost inwards. What hangs behind her, as capes and long hair do, falls over a belt.
class WornOver {
 public:
  void Add(const Outline& next);
  const Outline& For(const Outline& below) const;

 private:
  Outline all_, withoutBelts_;
};

}  // namespace Tovani::Ozu
