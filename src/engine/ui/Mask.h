#pragma once
#include "engine/data/Math.h"
#include "engine/scene/Component.h"

// Everything below it is seen, and touched, only within its rectangle.
class Mask : public Component {
 public:
  using IsWidget = void;
  float Radius = 0;
  Vec4 Margin;  // left, bottom, right, top: seen beyond the rectangle, so that shadows aren't cut off
  struct Fields : FieldList<&Mask::Radius, &Mask::Margin> {};

  Rect Window(const Rect& rect) const {
    return {rect.x - Margin.x, rect.y - Margin.y, rect.width + Margin.x + Margin.z, rect.height + Margin.y + Margin.w};
  }
};
