#pragma once
#include <algorithm>
#include <array>

#include "engine/ui/RectTransform.h"

// Shortcuts over the rectangles of widgets. Nothing happens to a missing one.

namespace RectTransformExtension {

inline void SetPivot(const Ref<RectTransform>& rect, Vec2 pivot) { if (rect) rect->SetPivotInPlace(pivot); }

inline void SetAnchor(const Ref<RectTransform>& rect, Vec2 min, Vec2 max) {  // keeps the local position
  if (!rect) return;
  const Vec2 position = rect->LocalPosition();
  rect->AnchorMin = min;
  rect->AnchorMax = max;
  rect->SetLocalPosition(position);
}

}  // namespace RectTransformExtension

namespace RectTransformExtensions {

// From the upper and lower anchor to the edge, upwards: an edge 30 below the parent's top is at -30.
inline void Top(const Ref<RectTransform>& rect, float offset) { rect->SetOffsetMax({rect->OffsetMax().x, offset}); }
inline void Bottom(const Ref<RectTransform>& rect, float offset) { rect->SetOffsetMin({rect->OffsetMin().x, offset}); }
// These move the rectangle and keep its width.
inline void Left(const Ref<RectTransform>& rect, float offset) { rect->AnchoredPosition.x += offset - rect->OffsetMin().x; }
inline void Right(const Ref<RectTransform>& rect, float inset) { rect->AnchoredPosition.x -= inset + rect->OffsetMax().x; }

inline Rect GetWorldRect(const RectTransform& rect, Vec2 scale) {
  const Rect world = rect.WorldRect();
  const Vec2 size = rect.Size() * scale;
  return {world.x, world.y, size.x, size.y};
}

}  // namespace RectTransformExtensions

namespace RectExtensions {

inline bool Intersects(const Rect& a, const Rect& b) {  // touching is enough
  return a.x <= b.Right() && b.x <= a.Right() && a.y <= b.Top() && b.y <= a.Top();
}
inline bool Intersects(const Rect& a, const auto& others) {
  return std::ranges::any_of(others, [&](const Rect& b) { return Intersects(a, b); });
}
inline std::array<Vec3, 4> Vertices(const Rect& rect, float grow = 0) {
  const float left = rect.x - grow, right = rect.Right() + grow, low = rect.y - grow, high = rect.Top() + grow;
  return {Vec3{left, low}, {left, high}, {right, high}, {right, low}};
}

}  // namespace RectExtensions
