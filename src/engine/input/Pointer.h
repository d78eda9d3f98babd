#pragma once
#include "base/Ref.h"
#include "engine/input/PointerHandlers.h"

class Graphic;
class Object;

// One finger, or the mouse: finds what it touches and tells the widgets.
class Pointer {
 public:
  explicit Pointer(int finger) { event_.finger = finger; }

  void Press(Vec2 at);
  void Move(Vec2 at);
  void Release(Vec2 at);
  void Cancel();  // lets go without a click
  void TapNothing() { clicked_ = {}; }  // it may still drag

  bool IsDown() const { return isDown_; }
  Vec2 At() const { return event_.at; }
  Vec2 PressedAt() const { return event_.pressedAt; }
  Ref<Graphic> Touched() const { return touched_; }  // what was under it when it was pressed
  Ref<ClickHandler> Tapped() const;                  // what it clicks if it is released now

  static constexpr float DragThreshold = 20;  // a millimetre of a phone: a finger is never quite still

 private:
  void BeginDrag();
  void LetGo();

  PointerEvent event_;
  bool isDown_ = false;
  Ref<Graphic> touched_;
  Ref<PressHandler> pressed_;
  Ref<ClickHandler> clicked_;
  Ref<DragHandler> dragged_;
};
