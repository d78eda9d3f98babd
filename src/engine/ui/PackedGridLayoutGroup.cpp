#include "engine/ui/PackedGridLayoutGroup.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "engine/ui/RectTransform.h"

struct PackedGridLayoutGroup::Line {
  std::vector<std::pair<RectTransform*, Vec2>> children;  // with their sizes
  Vec2 size;
};

std::vector<PackedGridLayoutGroup::Line> PackedGridLayoutGroup::Lines() const {
  std::vector<std::pair<RectTransform*, Vec2>> children;
  for (RectTransform* child : ActiveChildren()) {
    Vec2 size = child->Size();
    for (Axis axis : {Axis::Horizontal, Axis::Vertical}) {
      const bool controls = axis == Axis::Horizontal ? ControlWidth : ControlHeight;
      const SizeWish wish = controls ? SizeWish::Of(child->Owner(), axis) : SizeWish();
      if (!wish.IsNone()) Along(size, axis) = std::max(wish.min, wish.preferred);
    }
    children.emplace_back(child, size);
  }
  if (BiggerChildrenFirst)
    std::stable_sort(children.begin(), children.end(), [](const auto& a, const auto& b) { return a.second.x > b.second.x; });
  std::vector<Line> lines;
  for (const auto& child : children) {
    const bool fits = !lines.empty() && lines.back().size.x + ForcedSpacing + child.second.x <= Room(Axis::Horizontal) + 0.001f;
    if (!fits) lines.push_back({{}, {-ForcedSpacing, 0}});
    Line& line = lines.back();
    line.children.push_back(child);
    line.size = {line.size.x + ForcedSpacing + child.second.x, std::max(line.size.y, child.second.y)};
  }
  return lines;
}

SizeWish PackedGridLayoutGroup::ContentSize(Axis axis) const {
  Vec2 size;
  const auto lines = Lines();
  for (const Line& line : lines) size = {std::max(size.x, line.size.x), size.y + line.size.y + (size.y > 0 ? ForcedSpacing : 0)};
  const float whole = Along(size, axis) + PaddingOf(axis);
  return {axis == Axis::Horizontal ? 0 : whole, whole, 0};
}

std::vector<LayoutGroup::Place> PackedGridLayoutGroup::PlacesOf(Axis axis) const {
  std::vector<Place> places;
  float top = PaddingBefore(Axis::Vertical);
  for (const Line& line : Lines()) {
    float left = PaddingBefore(Axis::Horizontal) + (Room(Axis::Horizontal) - line.size.x) * Alignment(Axis::Horizontal);
    for (const auto& [child, size] : line.children) {
      places.push_back({child, axis == Axis::Horizontal ? left : top, Along(size, axis)});
      left += size.x + ForcedSpacing;
    }
    top += line.size.y + ForcedSpacing;
  }
  return places;
}
