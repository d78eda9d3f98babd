#pragma once
#include "base/Signal.h"
#include "engine/ui/Axis.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Selectable.h"

// A value between two ends, shown as a filled track. The player drags it when it is interactable.
class Slider : public Selectable, public DragHandler {
  float Now = 0;

 public:
  float MinValue = 0, MaxValue = 1;
  bool WholeNumbers = false;
  Axis Direction = Axis::Horizontal;
  Ref<RectTransform> Filled;  // its upper anchor follows the value
  Ref<RectTransform> Handle;  // its anchors follow the value
  struct Fields : JoinedFields<Selectable::Fields, FieldList<&Slider::MinValue, &Slider::MaxValue, &Slider::WholeNumbers,
                                                             &Slider::Direction, &Slider::Filled, &Slider::Handle, &Slider::Now>> {};

  Signal<float> Changed;
  float Value() const { return Now; }
  void SetValue(float value);           // kept between the ends; tells the listeners when that is a change
  void SetValueSilently(float value);
  void SetMaxValue(float most);
  float NormalizedValue() const;
  void SetNormalizedValue(float part) { SetValue(Lerp(MinValue, MaxValue, part)); }
  void Furnish();

  void OnCreated() override { ShowValue(); }
  void OnPointerDown(const PointerEvent& event) override;
  bool TakesDrag(Vec2 way) const override;
  void OnDragged(const PointerEvent& event) override { Follow(event.at); }

 protected:
  float PressedScale() const override { return 1; }

 private:
  void ShowValue();
  void Follow(Vec2 screen);
};
