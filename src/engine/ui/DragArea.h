#pragma once
#include "base/Signal.h"
#include "engine/input/PointerHandlers.h"
#include "engine/ui/Graphic.h"

// An unseen area that follows a finger: to turn the avatar, to swipe between pages. Movements are in screen pixels, y up.
class DragArea : public Graphic, public PressHandler, public DragHandler {
 public:
  Signal<> Pressed, Released;
  Signal<Vec2> Dragged;  // the movement since the last time

  void OnPointerDown(const PointerEvent&) override { Pressed.Emit(); }
  void OnPointerUp(const PointerEvent&) override { Released.Emit(); }
  void OnDragged(const PointerEvent& event) override { Dragged.Emit(event.moved); }
  void Draw(Painter&) const override {}
};
