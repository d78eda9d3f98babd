#include "engine/ui/RectTransform.h"

#include "engine/scene/Object.h"
#include "engine/ui/WidgetParts.h"

RectTransform::RectTransform() = default;
RectTransform::~RectTransform() = default;

const WidgetParts& RectTransform::Parts() const {
  if (!parts_) parts_ = std::make_unique<WidgetParts>(WidgetParts::Of(Owner()));
  return *parts_;
}

const RectTransform* RectTransform::ParentRect() const {
  const Object* parent = Owner().parent_;
  return parent ? parent->rect_ : nullptr;
}

Vec2 RectTransform::ParentSize() const {
  const RectTransform* parent = ParentRect();
  return parent ? parent->Size() : Vec2();
}

Vec2 RectTransform::PivotPlace() const {
  const RectTransform* parent = ParentRect();
  if (!parent) return {};
  const Vec2 between = AnchorMin + (AnchorMax - AnchorMin) * Pivot;
  return parent->Size() * (between - parent->Pivot);
}

::Rect RectTransform::Rect() const {
  const Vec2 size = Size(), corner = -(size * Pivot);
  return {corner.x, corner.y, size.x, size.y};
}

void RectTransform::SetOffsetMin(Vec2 offset) {
  const Vec2 moved = offset - OffsetMin();
  SizeDelta = SizeDelta - moved;
  AnchoredPosition += moved * (Vec2{1, 1} - Pivot);
}

void RectTransform::SetOffsetMax(Vec2 offset) {
  const Vec2 moved = offset - OffsetMax();
  SizeDelta += moved;
  AnchoredPosition += moved * Pivot;
}

void RectTransform::Stretch() {
  AnchorMin = {0, 0};
  AnchorMax = {1, 1};
  AnchoredPosition = SizeDelta = {};
}

void RectTransform::SetPivotInPlace(Vec2 pivot) {
  const Vec2 before = LocalPosition(), moved = (pivot - Pivot) * Size() * Owner().LocalScale().Flat();
  Pivot = pivot;
  SetLocalPosition(before + (Owner().LocalRotation() * Vec3(moved)).Flat());
}

::Rect RectTransform::WorldRect() const {
  const Matrix4 world = Owner().LocalToWorld();
  const ::Rect rect = Rect();
  Vec2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
  for (Vec2 corner : {Vec2{rect.x, rect.y}, {rect.Right(), rect.y}, {rect.x, rect.Top()}, {rect.Right(), rect.Top()}}) {
    const Vec2 at = world.Point(corner).Flat();
    low = {std::min(low.x, at.x), std::min(low.y, at.y)};
    high = {std::max(high.x, at.x), std::max(high.y, at.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Vec2 RectTransform::ToLocal(Vec2 world) const { return Owner().WorldToLocal().Point(world).Flat(); }
