#pragma once
#include "engine/ui/Axis.h"

class Object;

// What has a size of its own accord: a text, a picture, a group of widgets. Below zero: no opinion.
class SizeSource {
 public:
  virtual ~SizeSource() = default;
  virtual float MinSize(Axis) const { return -1; }
  virtual float PreferredSize(Axis) const { return -1; }
  virtual float FlexibleSize(Axis) const { return -1; }  // its share of the room that is left over
};

// What a widget asks of the group it lies in: its LayoutElement's word, else the largest wish of its other components.
struct SizeWish {
  float min = -1, preferred = -1, flexible = -1;
  static SizeWish Of(const Object& widget, Axis axis);
  bool IsNone() const { return min < 0 && preferred < 0; }
};
