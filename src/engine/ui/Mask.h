#pragma once
#include "engine/scene/Component.h"

// Everything below it is seen, and touched, only within its rectangle.
class Mask : public Component {
 public:
  using IsWidget = void;
  float Radius = 0;
  struct Fields : FieldList<&Mask::Radius> {};
};
