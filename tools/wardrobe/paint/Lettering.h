#pragma once
#include <string_view>

#include "wardrobe/paint/Canvas.h"

// How words are set. Sizes and distances are in pixels.
struct Lettering {
  std::string_view font = "GFSDidot.otf";
  float size = 64, spacing = 0;  // between letters
  bool isSlanted = false;
  bool isLeft = false;  // lines begin at the left edge, not around the middle
};

// Lines of text around the middle of a canvas, as large as fits into it with a margin.
void Write(Canvas& canvas, std::string_view text, Lettering lettering, Color colour);
// A sign of the icon font by its name.
void WriteSign(Canvas& canvas, const std::string& name, Vec2 middle, float size, Color colour);
