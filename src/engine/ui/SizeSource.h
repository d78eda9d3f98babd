#pragma once
#include "engine/ui/Axis.h"

class Object;

// What a widget asks of the group it lies in. Below zero: no opinion.
struct SizeWish {
  float min = -1, preferred = -1;
  float flexible = -1;  // its share of the room that is left over

  bool IsNone() const { return min < 0 && preferred < 0; }
  // Its LayoutElement's word, else the largest wish of its other components.
  static SizeWish Of(const Object& widget, Axis axis);
};

// What has a size of its own accord: a text, a picture, a group of widgets.
class SizeSource {
 public:
  virtual ~SizeSource() = default;
  virtual SizeWish Wish(Axis) const { return {}; }
};
