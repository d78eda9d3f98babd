#include "ui/widgets/UIDragDetector.h"

#include <algorithm>
#include <cmath>

#include "engine/input/Pointer.h"
#include "engine/loop/Engine.h"
#include "engine/scene/Object.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutType.h"

static const Registered<UIDragDetector> registered;

void UIDragDetector::Furnish() {
  if (!Get<Graphic>()) Owner().Add<Image>();  // unseen, to be touched
}

void UIDragDetector::OnMouseTapDown(bool isDown) {
  isDown_ = isDown;
  if (!isDown) TellSwipe();
  x_ = y_ = {};
  last_ = inFrame_ = {};
  if (isDown) OnPressDown.Emit();
}

void UIDragDetector::OnDragg(float deltaX, float deltaY) {
  if (!isDown_) return;
  x_.Go(deltaX);
  y_.Go(deltaY);
  inFrame_ += {deltaX, deltaY};  // a mouse tells each millisecond where it is
  OnDraging.Emit({deltaX, deltaY});
}

void UIDragDetector::Way::Go(float distance) {
  at_ += distance;
  const float beyond = at_ - farthest_;
  if (beyond * (farthest_ - from_) >= 0) farthest_ = at_;
  else if (std::abs(beyond) > Pointer::DragThreshold) from_ = std::exchange(farthest_, at_);
}

// A frame that came late holds more of the way, and is no faster for that.
void UIDragDetector::OnFrame() {
  constexpr float Usual = 1 / 60.f;
  if (inFrame_ != Vec2()) last_ = std::exchange(inFrame_, {}) * (Usual / std::max(Usual, Engine::Instance().Time.unscaledDelta));
}

void UIDragDetector::TellSwipe() {
  const Vec2 last = std::abs(inFrame_.x) > std::abs(last_.x) ? inFrame_ : last_;  // a frame that has only begun says little
  if (last.x > minSwipeValue_) OnDragRight.Emit(last.x);
  else if (last.x < -minSwipeValue_) OnDragLeft.Emit(last.x);
  else if (getTotalDragY() > 100) OnDragDown.Emit(last.y);
  else if (getTotalDragY() < -100) OnDragUp.Emit(last.y);
}
