#include "ui/widgets/UIDragDetector.h"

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
  total_ = {};
  if (isDown) OnPressDown.Emit();
}

void UIDragDetector::OnDragg(float deltaX, float deltaY) {
  if (!isDown_) return;
  const auto add = [](float& total, float delta) { total = (total > 0) == (delta > 0) ? total + delta : delta; };
  add(total_.x, deltaX);
  add(total_.y, deltaY);
  last_ = {deltaX, deltaY};
  OnDraging.Emit(last_);
}

void UIDragDetector::TellSwipe() {
  const Vec2 last = std::exchange(last_, {});
  if (last.x > minSwipeValue_) OnDragRight.Emit(last.x);
  else if (last.x < -minSwipeValue_) OnDragLeft.Emit(last.x);
  else if (total_.y > 100) OnDragDown.Emit(last.y);
  else if (total_.y < -100) OnDragUp.Emit(last.y);
}
