#pragma once
#include "engine/loop/Tween.h"
#include "engine/ui/CanvasGroup.h"

// From how it looks now.
inline Tween FadeTo(const Ref<CanvasGroup>& group, float alpha, float seconds) {
  return Tween::To(group.Get(), [group] { return group->Alpha; }, [group](float now) { group->Alpha = now; }, alpha, seconds);
}
