#pragma once
#include "core/extensions/Gesture.h"

// Passes the gestures on its object on to another one, those whose switches are on.
class GestureForwardEvents : public Component, public GestureReceiver {
 public:
  Ref<Object> target;
  bool onFingerDrag = false, onFingerPinch = false, onFingerTwist = false, onFingerTap = false;
  bool onFingerLongPress = false, onFingerHoldPress = false, onFingerUp = false, onFingerDown = false;
  struct Fields : FieldList<&GestureForwardEvents::target, &GestureForwardEvents::onFingerDrag, &GestureForwardEvents::onFingerPinch,
                            &GestureForwardEvents::onFingerTwist, &GestureForwardEvents::onFingerTap,
                            &GestureForwardEvents::onFingerLongPress, &GestureForwardEvents::onFingerHoldPress,
                            &GestureForwardEvents::onFingerUp, &GestureForwardEvents::onFingerDown> {};

  void OnGesture(std::string_view message, const Gesture& gesture) override;
  void Furnish() {}  // whom it tells, the layout says
};
