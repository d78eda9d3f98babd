#include "engine/ui/ProgressBar.h"

#include <algorithm>
#include <cmath>

#include "base/Format.h"
#include "engine/scene/Object.h"
#include "engine/ui/Furniture.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

void ProgressBar::SetProgress(float percent) {
  Percent = std::clamp(percent, 0.f, 100.f);
  if (Filled) Filled->AnchorMax.x = Percent / 100;
  if (Label) Label->SetText(Format("{0}%", int(std::floor(Percent))));
}

void ProgressBar::Furnish() {
  furniture::Background(Owner(), "track");
  if (!Filled) Filled = &furniture::Box(Owner(), "Filled", "progress").Rect();
  SetProgress(Percent);
}
