#pragma once
#include <functional>

#include "engine/ui/Image.h"

// Closes over the screen for a moment when a photo is taken.
class CameraShutter : public Component {
 public:
  Ref<Image> ShutterLeft, ShutterRight;
  float CloseSpeed = 0.15f, HoldTime = 0.1f, OpenSpeed = 0.25f;  // in seconds
  float ShutterValue = 1;                                        // how much of each half is shown when it is closed
  struct Fields : FieldList<&CameraShutter::ShutterLeft, &CameraShutter::ShutterRight, &CameraShutter::CloseSpeed,
                            &CameraShutter::HoldTime, &CameraShutter::OpenSpeed, &CameraShutter::ShutterValue> {};

  void DoShut(std::function<void()> closeCallback = nullptr, std::function<void()> completeCallback = nullptr);

 private:
  void Move(class Tween& sequence, float at, float part, float seconds);
};
