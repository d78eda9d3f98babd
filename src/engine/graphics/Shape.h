#pragma once
#include "engine/graphics/Painter.h"

// All that the shader knows of one shape, as it lies in the texture of shapes: 12 pixels of four floats each.
// Places are measured from the shape's centre; colours are multiplied by their alpha.
struct Shape {
  enum class Kind { Box, Shadow, Letter, Picture };

  float kind = 0, outlineWidth = 0, blur = 0, grey = 0;
  Vec2 half;      // half its size
  Vec2 gradient;  // dot(place, gradient) + 0.5 runs from 0 to 1
  Corners corners;
  Color from, middle, to, outline;
  Vec4 edges;  // the normals of the two edges between which a partly filled shape is seen
  float edgeDistance = 1e9f, isWide = 0;  // a wide wedge, beyond a half turn, is all that lies inside either edge
  float shine = -1, spread = 0;
  Affine clip;  // from the canvas into the rounded clip
  Vec2 clipHalf{1e9f, 1e9f};
  Corners clipCorners;

  static Shape Of(const DrawnBox& box);
  static Shape ShadowOf(const DrawnBox& box);
  static Shape Of(const DrawnPicture& picture);
  static Shape OfLetters();
  void ClipTo(const Clip& clip);
};
static_assert(sizeof(Shape) == 12 * 16);

constexpr Color Premultiplied(Color c, float opacity = 1) {
  const float a = c.a * opacity;
  return {c.r * a, c.g * a, c.b * a, a};
}
