#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/graphics/Affine.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Furniture.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"

namespace {

constexpr Axis Both[] = {Axis::Horizontal, Axis::Vertical};

// The further the content is pulled beyond its end, the less it gives way.
float Softened(float excess, float window) {
  return window <= 0 ? 0 : std::copysign((1 - 1 / (std::abs(excess) * 0.55f / window + 1)) * window, excess);
}

}  // namespace

// Where it stands

Vec2 ScrollView::Offset() const {
  if (!Content || !Viewport) return {};
  const Rect content = Content->Rect(), window = Viewport->Rect();
  const Vec2 at = Content->LocalPosition();
  return {window.x - (at.x + content.x), (at.y + content.Top()) - window.Top()};
}

void ScrollView::SetOffset(Vec2 offset) {
  if (!Content || !Viewport) return;
  if (std::isnan(told_.x)) told_ = Offset();
  const Vec2 by = offset - Offset();
  Content->AnchoredPosition += {-by.x, by.y};
  TellMovement();
}

void ScrollView::Rebase(Vec2 by) {
  Content->AnchoredPosition += {-by.x, by.y};
  for (Vec2* offset : {&pulledTo_, &speedFrom_, &told_}) *offset += by;
}

Vec2 ScrollView::LargestOffset() const {
  if (!Content || !Viewport) return {};
  const Vec2 room = Content->Size() - Viewport->Size();
  return {std::max(0.f, room.x), std::max(0.f, room.y)};
}

Vec2 ScrollView::NormalizedPosition() const {
  const Vec2 offset = Offset(), most = LargestOffset();
  return {most.x > 0 ? offset.x / most.x : 1, most.y > 0 ? 1 - offset.y / most.y : 1};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
  const Vec2 most = LargestOffset();
  SetOffset({most.x * position.x, most.y * (1 - position.y)});
}

float ScrollView::Excess(Axis axis) const {
  const float at = Along(Offset(), axis);
  return at - std::clamp(at, 0.f, Along(LargestOffset(), axis));
}

void ScrollView::TellMovement() {
  const Vec2 offset = Offset();
  if (offset == told_) return;
  const bool isFirst = std::isnan(told_.x);
  told_ = offset;
  if (isFirst) return;
  Moved.Emit();
  ValueChanged.Emit(NormalizedPosition());
}

// The finger

bool ScrollView::TakesDrag(Vec2 way) const { return std::abs(way.x) > std::abs(way.y) ? Horizontal : Vertical; }

bool ScrollView::OnTouched() {
  constexpr float Quick = 600;
  return std::exchange(Velocity, {}).Length() > Quick;
}

void ScrollView::OnDragBegun(const PointerEvent&) {
  dragged_ = true;
  Velocity = {};
  pulledTo_ = speedFrom_ = Offset();
}

void ScrollView::OnDragged(const PointerEvent& event) {
  const Affine place = Affine::Of(Owner().LocalToWorld());
  const Vec2 moved = place.Inverse().Direction(event.moved), before = Offset();
  pulledTo_ += {Horizontal ? -moved.x : 0, Vertical ? moved.y : 0};
  Vec2 offset = pulledTo_;
  for (Axis axis : Both) {
    const float most = Along(LargestOffset(), axis), wanted = Along(pulledTo_, axis), inside = std::clamp(wanted, 0.f, most);
    if (MovementType == Edges::Clamped) Along(offset, axis) = inside;
    if (MovementType == Edges::Elastic) Along(offset, axis) = inside + Softened(wanted - inside, Along(Viewport->Size(), axis));
  }
  SetOffset(offset);
  Dragged.Emit(Offset() - before);
}

void ScrollView::OnDragEnded(const PointerEvent&) {
  dragged_ = false;
  DragEnded.Emit(Velocity);
}

void ScrollView::OnWheel(Vec2 turned) {
  constexpr float step = 160;
  const Vec2 most = LargestOffset(), to = Offset() + Vec2{Horizontal ? turned.x * step : 0, Vertical ? -turned.y * step : 0};
  SetOffset({std::clamp(to.x, 0.f, most.x), std::clamp(to.y, 0.f, most.y)});
}

// By itself

void ScrollView::OnLateFrame() {
  const float seconds = Engine::Instance().Time.unscaledDelta;
  if (!Content || !Viewport || seconds <= 0) return TellMovement();
  if (dragged_) {
    const Vec2 speed = (Offset() - speedFrom_) / seconds;
    Velocity = Inertia ? Lerp(Velocity, Vec2{-speed.x, speed.y}, std::min(1.f, seconds * 10)) : Vec2();
    speedFrom_ = Offset();
  } else {
    for (Axis axis : Both) RunOn(axis, seconds);
  }
  TellMovement();
}

void ScrollView::RunOn(Axis axis, float seconds) {
  float& speed = Along(Velocity, axis);
  const float excess = Excess(axis), sign = axis == Axis::Horizontal ? -1 : 1;
  if (speed == 0 && (excess == 0 || MovementType == Edges::Unrestricted)) return;
  float at = Along(Offset(), axis);
  if (excess != 0 && MovementType == Edges::Elastic) {
    const float left = excess * std::exp(-seconds * 14);
    at += (std::abs(left) < 0.5f ? 0 : left) - excess;
    speed = 0;
  } else {
    speed *= std::pow(DecelerationRate, seconds);
    if (std::abs(speed) < 1) speed = 0;
    at += sign * speed * seconds;
    if (MovementType == Edges::Clamped) at = std::clamp(at, 0.f, Along(LargestOffset(), axis));
  }
  SetOffset(With(Offset(), axis, at));
}

void ScrollView::OnDisabled() {
  dragged_ = false;
  Velocity = {};
}

void ScrollView::Furnish() {
  const bool isRow = MainAxis() == Axis::Horizontal;
  if (!Get<Graphic>()) Owner().Add<Image>();  // unseen, so that it can be dragged between its items too
  if (!Viewport) {
    Viewport = &furniture::Area(Owner(), "Viewport");
    Viewport->Owner().Add<Mask>().Margin = isRow ? Vec4{0, 48, 0, 48} : Vec4{48, 0, 48, 0};
  }
  if (Content) return;
  Content = &furniture::Area(Viewport->Owner(), "Content");
  // As wide or as high as the window, and growing the other way.
  (isRow ? Content->AnchorMax : Content->AnchorMin) = {0, 1};
  Content->Pivot = isRow ? Vec2{0, 0.5f} : Vec2{0.5f, 1};
}
