#include "engine/ui/ContentSizeFitter.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/SizeSource.h"

void ContentSizeFitter::Resize(Axis axis) {
  const FitMode mode = axis == Axis::Horizontal ? HorizontalFit : VerticalFit;
  if (mode == FitMode::Unconstrained) return;
  const SizeWish wish = SizeWish::Of(Owner(), axis);
  const float size = std::max(0.f, mode == FitMode::MinSize ? wish.min : wish.preferred);
  RectTransform& rect = Owner().UiRect();
  rect.SetSize(With(rect.Size(), axis, size));
}
