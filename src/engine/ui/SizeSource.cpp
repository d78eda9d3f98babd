#include "engine/ui/SizeSource.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/WidgetParts.h"

namespace {

SizeWish WordOf(const LayoutElement& element, Axis axis) {
  if (axis == Axis::Horizontal) return {element.MinWidth, element.PreferredWidth, element.FlexibleWidth};
  return {element.MinHeight, element.PreferredHeight, element.FlexibleHeight};
}

bool IsOn(const SizeSource& source) {
  const auto* component = dynamic_cast<const Component*>(&source);
  return !component || component->IsEnabled();
}

}  // namespace

SizeWish SizeWish::Of(const Object& widget, Axis axis) {
  SizeWish wish;
  const WidgetParts& parts = const_cast<Object&>(widget).UiRect().Parts();
  if (parts.Element && parts.Element->IsEnabled()) wish = WordOf(*parts.Element, axis);
  SizeWish own;
  if (wish.min < 0 || wish.preferred < 0 || wish.flexible < 0)
    for (const SizeSource* source : parts.Sources) {
      if (!IsOn(*source)) continue;
      if (wish.min < 0) own.min = std::max(own.min, source->MinSize(axis));
      if (wish.preferred < 0) own.preferred = std::max(own.preferred, source->PreferredSize(axis));
      if (wish.flexible < 0) own.flexible = std::max(own.flexible, source->FlexibleSize(axis));
    }
  wish = {std::max(wish.min, own.min), std::max(wish.preferred, own.preferred), std::max(wish.flexible, own.flexible)};
  if (wish.preferred >= 0) wish.preferred = std::max(wish.preferred, wish.min);
  return wish;
}
