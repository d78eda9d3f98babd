/*
 * Follows a press frame by frame: it begins with the right number of fingers, then is recognized
 * after Duration, or fails when their number changes or they drift too far. RaiseEvent is called
 * at the start, on each frame in progress and at the end.
 */
#include "core/extensions/HoldPressRecognizer.h"

#include "engine/loop/Engine.h"

namespace {

constexpr float PixelsPerCentimetre = 160;  // of the reference screen on a phone

}  // namespace

// A new press begins once all fingers of the last one are up.
void HoldPressRecognizer::OnFrame() {
  const Touches touches = TouchesOn(Owner());
  if (state_ == State::InProgress) {
    state_ = OnRecognize(touches);
    if (state_ != State::InProgress) RaiseEvent();
  } else if (touches.empty()) {
    state_ = State::Ready;
  } else if (state_ == State::Ready && int(touches.size()) == RequiredFingerCount) {
    OnBegin(touches);
    state_ = State::InProgress;
    RaiseEvent();
  }
}

void HoldPressRecognizer::OnBegin(const Touches& touches) {
  // The fields not given here go back to their defaults, so the time starts at 0.
  gesture_ = {Average(touches, &Pointer::At), Average(touches, &Pointer::PressedAt)};
}

HoldPressRecognizer::State HoldPressRecognizer::OnRecognize(const Touches& touches) {
  gesture_.ElapsedTime += Engine::Instance().Time.unscaledDelta;
  if (int(touches.size()) != RequiredFingerCount) return State::Failed;
  if (gesture_.ElapsedTime >= Duration) return State::Recognized;
  // Averages each finger's own distance, so two that move 40 pixels in opposite directions drift
  // 40, not 0.
  const float drift = Average(touches, [](const Pointer& touch) { return (touch.At() - touch.PressedAt()).Length(); });
  if (drift > MoveTolerance * PixelsPerCentimetre) return State::Failed;
  RaiseEvent();
  return State::InProgress;
}
