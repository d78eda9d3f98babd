#pragma once
#include <optional>

#include "engine/data/Math.h"

// How the shapes of the interface look. Lengths are in units of the canvas.

struct Corners {
  float topLeft = 0, topRight = 0, bottomRight = 0, bottomLeft = 0;
  constexpr Corners() = default;
  constexpr Corners(float all) : topLeft(all), topRight(all), bottomRight(all), bottomLeft(all) {}
  constexpr Corners(float topLeft, float topRight, float bottomRight, float bottomLeft)
      : topLeft(topLeft), topRight(topRight), bottomRight(bottomRight), bottomLeft(bottomLeft) {}
  static constexpr Corners Top(float both) { return {both, both, 0, 0}; }
  friend constexpr bool operator==(const Corners&, const Corners&) = default;
};
inline constexpr float Pill = 1e6f;  // a radius that makes the short sides round, whatever the size

// One colour, or a gradient of two or three.
struct Paint {
  Color from, to;
  std::optional<Color> middle;
  float angle = 0;  // 0 runs from the top down, 90 from left to right

  constexpr Paint(Color plain = {}) : from(plain), to(plain) {}
  constexpr Paint(Color from, Color to, float angle = 0) : from(from), to(to), angle(angle) {}
  constexpr Paint(Color from, Color middle, Color to, float angle = 0) : from(from), to(to), middle(middle), angle(angle) {}
  friend constexpr bool operator==(const Paint&, const Paint&) = default;
};

struct Outline {  // lies inside the edge
  Color color{0, 0, 0, 0};
  float width = 0;
  friend constexpr bool operator==(const Outline&, const Outline&) = default;
};

struct Shadow {  // only ever outside the shape, so that translucent cards stay clear
  Color color{0, 0, 0, 0};
  Vec2 offset;
  float blur = 0;    // the width of the soft edge
  float spread = 0;  // how much larger than the shape
  friend constexpr bool operator==(const Shadow&, const Shadow&) = default;
};

enum class Side { Left, Bottom, Right, Top };

// The part of a shape that is shown: a bar that fills from one side, or a ring that fills around its centre.
struct Fill {
  enum class Way { Whole, Linear, Radial } way = Way::Whole;
  float amount = 1;
  Side start = Side::Left;
  bool clockwise = true;  // of a radial one
  friend constexpr bool operator==(const Fill&, const Fill&) = default;
};

struct BoxStyle {
  Paint paint;
  Corners corners;
  Outline outline;
  Shadow shadow;
  Fill fill;
  friend constexpr bool operator==(const BoxStyle&, const BoxStyle&) = default;
};

struct PictureStyle {
  Color tint;
  Corners corners;  // cuts the picture's corners
  Fill fill;
  float grey = 0;               // 1 takes all colour out
  std::optional<float> shine;   // a band of light on its way across the picture, from 0 to 1
  friend constexpr bool operator==(const PictureStyle&, const PictureStyle&) = default;
};
