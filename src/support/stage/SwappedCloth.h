#pragma once
#include <array>

#include "engine/data/Material.h"

// A cloth in five colours, from its darkest to its lightest places, of which each can be exchanged.
class SwappedCloth {
 public:
  static constexpr int Slots = 5;
  static const Shader Colors;  // the values that a material has for it

  explicit SwappedCloth(Picture cloth);
  void TakeBack(Material& colors) const;  // as they were
  Picture In(const Material& colors) const;

 private:
  std::array<Color, 256> Palette(const Material& colors) const;

  Picture cloth_;
  std::array<float, 256> place_{};  // of each brightness among the slots
  std::array<Color, Slots> own_;
  std::array<float, Slots> light_{};
};
