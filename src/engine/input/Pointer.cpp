#include "engine/input/Pointer.h"

#include <utility>

#include "base/Log.h"
#include "engine/input/HandlerAt.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Ui.h"

namespace {

template <class Handler, class Call>
void Tell(const Ref<Handler>& handler, Call call) {
  if (handler) Safely("a touch", [&] { call(*handler); });
}

}  // namespace

void Pointer::Press(Vec2 at) {
  if (isDown_) Cancel();
  isDown_ = true;
  event_.at = event_.pressedAt = at;
  event_.moved = {};
  touched_ = Engine::Instance().Ui().GraphicAt(at);
  if (!touched_) return;
  const Object& object = touched_->Owner();
  pressed_ = HandlerAt<PressHandler>(object);
  clicked_ = HandlerAt<ClickHandler>(object);
  HandlerAt<DragHandler>(object, [&](DragHandler& list) {
    Safely("a touch", [&] { if (list.OnTouched()) TapNothing(); });
    return false;  // the lists around it hear it, too
  });
  Tell(pressed_, [&](PressHandler& widget) { widget.OnPointerDown(event_); });
}

void Pointer::Move(Vec2 at) {
  if (!isDown_ || at == event_.at) return;
  event_.moved = at - event_.at;
  event_.at = at;
  if (!dragged_ && touched_ && (at - event_.pressedAt).Length() >= DragThreshold) BeginDrag();
  Tell(dragged_, [&](DragHandler& widget) { widget.OnDragged(event_); });
}

void Pointer::BeginDrag() {
  const Vec2 way = event_.at - event_.pressedAt;
  dragged_ = HandlerAt<DragHandler>(touched_->Owner(), [&](const DragHandler& widget) { return widget.TakesDrag(way); });
  if (!dragged_) return;
  event_.moved = way;
  const auto* pressed = pressed_ ? dynamic_cast<const Component*>(pressed_.Get()) : nullptr;
  if (pressed && pressed != dynamic_cast<const Component*>(dragged_.Get())) LetGo();
  clicked_ = {};
  Tell(dragged_, [&](DragHandler& widget) { widget.OnDragBegun(event_); });
}

void Pointer::LetGo() {
  Tell(std::exchange(pressed_, {}), [&](PressHandler& widget) { widget.OnPointerUp(event_); });
}

void Pointer::Release(Vec2 at) {
  if (!isDown_) return;
  Move(at);
  isDown_ = false;
  event_.moved = {};
  const auto dragged = std::exchange(dragged_, {});
  LetGo();
  Tell(dragged, [&](DragHandler& widget) { widget.OnDragEnded(event_); });
  const auto tapped = Tapped();
  clicked_ = {};
  Tell(tapped, [&](ClickHandler& widget) { widget.OnPointerClick(event_); });
}

Ref<ClickHandler> Pointer::Tapped() const {
  return clicked_ && HandlerAt<ClickHandler>(event_.at) == clicked_ ? clicked_ : nullptr;
}

void Pointer::Cancel() {
  clicked_ = {};
  Release(event_.at);
}
