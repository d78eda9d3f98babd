#pragma once
#include <string>
#include <vector>

#include "wardrobe/paint/Canvas.h"

// Places to stand in, cut from paper in a few quiet tones: the clothes bring the colour. They are drawn for a screen of 1080 x 2340,
// and go on to both sides.
constexpr Vec2 PlaceSize(1080, 2340);

std::vector<std::string> PlaceNames();
Canvas PaintPlace(const std::string& name, const Area& area);  // an unknown one is the studio
