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
  void setDeltaXToSwipe(int value) { minSwipeValue_ = float(value); }  // in a sixtieth of a second; for swipes to the side
  float getTotalDragX() const { return x_.Length(); }  // since the finger last turned round
  float getTotalDragY() const { return y_.Length(); }

  void Furnish();
  void OnPointerDown(const PointerEvent&) override { OnMouseTapDown(true); }
  void OnPointerUp(const PointerEvent&) override { OnMouseTapDown(false); }
  void OnDragged(const PointerEvent& event) override { OnDragg(event.moved.x, event.moved.y); }
  void OnFrame() override;

 private:
  // Along one axis. No hand goes quite straight: a few pixels back are no turn.
  class Way {
   public:
    void Go(float distance);
    float Length() const { return at_ - from_; }

   private:
    float from_ = 0, farthest_ = 0, at_ = 0;
  };

  void TellSwipe();

  bool isDown_ = false;
  Way x_, y_;
  Vec2 last_;     // how far it went in a sixtieth of a second, when it moved last
  Vec2 inFrame_;  // and since that frame
  float minSwipeValue_ = 100;
};
