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

SizeWish LargestWish(const WidgetParts& parts, Axis axis) {
  SizeWish largest;
  for (const auto& [source, component] : parts.Sources) {
    if (!component->IsEnabled()) continue;
    const SizeWish wish = source->Wish(axis);
    largest = {std::max(largest.min, wish.min), std::max(largest.preferred, wish.preferred),
               std::max(largest.flexible, wish.flexible)};
  }
  return largest;
}

}  // namespace

SizeWish SizeWish::Of(const Object& widget, Axis axis) {
  if (!widget.FindUiRect()) return {};
  const WidgetParts& parts = widget.FindUiRect()->Parts();
  SizeWish wish = parts.Element && parts.Element->IsEnabled() ? WordOf(*parts.Element, axis) : SizeWish();
  if (wish.min < 0 || wish.preferred < 0 || wish.flexible < 0) {
    const SizeWish own = LargestWish(parts, axis);
    if (wish.min < 0) wish.min = own.min;
    if (wish.preferred < 0) wish.preferred = own.preferred;
    if (wish.flexible < 0) wish.flexible = own.flexible;
  }
  if (wish.preferred >= 0) wish.preferred = std::max(wish.preferred, wish.min);
  return wish;
}
