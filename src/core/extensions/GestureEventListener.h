#pragma once
#include <functional>

#include "core/extensions/Gesture.h"

// Turns the gestures on its object into plain callbacks, each named like its message.
class GestureEventListener : public Component, public GestureReceiver {
 public:
  using Callback = std::function<void(Object& object)>;
  Callback onFingerDrag, onFingerPinch, onFingerTwist, onFingerTap, onFingerHoldPress, onFingerUp, onFingerDown;

  static GestureEventListener& Get(Object& object) { return object.GetOrAdd<GestureEventListener>(); }
  void OnGesture(std::string_view message, const Gesture& gesture) override;
};
