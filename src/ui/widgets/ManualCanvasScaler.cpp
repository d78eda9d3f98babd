#include "ui/widgets/ManualCanvasScaler.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Object.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Screen.h"

static const Registered<ManualCanvasScaler> registered;

Vec2 ManualCanvasScalerSettings::NormalizedScreenSize() {
  const Vec2 size = Screen::Size();
  return size / std::min(size.x / ReferenceScreenWidth, size.y / ReferenceScreenHeight);
}

Vec2 ManualCanvasScalerSettings::GetAspect(bool normalized) {
  const Vec2 size = normalized ? NormalizedScreenSize() : Screen::Size();
  return {size.x / ReferenceScreenWidth, size.y / ReferenceScreenHeight};
}

float ManualCanvasScalerSettings::GetScale(float match, bool normalizeToReference) {
  const Vec2 aspect = GetAspect(normalizeToReference);
  return std::pow(aspect.x, 1 - match) * std::pow(aspect.y, match);
}

float ManualCanvasScaler::Evaluate() {
  const Vec2 aspect = ManualCanvasScalerSettings::GetAspect(true);
  if (scaleReference == ScreenScaleType::Shrink) scaler = std::max(aspect.x, aspect.y);
  return scaler;
}

void ManualCanvasScaler::OnCreated() {
  const float scale = ManualCanvasScalerSettings::GetScale(Evaluate(), true);
  Owner().SetLocalScale({scale, scale, scale});
}
