/*
 * Finds the callback field whose name matches the message, ignoring case, and calls it with the
 * owner.
 */
#include "core/extensions/GestureEventListener.h"

void GestureEventListener::OnGesture(std::string_view message, const Gesture&) {
  using Self = GestureEventListener;
  using Callbacks = FieldList<&Self::onFingerDrag, &Self::onFingerPinch, &Self::onFingerTwist, &Self::onFingerTap,
                              &Self::onFingerHoldPress, &Self::onFingerUp, &Self::onFingerDown>;
  Callback found;
  Callbacks::ForEach(*this, [&](auto field, const Callback& callback) {
    if (names::EqualIgnoringCase(field.Name, message)) found = callback;
  });
  // A copy runs, so a callback may replace its own field meanwhile.
  if (found) found(Owner());
}
