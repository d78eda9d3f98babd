#include "engine/ui/LinearLayoutGroup.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "engine/ui/RectTransform.h"

// Without a wish, or when it isn't controlled, a child wants the size that it has.
SizeWish LinearLayoutGroup::WishOf(const RectTransform& child, Axis axis) const {
  SizeWish wish = Controls(axis) ? SizeWish::Of(child.Owner(), axis) : SizeWish();
  if (Controls(axis) && Expands(axis)) wish.flexible = std::max(wish.flexible, 1.f);
  if (wish.IsNone() && wish.flexible <= 0) wish.min = wish.preferred = Along(child.Size(), axis);
  return {std::max(wish.min, 0.f), std::max({wish.preferred, wish.min, 0.f}), std::max(wish.flexible, 0.f)};
}

SizeWish LinearLayoutGroup::ContentSize(Axis axis) const {
  SizeWish total{0, 0, 0};
  const auto children = ActiveChildren();
  const bool inARow = axis == Direction();
  for (const RectTransform* child : children) {
    const SizeWish wish = WishOf(*child, axis);
    const auto add = [&](float& sum, float one) { sum = inARow ? sum + one : std::max(sum, one); };
    add(total.min, wish.min);
    add(total.preferred, wish.preferred);
    add(total.flexible, wish.flexible);
  }
  const float around = PaddingOf(axis) + (inARow && !children.empty() ? Spacing * float(children.size() - 1) : 0);
  return {std::max(total.min + around, 0.f), std::max(total.preferred + around, 0.f), total.flexible};  // below zero: no wish
}

std::vector<LayoutGroup::Place> LinearLayoutGroup::PlacesOf(Axis axis) const {
  return axis == Direction() ? InARow(axis) : SideBySide(axis);
}

std::vector<LayoutGroup::Place> LinearLayoutGroup::InARow(Axis axis) const {
  const auto children = ActiveChildren();
  const SizeWish total = Wish(axis);
  const float size = Room(axis) + PaddingOf(axis), spare = size - total.preferred;
  const float squeeze = total.preferred > total.min ? std::clamp((size - total.min) / (total.preferred - total.min), 0.f, 1.f) : 1;
  const float perShare = spare > 0 && total.flexible > 0 ? spare / total.flexible : 0;
  float at = PaddingBefore(axis) + (spare > 0 && perShare == 0 ? spare * Alignment(axis) : 0);
  std::vector<Place> places;
  for (RectTransform* child : children) {
    const SizeWish wish = WishOf(*child, axis);
    const float length = Lerp(wish.min, wish.preferred, squeeze) + wish.flexible * perShare;
    places.push_back({child, at, length});
    at += length + Spacing;
  }
  return places;
}

std::vector<LayoutGroup::Place> LinearLayoutGroup::SideBySide(Axis axis) const {
  std::vector<Place> places;
  const float room = Room(axis);
  for (RectTransform* child : ActiveChildren()) {
    const SizeWish wish = WishOf(*child, axis);
    const float size = std::clamp(room, wish.min, wish.flexible > 0 ? std::max(room, wish.min) : wish.preferred);
    places.push_back({child, PaddingBefore(axis) + (room - size) * Alignment(axis), size});
  }
  return places;
}
