#pragma once
#include <map>

#include "wardrobe/Order.h"
#include "wardrobe/geometry/Point.h"
#include "wardrobe/paint/Places.h"

// Paper and scissors. Places are measured from the upper left corner of the screen.
class Paper {
 public:
  static constexpr float Left = -400, Right = 1480, Low = 2340, Far = Right - Left;

  Paper(const Area& area, const char* top, const char* bottom) : canvas(area, ColourOf(top), ColourOf(bottom)) {}

  void Cut(const Shape& shape, const char* colour, float opacity = 1) {
    Shape turned;
    for (const Vec2 p : shape) turned.push_back({p.x, PlaceSize.y - p.y});
    canvas.Lay(turned, ColourOf(colour).WithAlpha(opacity));
  }
  void Box(float x, float y, float width, float height, const char* colour, float opacity = 1) {
    Cut(::Box({x, y}, {width, height}), colour, opacity);
  }
  void Disc(float x, float y, float radius, const char* colour, float opacity = 1) {
    Cut(Ellipse({x, y}, {radius, radius}), colour, opacity);
  }
  void Oval(float x, float y, float width, float height, const char* colour, float opacity = 1) {
    Cut(Ellipse({x, y}, {width, height}), colour, opacity);
  }
  void Arch(float x, float y, float width, float low, const char* colour, float opacity = 1) {
    Shape shape = ::Arch({}, {width, low - y});
    for (Vec2& p : shape) p = {x + p.x, low - p.y};
    Cut(shape, colour, opacity);
  }
  void Floor(float y, const char* colour) { Box(Left, y, Far, Low - y, colour); }
  // A ridge from left to right, and all below it.
  void Hill(Shape ridge, const char* colour, bool isRound = true) {
    ridge = isRound ? Curve(ridge) : ridge;
    Cut(Joined(ridge, {{Right, Low}, {Left, Low}}), colour);
  }
  void Each(int count, float from, float step, const auto& draw) {
    for (int i = 0; i < count; ++i) draw(from + float(i) * step, i);
  }

  Canvas canvas;
};

using PlacePainters = std::map<std::string, Canvas (*)(const Area& area)>;  // by the names of places
const PlacePainters& Rooms();    // of Rooms.cpp
const PlacePainters& Outside();  // and of Places.cpp
