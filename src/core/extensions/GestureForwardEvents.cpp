/*
 * Sends a gesture on unchanged to target if the switch named like its message is on.
 */
#include "core/extensions/GestureForwardEvents.h"

void GestureForwardEvents::OnGesture(std::string_view message, const Gesture& gesture) {
  bool isOn = false;
  Fields::ForEach(*this, [&](auto field, const auto& value) {
    // target is among the fields as well, but is no bool.
    if constexpr (std::is_same_v<decltype(value), const bool&>) isOn |= value && names::EqualIgnoringCase(field.Name, message);
  });
  if (isOn && target) SendGesture(*target, message, gesture);
}
