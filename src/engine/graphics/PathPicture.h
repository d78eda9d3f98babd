#pragma once
#include <string_view>

#include "engine/graphics/FontFace.h"

// Draws an outline written as in SVG (M, L, H, V, C, Q and Z, small letters for relative places) on a grid of 24 by 24,
// y pointing down, into a square of that many pixels. Throws std::runtime_error for anything else in the text.
GlyphPicture DrawPath(std::string_view path, int pixels);
