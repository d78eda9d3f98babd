#include "ui/widgets/UIDragDetector.h"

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
  inFrame_ = before_ = {};
  if (isDown) OnPressDown.Emit();
}

void UIDragDetector::OnDragg(float deltaX, float deltaY) {
  if (!isDown_) return;
  x_.Go(deltaX);
  y_.Go(deltaY);
  const int now = Engine::Instance().Time.frame;
  if (std::exchange(frame_, now) != now) before_ = std::exchange(inFrame_, {});
  inFrame_ += {deltaX, deltaY};  // a mouse tells each millisecond where it is
  OnDraging.Emit({deltaX, deltaY});
}

void UIDragDetector::Way::Go(float distance) {
  at_ += distance;
  const float beyond = at_ - farthest_;
  if (beyond * (farthest_ - from_) >= 0) farthest_ = at_;
  else if (std::abs(beyond) > Pointer::DragThreshold) from_ = std::exchange(farthest_, at_);
}

// A frame that has only begun says little about the speed.
Vec2 UIDragDetector::LastMovement() const {
  const bool hasOnlyBegun = frame_ == Engine::Instance().Time.frame;
  return hasOnlyBegun && std::abs(before_.x) > std::abs(inFrame_.x) ? before_ : inFrame_;
}

void UIDragDetector::TellSwipe() {
  const Vec2 last = LastMovement();
  if (last.x > minSwipeValue_) OnDragRight.Emit(last.x);
  else if (last.x < -minSwipeValue_) OnDragLeft.Emit(last.x);
  else if (getTotalDragY() > 100) OnDragDown.Emit(last.y);
  else if (getTotalDragY() < -100) OnDragUp.Emit(last.y);
}
