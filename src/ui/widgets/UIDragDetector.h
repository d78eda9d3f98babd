#pragma once
#include "base/Signal.h"
#include "engine/input/PointerHandlers.h"
#include "engine/scene/Component.h"

// Follows a finger on its area and tells, when it is lifted, which way it swiped. A swipe to the side is judged by its
// speed at the end, one up or down by its length.
class UIDragDetector : public Component, public PressHandler, public DragHandler {
 public:
  Signal<> OnPressDown;
  Signal<Vec2> OnDraging;  // the movement since the last time, in screen pixels, y up
  Signal<float> OnDragLeft, OnDragRight;
  Signal<float> OnDragUp, OnDragDown;  // named after the way the picture goes: a finger that moves up raises OnDragDown

  void OnMouseTapDown(bool isDown);
  void OnDragg(float deltaX, float deltaY);
  void setDeltaXToSwipe(int value) { minSwipeValue_ = float(value); }  // of the last movement; for swipes to the side
  float getTotalDragX() const { return total_.x; }  // since the finger last turned round
  float getTotalDragY() const { return total_.y; }

  void Furnish();
  void OnPointerDown(const PointerEvent&) override { OnMouseTapDown(true); }
  void OnPointerUp(const PointerEvent&) override { OnMouseTapDown(false); }
  void OnDragged(const PointerEvent& event) override { OnDragg(event.moved.x, event.moved.y); }

 private:
  void TellSwipe();

  bool isDown_ = false;
  Vec2 total_, last_;
  float minSwipeValue_ = 100;
};
