#pragma once
#include <string>

#include "core/extensions/Gesture.h"
#include "core/extensions/Touches.h"

// Follows fingers that are held still on its object, and tells the object of it in each frame.
class HoldPressRecognizer : public Component {
 public:
  enum class State { Ready = 1, InProgress = 2, Failed = 3, Recognized = 4 };

  float Duration = 1;           // seconds
  float MoveTolerance = 0.5f;   // how far the fingers may drift, in centimetres
  int RequiredFingerCount = 1;
  std::string EventMessageName = "OnHoldPress";
  struct Fields : FieldList<&HoldPressRecognizer::Duration, &HoldPressRecognizer::MoveTolerance,
                            &HoldPressRecognizer::RequiredFingerCount, &HoldPressRecognizer::EventMessageName> {};

  void OnFrame() override;

 private:
  void OnBegin(const Touches& touches);
  State OnRecognize(const Touches& touches);
  void RaiseEvent() const { SendGesture(Owner(), EventMessageName, gesture_); }

  State state_ = State::Ready;
  Gesture gesture_;
};
