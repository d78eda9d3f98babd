#include "engine/input/Gestures.h"

#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Ui.h"

namespace {

Vec2 MiddleOf(const Component& widget) { return widget.Owner().UiRect().WorldRect().Center(); }

}  // namespace

bool Tap(const Component& widget) {
  const Vec2 at = MiddleOf(widget);
  const auto touched = Engine::Instance().Ui().GraphicAt(at);
  const bool reaches = touched && touched->Owner().IsBelow(widget.Owner());
  TapAt(at);
  return reaches;
}

void TapAt(Vec2 screen) {
  Input& input = Engine::Instance().Input();
  input.Press(screen);
  input.Release(screen);
}

void Drag(const Component& widget, Vec2 pixels, int steps) {
  Input& input = Engine::Instance().Input();
  const Vec2 from = MiddleOf(widget);
  input.Press(from);
  for (int step = 1; step <= steps; ++step) input.Move(from + pixels * (float(step) / float(steps)));
  input.Release(from + pixels);
}
