#include "engine/ui/Selectable.h"

#include <algorithm>

#include "engine/loop/Engine.h"
#include "engine/ui/CanvasGroup.h"

bool Selectable::IsInteractable() const { return Interactable && IsEnabled() && GroupState::Of(Owner()).interactable; }

void Selectable::SetPressed(bool pressed) {
  const bool shown = pressed && IsInteractable();
  if (std::exchange(pressed_, shown) != shown) since_ = Engine::Instance().Time.real;
}

float Selectable::ShownScale() const {
  constexpr double seconds = 0.08;
  const float part = float(std::clamp((Engine::Instance().Time.real - since_) / seconds, 0., 1.));
  return Lerp(1, PressedScale(), pressed_ ? part : 1 - part);
}
