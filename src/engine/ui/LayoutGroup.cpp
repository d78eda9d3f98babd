#include "engine/ui/LayoutGroup.h"

#include "engine/scene/Object.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/WidgetParts.h"

std::vector<RectTransform*> LayoutGroup::ActiveChildren() const {
  std::vector<RectTransform*> children;
  for (const auto& child : Owner().Children()) {
    if (!child->ActiveSelf()) continue;
    RectTransform& rect = child->UiRect();
    if (const LayoutElement* element = rect.Parts().Element; !element || !element->IgnoreLayout) children.push_back(&rect);
  }
  return children;
}

float LayoutGroup::Room(Axis axis) const { return Along(Owner().UiRect().Size(), axis) - PaddingOf(axis); }

float LayoutGroup::Alignment(Axis axis) const { return (axis == Axis::Horizontal ? float(AlignX) : float(AlignY)) / 2; }

// While the children are being placed, each group above asks again.
SizeWish LayoutGroup::Wish(Axis axis) const {
  const int pass = Layout::Pass();
  if (pass == 0) return ContentSize(axis);
  if (std::exchange(wishedAt_, pass) != pass) wish_ = ContentSize(axis);
  return wish_;
}

void LayoutGroup::OnEnabled() {
  for (auto& places : placed_) places.clear();
  LayoutController::OnEnabled();
}

void LayoutGroup::Arrange(Axis axis) {
  auto places = PlacesOf(axis);
  auto& last = placed_[int(axis)];
  if (places == last) return;
  for (const Place& place : places) {
    RectTransform& child = *place.child;
    Along(child.AnchorMin, axis) = Along(child.AnchorMax, axis) = axis == Axis::Horizontal ? 0 : 1;
    if (place.size >= 0) Along(child.SizeDelta, axis) = place.size;
    const float size = Along(child.SizeDelta, axis), pivot = Along(child.Pivot, axis);
    Along(child.AnchoredPosition, axis) = axis == Axis::Horizontal ? place.from + size * pivot : -place.from - size * (1 - pivot);
  }
  last = std::move(places);
}
