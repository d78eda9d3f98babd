#include "core/extensions/HoldPressRecognizer.h"

#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Graphic.h"

namespace {

constexpr float PixelsPerCentimetre = 160;  // of the reference screen on a phone

template <class Value>
auto Average(const std::vector<const Pointer*>& touches, Value value) {
  auto sum = value(*touches[0]);
  for (std::size_t i = 1; i < touches.size(); ++i) sum = sum + value(*touches[i]);
  return sum / float(touches.size());
}

}  // namespace

// A new press begins once all fingers of the last one are up.
void HoldPressRecognizer::OnFrame() {
  const Touches touches = Touching();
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

HoldPressRecognizer::Touches HoldPressRecognizer::Touching() const {
  Touches touches;
  for (const auto& [finger, pointer] : Engine::Instance().Input().Fingers())
    if (const auto touched = pointer.Touched(); touched && touched->Owner().IsBelow(Owner())) touches.push_back(&pointer);
  return touches;
}

void HoldPressRecognizer::OnBegin(const Touches& touches) {
  gesture_ = {Average(touches, [](const Pointer& touch) { return touch.At(); }),
              Average(touches, [](const Pointer& touch) { return touch.PressedAt(); })};
}

HoldPressRecognizer::State HoldPressRecognizer::OnRecognize(const Touches& touches) {
  gesture_.ElapsedTime += Engine::Instance().Time.unscaledDelta;
  if (int(touches.size()) != RequiredFingerCount) return State::Failed;
  if (gesture_.ElapsedTime >= Duration) return State::Recognized;
  const float drift = Average(touches, [](const Pointer& touch) { return (touch.At() - touch.PressedAt()).Length(); });
  if (drift > MoveTolerance * PixelsPerCentimetre) return State::Failed;
  RaiseEvent();
  return State::InProgress;
}
