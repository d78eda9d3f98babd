#pragma once
#include "core/extensions/Gesture.h"
#include "core/extensions/Touches.h"

// Tells its object what fingers do on it: "OnFingerDown", "OnFingerUp", with one finger "OnFingerTap", "OnFingerLongPress" and
// "OnFingerDrag", with two "OnFingerPinch" and "OnFingerTwist".
class FingerRecognizer : public Component {
 public:
  float LongPressDuration = 0.5f;  // seconds
  struct Fields : FieldList<&FingerRecognizer::LongPressDuration> {};

  void OnCreated() override;
  void OnFrame() override;
  void OnDisabled() override { count_ = isStill_ = 0; }

 private:
  void Follow();
  void OnDown(const Touches& touches);
  void OnUp(const Touches& left);
  void OnMoved(const Touches& touches);
  void PinchAndTwist(Vec2 before);
  void Grip(const Touches& touches);
  void Tell(std::string_view message) const { SendGesture(Owner(), message, gesture_); }

  std::size_t count_ = 0;
  bool isStill_ = false;  // one finger, not moved so far: it can become a tap or a long press
  Vec2 between_;          // from the first finger to the second
  Gesture gesture_;
};
