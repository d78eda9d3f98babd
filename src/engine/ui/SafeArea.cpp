#include "engine/ui/SafeArea.h"

#include "engine/scene/Object.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Screen.h"

void SafeArea::Resize(Axis) {
  const Rect area = Screen::SafeArea();
  RectTransform& rect = Owner().UiRect();
  rect.Stretch();
  rect.AnchorMin = {area.x, area.y};
  rect.AnchorMax = {area.Right(), area.Top()};
}
