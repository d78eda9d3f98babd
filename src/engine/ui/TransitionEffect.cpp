#include "engine/ui/TransitionEffect.h"

#include "engine/graphics/Painter.h"
#include "engine/ui/RectTransform.h"

void TransitionEffect::Show(bool restart) {
  if (restart) covered_ = 0;
  MoveTo(1);
}

void TransitionEffect::Hide(bool restart) {
  if (restart) covered_ = 1;
  MoveTo(0);
}

void TransitionEffect::MoveTo(float covered) {
  movement_.Kill();
  RaycastTarget = true;
  movement_ = Tween::To(this, [this] { return covered_; }, [this](float now) { covered_ = now; }, covered, Duration).SetUnscaled();
  movement_.OnComplete([this] { RaycastTarget = covered_ > 0; });
}

// Two curtains that meet in the middle.
void TransitionEffect::Draw(Painter& painter) const {
  if (covered_ <= 0) return;
  const ::Rect rect = Rect().Rect();
  const float height = rect.height / 2 * covered_;
  painter.DrawBox({rect.x, rect.y, rect.width, height}, {Color});
  painter.DrawBox({rect.x, rect.Top() - height, rect.width, height}, {Color});
}
