#pragma once
#include <string_view>

#include "engine/scene/Object.h"

// What fingers do on an object, in screen pixels.
struct Gesture {
  Vec2 Position, StartPosition;
  float ElapsedTime = 0;
  Vec2 Moved;        // since the last message, as are the next two
  float Spread = 0;  // how far two fingers went apart
  float Turned = 0;  // by how many degrees they turned, to the left
};

// Components that hear of gestures, each by the name of its message: "OnFingerTap", "OnHoldPress".
class GestureReceiver {
 public:
  virtual ~GestureReceiver() = default;
  virtual void OnGesture(std::string_view message, const Gesture& gesture) = 0;
};

inline void SendGesture(const Object& object, std::string_view message, const Gesture& gesture) {
  for (const auto& receiver : object.GetAll<GestureReceiver>())
    if (receiver) receiver->OnGesture(message, gesture);
}
