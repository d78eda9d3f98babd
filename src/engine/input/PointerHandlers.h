#pragma once
#include "engine/data/Math.h"

// What a finger or the mouse does, in screen pixels, y up.
struct PointerEvent {
  int finger = 0;
  Vec2 at, pressedAt;
  Vec2 moved;  // since the previous event
};

// Components become touchable by these. An event goes to the nearest one at or above the graphic that was touched.
class PressHandler {
 public:
  virtual ~PressHandler() = default;
  virtual void OnPointerDown(const PointerEvent& event) = 0;
  virtual void OnPointerUp(const PointerEvent& event) = 0;  // also when a list above takes the finger over
};

// Pressed and let go on the same widget.
class ClickHandler {
 public:
  virtual ~ClickHandler() = default;
  virtual void OnPointerClick(const PointerEvent& event) = 0;
};

class DragHandler {
 public:
  virtual ~DragHandler() = default;
  virtual bool TakesDrag(Vec2 /*way*/) const { return true; }  // else the next one above is asked
  virtual bool OnTouched() { return false; }  // a finger came down on it or in it; true: nobody can have aimed, so it taps nothing
  virtual void OnDragBegun(const PointerEvent& /*event*/) {}
  virtual void OnDragged(const PointerEvent& event) = 0;  // the first time with all movement since the press
  virtual void OnDragEnded(const PointerEvent& /*event*/) {}
};

class WheelHandler {
 public:
  virtual ~WheelHandler() = default;
  virtual bool TakesWheel(Vec2 /*turned*/) const { return true; }  // else the next one above is asked
  virtual void OnWheel(Vec2 turned) = 0;
};
