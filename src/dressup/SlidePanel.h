#pragma once
#include "engine/loop/Tween.h"
#include "engine/ui/RectTransform.h"

// A panel at the right edge goes out (0) or comes in (1).
inline Tween SlidePanel(const Ref<RectTransform>& panel, float position) {
  constexpr float SlideSeconds = 0.6f;
  const auto slide = [panel](float pivot) { panel->Pivot.x = pivot; };
  return Tween::To(panel.Get(), [panel] { return panel->Pivot.x; }, slide, position, SlideSeconds).SetEase(Ease::InOutQuad);
}
