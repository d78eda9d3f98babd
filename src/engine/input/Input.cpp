#include "engine/input/Input.h"

#include "engine/input/HandlerAt.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Ui.h"

static constexpr float DoubleTapPixels = 50;

Input::Input(Engine& engine) : onFrameEnd_(engine.DrawingPhase.Connect([this] { EndFrame(); })) {}

void Input::Press(Vec2 at, int finger) {
  Pointer& pointer = fingers_.try_emplace(finger, finger).first->second;
  const auto focused = focused_;
  pointer.Press(at);
  if (IsForWhatWasThere(at)) pointer.TapNothing();
  const bool elsewhere = !pointer.Touched() || HandlerAt<ClickHandler>(pointer.Touched()->Owner()).Get() != focused.Get();
  if (focused && elsewhere && focused_ == focused) focused->Blur();
  FingersChanged.Emit();
}

// The second of two quick taps is meant for what the first was on. What a panel has left there by closing, or brought by opening, nobody
// can have chosen yet.
bool Input::IsForWhatWasThere(Vec2 at) const {
  const bool isSecond = Engine::Instance().Time.real - lastTap_.time < DoubleTapSeconds && (at - lastTap_.at).Length() < DoubleTapPixels;
  const auto now = isSecond ? HandlerAt<ClickHandler>(lastTap_.at) : nullptr;
  return now && now != lastTap_.widget;
}

void Input::ForgetTapIn(const Object& row) {
  const auto tapped = lastTap_.widget ? dynamic_cast<const Component*>(lastTap_.widget.Get()) : nullptr;
  if (tapped && tapped->Owner().IsBelow(row)) lastTap_.widget = nullptr;
}

void Input::Move(Vec2 at, int finger) {
  const auto found = fingers_.find(finger);
  if (found == fingers_.end()) return;
  found->second.Move(at);
  FingersChanged.Emit();
}

void Input::Release(Vec2 at, int finger) {
  Move(at, finger);
  const auto found = fingers_.find(finger);
  if (found == fingers_.end()) return;
  Pointer pointer = std::move(found->second);  // a click may do anything, also with the fingers
  fingers_.erase(found);
  if (const auto tapped = pointer.Tapped()) lastTap_ = {at, Engine::Instance().Time.real, tapped};
  pointer.Release(at);
  FingersChanged.Emit();
}

void Input::Turn(Vec2 wheel, Vec2 at) {
  FingersChanged.Emit();
  const auto touched = Engine::Instance().Ui().GraphicAt(at);
  if (!touched) return;
  const auto takes = [&](const WheelHandler& list) { return list.TakesWheel(wheel); };
  if (const auto list = HandlerAt<WheelHandler>(touched->Owner(), takes)) Safely("the wheel", [&] { list->OnWheel(wheel); });
}

void Input::KeyDown(Key key) {
  if (down_.insert(key).second) wentDown_.insert(key);
  if (const auto field = focused_) Safely("a key", [&] { field->Press(key); });
}

void Input::KeyUp(Key key) {
  if (down_.erase(key) > 0) released_.insert(key);
}

void Input::Type(std::string_view text) {
  if (const auto field = focused_) Safely("a text", [&] { field->Type(text); });
}

bool Input::IsWriting() const { return bool(focused_); }

void Input::SetFocus(Ref<InputField> field) { focused_ = std::move(field); }

void Input::EndFrame() {
  wentDown_.clear();
  released_.clear();
}
