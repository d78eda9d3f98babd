#pragma once
#include <memory>

#include "engine/data/Math.h"
#include "engine/scene/Component.h"

struct WidgetParts;

// The rectangle of a widget: anchored to fractions of its parent's rectangle, y up. All sizes follow from the anchors at
// the moment of reading. Writing the pivot or the anchors moves the rectangle; nothing is compensated.
class RectTransform : public Component {
 public:
  RectTransform();
  ~RectTransform() override;

  Vec2 AnchorMin{0.5f, 0.5f}, AnchorMax{0.5f, 0.5f}, Pivot{0.5f, 0.5f};
  Vec2 AnchoredPosition;  // of the pivot, from its place between the anchors
  Vec2 SizeDelta{100, 100};  // beyond the distance of the anchors
  struct Fields : FieldList<&RectTransform::AnchorMin, &RectTransform::AnchorMax, &RectTransform::Pivot,
                            &RectTransform::AnchoredPosition, &RectTransform::SizeDelta> {};

  Vec2 Size() const { return ParentSize() * (AnchorMax - AnchorMin) + SizeDelta; }
  float Width() const { return Size().x; }
  float Height() const { return Size().y; }
  ::Rect Rect() const;                // around the pivot
  void SetSize(Vec2 size) { SizeDelta = size - ParentSize() * (AnchorMax - AnchorMin); }  // with the present anchors
  void SetWidth(float width) { SetSize({width, Height()}); }
  void SetHeight(float height) { SetSize({Width(), height}); }

  // From the lower left anchor to the lower left corner, and the same at the upper right.
  Vec2 OffsetMin() const { return AnchoredPosition - SizeDelta * Pivot; }
  Vec2 OffsetMax() const { return AnchoredPosition + SizeDelta * (Vec2{1, 1} - Pivot); }
  void SetOffsetMin(Vec2 offset);
  void SetOffsetMax(Vec2 offset);

  void Stretch();  // over the whole parent
  void SetPivotInPlace(Vec2 pivot);  // the rectangle stays where it is

  Vec2 LocalPosition() const { return PivotPlace() + AnchoredPosition; }
  void SetLocalPosition(Vec2 position) { AnchoredPosition = position - PivotPlace(); }
  ::Rect WorldRect() const;  // the box around its corners
  Vec2 ToLocal(Vec2 world) const;

  const WidgetParts& Parts() const;  // valid until a component is added or removed

 private:
  friend class Object;
  const RectTransform* ParentRect() const;
  Vec2 ParentSize() const;
  Vec2 PivotPlace() const;  // where the pivot is without any offset, from the parent's pivot

  mutable std::unique_ptr<WidgetParts> parts_;
};
