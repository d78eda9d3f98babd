#pragma once
#include "engine/data/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/SizeSource.h"

class Painter;
class RectTransform;

// A widget that can be seen and touched: text, picture, box. An object has one at most.
class Graphic : public Component, public SizeSource {
 public:
  using IsWidget = void;
  ::Color Color;
  bool RaycastTarget = true;  // catches the pointer within its rectangle, however transparent it is
  struct Fields : FieldList<&Graphic::Color, &Graphic::RaycastTarget> {};

  void SetAlpha(float alpha) { Color.a = alpha; }
  RectTransform& Rect() const;

  virtual void Draw(Painter& painter) const = 0;  // the painter is placed at the pivot
};
