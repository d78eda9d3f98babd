#pragma once
#include "base/Signal.h"
#include "engine/input/PointerHandlers.h"
#include "engine/scene/Component.h"
#include "engine/ui/Axis.h"
#include "engine/ui/RectTransform.h"

// A window on a larger content. It is dragged, runs on by itself, and springs back from beyond its ends.
class ScrollView : public Component, public DragHandler, public WheelHandler {
 public:
  using IsWidget = void;
  enum class Edges { Unrestricted, Elastic, Clamped };

  Ref<RectTransform> Content, Viewport;
  bool Horizontal = false, Vertical = true;
  Edges MovementType = Edges::Elastic;
  bool Inertia = true;
  float DecelerationRate = 0.135f;  // what is left of the speed after a second
  struct Fields : FieldList<&ScrollView::Content, &ScrollView::Viewport, &ScrollView::Horizontal, &ScrollView::Vertical,
                            &ScrollView::MovementType, &ScrollView::Inertia, &ScrollView::DecelerationRate> {};

  Vec2 Velocity;  // of the content, in units a second

  // Every movement: by the finger, by itself or by code. Hears the normalized position.
  Signal<Vec2> ValueChanged;
  Signal<> Moved;  // the same, just before: for the list that lies in it
  void RemoveAllListeners() { ValueChanged.DisconnectAll(); }
  Signal<Vec2> Dragged, DragEnded;  // by the finger only; units of the content

  // 0 is the left or the bottom, 1 the right or the top; 1 also when the content fits.
  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(Vec2 position);
  float HorizontalNormalizedPosition() const { return NormalizedPosition().x; }
  float VerticalNormalizedPosition() const { return NormalizedPosition().y; }
  void SetHorizontalNormalizedPosition(float x) { SetNormalizedPosition({x, NormalizedPosition().y}); }
  void SetVerticalNormalizedPosition(float y) { SetNormalizedPosition({NormalizedPosition().x, y}); }

  // How far the content has moved on under the window: right and down are positive, 0 is its beginning.
  Vec2 Offset() const;
  void SetOffset(Vec2 offset);
  Vec2 LargestOffset() const;
  // The content has become longer before the window, or shorter: the same things stay in view, and nobody is told.
  void Rebase(Vec2 by);
  Axis MainAxis() const { return Horizontal && !Vertical ? Axis::Horizontal : Axis::Vertical; }
  void StopMovement() { Velocity = {}; }
  bool IsDragged() const { return dragged_; }
  void Furnish();

  bool OnTouched() override;
  bool TakesDrag(Vec2 way) const override;
  void OnDragBegun(const PointerEvent&) override;
  void OnDragged(const PointerEvent& event) override;
  void OnDragEnded(const PointerEvent& event) override;
  bool TakesWheel(Vec2 turned) const override { return TakesDrag(turned); }
  void OnWheel(Vec2 turned) override;
  void OnLateFrame() override;
  void OnDisabled() override;

 private:
  float Excess(Axis axis) const;  // how far it stands beyond its nearer end
  void RunOn(Axis axis, float seconds);
  void TellMovement();

  bool dragged_ = false;
  Vec2 pulledTo_;         // the offset that the finger asks for; beyond an end the content lags behind
  Vec2 speedFrom_;        // the offset at the last frame of a drag
  Vec2 told_{NAN, NAN};   // the offset that the listeners know
};
